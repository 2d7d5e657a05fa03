export * from './invites';
export * from './permissions';
export * from './profile';
export * from './registration';
export * from './session';
export * from './teachers';
export * from './users';
export * from './verification';
