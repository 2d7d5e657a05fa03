import {createReducer, type Ownership} from '@/packages/common/actions';
import './MessengerActionTypes';
import {Messenger} from './records/Messenger';
import {onlyUnsent} from './reducers/changes';
import {conversationHandlers} from './reducers/conversations';
import {noticeHandlers} from './reducers/notices';
import {restore} from './reducers/restore';

declare module '@/packages/common/state' {
  interface RootState {
    REALTIME: Messenger;
  }
}

export const messageReducerKey = 'REALTIME';
/** The store key for `sessionReducer`. No page uses live sessions, so the app's store doesn't have this slice. */
export const sessionReducerKey = 'SESSION';

/** Keeps only the unsent messages: all others can be fetched again. */
const keepUnsent = (state: Messenger) =>
  state.update('messageByUserId', users => users.map(onlyUnsent).filter(user => user !== undefined));

export const messagerReducer = createReducer<Messenger>(() => new Messenger(), {
  ...conversationHandlers,
  ...noticeHandlers,
  // the connection stays open, so its client is kept; a new `connectionNumber` makes pages fetch again
  WEXA_APP_RESET: state => keepUnsent(state).merge({connectionNumber: state.connectionNumber + 1}),
  REHYDRATE: (state, restored) => restore(state, restored?.[messageReducerKey]),
});

const ownership: Ownership<Messenger> = (state, {previousUser}) =>
  previousUser === undefined ? state : keepUnsent(state).merge({client: undefined, imClientStatus: 0});
messagerReducer.ownership = ownership;
