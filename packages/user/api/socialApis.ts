/** The calls around people rather than accounts, as the service offers them. */
export * from './education';
export * from './follows';
export * from './people';
export * from './points';
export * from './social';
