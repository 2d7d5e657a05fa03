export * from './actions/MessengerActions';
export * from './actions/NotifyActions';
