import storage from 'expo-sqlite/kv-store';

export interface KeyValueStore {
  get(key: string): Promise<string | undefined>;
  set(key: string, text: string): Promise<void>;
  /** Writes what `change` makes of the stored text, with nobody else writing in between. */
  update(key: string, change: (text: string | undefined) => string): Promise<void>;
  remove(keys: string[]): Promise<void>;
  keys(): Promise<string[]>;
}

/** Texts that outlive the run. */
export const keyValueStore: KeyValueStore = {
  get: async key => (await storage.getItemAsync(key)) ?? undefined,
  set: (key, text) => storage.setItemAsync(key, text),
  update: (key, change) => storage.setItemAsync(key, text => change(text ?? undefined)),
  remove: async keys => {
    for (const key of keys) await storage.removeItemAsync(key);
  },
  keys: () => storage.getAllKeysAsync(),
};
