import {Map, Record} from 'immutable';
import {createReducer, type Thunk} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';

const MessagerStateProps = {
  deviceToken: undefined as string | undefined,
  messageByUserId: Map<string, any>(),
};

export class MessagerState extends Record(MessagerStateProps, 'MessagerState') {}

declare module '@/packages/common/state' {
  interface RootState {
    REALTIME: MessagerState;
  }
}

export const messagerReducer = createReducer<MessagerState>(() => new MessagerState(), {
  WEXA_APP_RESET: state => new MessagerState({deviceToken: state.deviceToken}),
});
messagerReducer.ownership = {shared: {deviceToken: true}};

/** Prepares realtime messaging for a backend application. */
export const init = (_options: {leancloud: {appId: string; appKey: string}}) => undefined;

/** Starts the realtime client of the signed-in user. */
export const initMessenger =
  (_params: {isFromRegister?: boolean} = {}): Thunk<void> =>
  () =>
    undefined;

/** Binds this device's push token to the signed-in user. */
export const updateDeviceToken =
  (_params: {deviceToken?: string; platform: string}): Thunk<void> =>
  () =>
    undefined;

export const closeRealtimeClient = (): Thunk<void> => () => undefined;
export const clearUserBindedToken =
  (_params: {platform: string}): Thunk<void> =>
  () =>
    undefined;
export const totalUnreadCount = (_state: RootState, _userId?: string) => 0;
