/** All actions of the package, and the plain functions that belong to them. */
export * from './accountActions';
export * from './education';
export * from './followPolling';
export * from './followReading';
export * from './follows';
export * from './people';
export * from './points';
export * from './social';
export * from './stars';
