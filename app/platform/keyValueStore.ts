import storage from 'expo-sqlite/kv-store';

export interface KeyValueStore {
  get(key: string): Promise<string | undefined>;
  set(key: string, text: string): Promise<void>;
  /** Replaces the stored text by the result of `change`. No other write can come in between. */
  update(key: string, change: (text: string | undefined) => string): Promise<void>;
  remove(keys: string[]): Promise<void>;
  keys(): Promise<string[]>;
}

let written: Promise<void> = Promise.resolve();

/** Runs writes one after the other, because the library's own function for updates makes parallel writes fail. */
function inTurn(write: () => Promise<void>): Promise<void> {
  const done = written.then(write);
  written = done.catch(() => undefined);
  return done;
}

const read = async (key: string) => (await storage.getItemAsync(key)) ?? undefined;

/** The device's permanent storage for texts. Reads wait for all earlier writes. */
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
