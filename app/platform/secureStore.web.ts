import {browserTables} from './browserTables';
import type {SecretStore} from './secureStore';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
  /** Whose secret it is. */
  userId?: string;
}

const KEY = 'key';
const SECRET = 'secret';
const ALGORITHM = 'AES-GCM';

const table = async () => (await browserTables()).secrets;

// Outside https and localhost (a phone's browser on the local network) there is no WebCrypto: the session lives in memory.
let inMemory: string | undefined;
const canSeal = () => Boolean(globalThis.crypto?.subtle);

/** The key can't be exported, so what stands in the database is of no use outside this browser. */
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
    // the windows share this place, and in another one somebody else has signed in
    if (userId && sealed.userId && sealed.userId !== userId) return undefined;
    const key = await sealingKey();
    try {
      const open = await crypto.subtle.decrypt({name: ALGORITHM, iv: sealed.iv}, key, sealed.data);
      return new TextDecoder().decode(open);
    } catch {
      // sealed with a key that is gone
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
