/** The whole client state. Each slice adds its own field beside its reducer. */
export interface RootState {}
