/** How one slice is saved and restored. */
export interface PersistTransform<S = any> {
  key: string;
  /** `lean`: the storage is full. Leave out what can be fetched again, but nothing that the user has written. */
  save(state: S, lean?: boolean): unknown | Promise<unknown>;
  /** Adds what another browser window has saved but not yet sent. Otherwise this window would overwrite it. */
  mergeOtherWindows?(saving: any, saved: any): unknown;
  /**
   * Identifies the data that hasn't been sent yet. A slice that can be fetched again is saved at once only when this
   * changes.
   */
  unsent?(state: S): string;
  restore(saved: any): unknown | Promise<unknown>;
}
