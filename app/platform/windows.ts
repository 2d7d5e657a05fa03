/** Windows of one browser share its storage, and are otherwise as two devices. A phone has one. */
export interface Windows {
  /** A place in the storage that no other open window has; free again when this one closes. */
  takeDesk(): Promise<number>;
  /** Runs `work` while nobody else may take that desk; not at all when somebody has it. */
  atFreeDesk(desk: number, work: () => Promise<unknown>): Promise<unknown>;
  /** Whether no other window is open. */
  isAlone(): Promise<boolean>;
  /** The other windows hear that somebody has signed out here. */
  tellLeft(userId: string): void;
  /** Answers how to stop. */
  onLeft(hear: (userId: string) => void): () => void;
  /** The other windows hear that a text waits for its writer. */
  tellWaiting(): void;
  /** Answers how to stop. */
  onWaiting(hear: () => void): () => void;
  /** Runs `work` when no other window is at something of that name. */
  inOneWindow<T>(name: string, work: () => Promise<T>): Promise<T>;
}

export const windows: Windows = {
  takeDesk: async () => 0,
  atFreeDesk: async () => undefined,
  isAlone: async () => true,
  tellLeft: () => undefined,
  onLeft: () => () => undefined,
  tellWaiting: () => undefined,
  onWaiting: () => () => undefined,
  inOneWindow: (_name, work) => work(),
};
