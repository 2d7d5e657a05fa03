export * from './actions/MessengerActions';
export * from './actions/NotifyActions';
export * from './actions/SessionActions';
