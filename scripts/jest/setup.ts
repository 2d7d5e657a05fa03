// In-memory replacements for the phone's storage. Tests can read what was stored in `texts` and `secrets`.
jest.mock('expo-sqlite/kv-store', () => {
  const texts = new Map<string, string>();
  const storage = {
    texts,
    getItemAsync: async (key: string) => texts.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void texts.set(key, value),
    removeItemAsync: async (key: string) => texts.delete(key),
    getAllKeysAsync: async () => [...texts.keys()],
  };
  return {__esModule: true, default: storage};
});

jest.mock('expo-secure-store', () => {
  const secrets = new Map<string, string>();
  return {
    secrets,
    getItemAsync: async (key: string) => secrets.get(key) ?? null,
    setItemAsync: async (key: string, value: string) => void secrets.set(key, value),
    deleteItemAsync: async (key: string) => void secrets.delete(key),
  };
});

// on a busy machine, rendering can take longer than the library's default timeout of one second
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  library.configure({asyncUtilTimeout: 20_000});
  return library;
});
