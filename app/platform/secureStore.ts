import * as SecureStore from 'expo-secure-store';

export interface SecretStore {
  /**
   * Returns undefined if the secret belongs to another user than `userId`. This happens if somebody has signed in in
   * another browser window, or if a full device could store the new secret, but not the new user.
   */
  get(userId?: string): Promise<string | undefined>;
  set(secret: string, userId?: string): Promise<void>;
  remove(): Promise<void>;
}

const NAME = 'wexa.session';

/** The system's protected storage. Contains the session token, followed by the id of its user. */
export const secureStore: SecretStore = {
  async get(userId) {
    const [secret, owner] = ((await SecureStore.getItemAsync(NAME)) ?? '').split(' ');
    return secret && (!userId || !owner || owner === userId) ? secret : undefined;
  },
  set: (secret, userId) => SecureStore.setItemAsync(NAME, userId ? `${secret} ${userId}` : secret),
  remove: () => SecureStore.deleteItemAsync(NAME),
};
