/** The backend calls that concern people rather than accounts. The user service offers them as `apis`. */
export * from './education';
export * from './follows';
export * from './people';
export * from './points';
export * from './social';
