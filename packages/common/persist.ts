/** What is saved of one slice, and what of it comes back. Each transform touches its own slice only. */
export interface PersistTransform<S = any> {
  key: string;
  /** `lean` leaves out what can be fetched again: the storage is full. What the user wrote always stays. */
  save(state: S, lean?: boolean): unknown | Promise<unknown>;
  /** Adds to what is saved what another window of this browser has saved and nobody else has. */
  withOthers?(saving: any, saved: any): unknown;
  /** Names what nobody else has yet. A slice that can be fetched again is saved at once only when this changes. */
  unsent?(state: S): string;
  restore(saved: any): unknown | Promise<unknown>;
}
