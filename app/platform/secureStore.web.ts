import {browserStorage} from './browserStorage';
import type {SecretStore} from './secureStore';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
  userId?: string;
}

const KEY = 'key';
const SECRET = 'secret';
const ALGORITHM = 'AES-GCM';

const table = async () => (await browserStorage()).secrets;

// WebCrypto is missing outside https and localhost, for instance in a phone's browser on the local network. There the
// token is only kept in memory.
let inMemory: string | undefined;
const canSeal = () => Boolean(globalThis.crypto?.subtle);

/** The key can't be exported, so the stored secret is useless outside this browser. */
async function sealingKey(): Promise<CryptoKey> {
  const secrets = await table();
  const known = await secrets.get<CryptoKey>(KEY);
  if (known) return known;
  const key = await crypto.subtle.generateKey({name: ALGORITHM, length: 256}, false, ['encrypt', 'decrypt']);
  await secrets.set(KEY, key);
  return key;
}

export const secureStore: SecretStore = {
  async get(userId) {
    if (!canSeal()) return inMemory;
    const sealed = await (await table()).get<Sealed>(SECRET);
    if (!sealed) return undefined;
    // all windows share this entry, and another user has signed in in another window
    if (userId && sealed.userId && sealed.userId !== userId) return undefined;
    const key = await sealingKey();
    try {
      const open = await crypto.subtle.decrypt({name: ALGORITHM, iv: sealed.iv}, key, sealed.data);
      return new TextDecoder().decode(open);
    } catch {
      // encrypted with a key that no longer exists
      return undefined;
    }
  },
  async set(secret, userId) {
    inMemory = secret;
    if (!canSeal()) return;
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt(
      {name: ALGORITHM, iv},
      await sealingKey(),
      new TextEncoder().encode(secret),
    );
    await (await table()).set(SECRET, {iv, data, userId} satisfies Sealed);
  },
  async remove() {
    inMemory = undefined;
    if (canSeal()) await (await table()).remove([SECRET]);
  },
};
