import * as SecureStore from 'expo-secure-store';

export interface SecretStore {
  /**
   * Only the secret of the one who is meant: other windows of a browser have other users, and a full device may have kept
   * who was here last, but not who came after him.
   */
  get(userId?: string): Promise<string | undefined>;
  set(secret: string, userId?: string): Promise<void>;
  remove(): Promise<void>;
}

const NAME = 'wexa.session';

/** The system's protected storage; holds one text, the session token with the id of its user behind it. */
export const secureStore: SecretStore = {
  async get(userId) {
    const [secret, owner] = ((await SecureStore.getItemAsync(NAME)) ?? '').split(' ');
    return secret && (!userId || !owner || owner === userId) ? secret : undefined;
  },
  set: (secret, userId) => SecureStore.setItemAsync(NAME, userId ? `${secret} ${userId}` : secret),
  remove: () => SecureStore.deleteItemAsync(NAME),
};
