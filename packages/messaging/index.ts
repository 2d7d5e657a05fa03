import './MessengerActionTypes';

export * from './api/sending';
export * from './containers/messageContainers';
export * from './containers/notificationContainers';
export {init} from './init';
export * from './MessengerActionsIndex';
export * from './MessengerConstants';
export * from './MessengerReducers';
export * from './records/Conversation';
export * from './records/Message';
export * from './records/Messenger';
export * from './records/NotifyMsg';
export * from './selectors/conversations';
export * from './selectors/notices';
