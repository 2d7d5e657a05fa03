/** The calls about people rather than accounts, which the user service offers as `apis`. */
export * from './education';
export * from './follows';
export * from './people';
export * from './points';
export * from './social';
