import * as SecureStore from 'expo-secure-store';

export interface SecretStore {
  /** In a browser, where each window may have another user, only the secret of the one who is meant. */
  get(userId?: string): Promise<string | undefined>;
  set(secret: string, userId?: string): Promise<void>;
  remove(): Promise<void>;
}

const NAME = 'wexa.session';

/** The system's protected storage; holds one text, the session token. */
export const secureStore: SecretStore = {
  get: async () => (await SecureStore.getItemAsync(NAME)) ?? undefined,
  set: secret => SecureStore.setItemAsync(NAME, secret),
  remove: () => SecureStore.deleteItemAsync(NAME),
};
