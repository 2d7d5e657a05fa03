/** Windows of one browser share its storage, but otherwise behave like separate devices. A phone has one window. */
export interface Windows {
  /**
   * Reserves a slot until this window closes: the lowest number that no other open window has. Storage keys contain it,
   * so that windows don't overwrite each other's drafts.
   */
  takeSlot(): Promise<number>;
  /** Runs `work` while the slot is reserved for it. Does nothing if another window has the slot, or on a phone. */
  withFreeSlot(slot: number, work: () => Promise<unknown>): Promise<unknown>;
  /** Whether no other window is open. */
  isAlone(): Promise<boolean>;
  /** Tells the other windows that this user has signed out here. */
  announceSignOut(userId: string): void;
  /** Calls `listener` when a user has signed out in another window. Returns a function that removes `listener`. */
  onSignOut(listener: (userId: string) => void): () => void;
  /**
   * Tells the other windows that drafts of a signed-out user were released: a window where their author is signed in
   * adopts them.
   */
  announceReleasedDrafts(): void;
  /**
   * Calls `listener` when another window has called `announceReleasedDrafts`. Returns a function that removes
   * `listener`.
   */
  onReleasedDrafts(listener: () => void): () => void;
  /** Runs `work` when no other window is running something under the same name. */
  inOneWindow<T>(name: string, work: () => Promise<T>): Promise<T>;
}

export const windows: Windows = {
  takeSlot: async () => 0,
  withFreeSlot: async () => undefined,
  isAlone: async () => true,
  announceSignOut: () => undefined,
  onSignOut: () => () => undefined,
  announceReleasedDrafts: () => undefined,
  onReleasedDrafts: () => () => undefined,
  inOneWindow: (_name, work) => work(),
};
