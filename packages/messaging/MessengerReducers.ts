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
/** Live sessions have no slice in this application. */
export const sessionReducerKey = 'SESSION';

/** Of everybody's messages only those are left that nobody else has. */
const withoutRest = (state: Messenger) =>
  state.update('messageByUserId', users => users.map(onlyUnsent).filter(user => user !== undefined));

export const messagerReducer = createReducer<Messenger>(() => new Messenger(), {
  ...conversationHandlers,
  ...noticeHandlers,
  // the line stays open: what comes in has to find its place
  WEXA_APP_RESET: state => withoutRest(state).set('line', state.line + 1),
  REHYDRATE: (state, restored) => restore(state, restored?.[messageReducerKey]),
});

const ownership: Ownership<Messenger> = (state, {left}) =>
  left === undefined ? state : withoutRest(state).merge({client: undefined, imClientStatus: 0});
messagerReducer.ownership = ownership;
