export * from './belongings';
export * from './people';
export * from './permissions';
export * from './session';
