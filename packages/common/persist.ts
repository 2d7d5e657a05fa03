/** What is saved of one slice, and what of it comes back. Each transform touches its own slice only. */
export interface PersistTransform<S = any> {
  key: string;
  /** `lean` leaves out what can be fetched again: the storage is full. What the user wrote always stays. */
  save(state: S, lean?: boolean): unknown | Promise<unknown>;
  restore(saved: any): unknown | Promise<unknown>;
}
