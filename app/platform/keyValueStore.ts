import storage from 'expo-sqlite/kv-store';

export interface KeyValueStore {
  get(key: string): Promise<string | undefined>;
  set(key: string, text: string): Promise<void>;
  /** Writes what `change` makes of the stored text, with nobody else writing in between. */
  update(key: string, change: (text: string | undefined) => string): Promise<void>;
  remove(keys: string[]): Promise<void>;
  keys(): Promise<string[]>;
}

let written: Promise<void> = Promise.resolve();

/** One write after the other: the library's own way of changing a text lets the writes beside it fail. */
function inTurn(write: () => Promise<void>): Promise<void> {
  const done = written.then(write);
  written = done.catch(() => undefined);
  return done;
}

const read = async (key: string) => (await storage.getItemAsync(key)) ?? undefined;

/** Texts that outlive the run. Who reads gets what was written before he asked. */
export const keyValueStore: KeyValueStore = {
  get: key => written.then(() => read(key)),
  set: (key, text) => inTurn(() => storage.setItemAsync(key, text)),
  update: (key, change) => inTurn(async () => storage.setItemAsync(key, change(await read(key)))),
  remove: keys =>
    inTurn(async () => {
      for (const key of keys) await storage.removeItemAsync(key);
    }),
  keys: () => written.then(() => storage.getAllKeysAsync()),
};
