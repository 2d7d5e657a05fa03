import {createStore, del, get, set} from 'idb-keyval';
import type {SecretStore} from './secureStore';

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

const KEY = 'key';
const SECRET = 'secret';
const database = () => createStore('wexa-protected', 'secrets');
const ALGORITHM = 'AES-GCM';

// Outside https and localhost (a phone's browser on the local network) there is no WebCrypto: the session lives in memory.
let inMemory: string | undefined;
const canSeal = () => Boolean(globalThis.crypto?.subtle);

/** The key can't be exported, so what stands in the database is of no use outside this browser. */
async function sealingKey(): Promise<CryptoKey> {
  const known = await get<CryptoKey>(KEY, database());
  if (known) return known;
  const key = await crypto.subtle.generateKey({name: ALGORITHM, length: 256}, false, ['encrypt', 'decrypt']);
  await set(KEY, key, database());
  return key;
}

export const secureStore: SecretStore = {
  async get() {
    if (!canSeal()) return inMemory;
    const sealed = await get<Sealed>(SECRET, database());
    if (!sealed) return undefined;
    try {
      const open = await crypto.subtle.decrypt({name: ALGORITHM, iv: sealed.iv}, await sealingKey(), sealed.data);
      return new TextDecoder().decode(open);
    } catch {
      return undefined;
    }
  },
  async set(secret) {
    inMemory = secret;
    if (!canSeal()) return;
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const data = await crypto.subtle.encrypt(
      {name: ALGORITHM, iv},
      await sealingKey(),
      new TextEncoder().encode(secret),
    );
    await set(SECRET, {iv, data} satisfies Sealed, database());
  },
  async remove() {
    inMemory = undefined;
    if (canSeal()) await del(SECRET, database());
  },
};
