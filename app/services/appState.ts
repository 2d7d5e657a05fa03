import {Record} from 'immutable';
import {androidPresentLocalNotification} from '@/app/platform/push';
import {action, createReducer, type Thunk} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';

const NotifyStateProps = {
  /** "active" while the app is in the foreground. */
  appState: undefined as string | undefined,
  deviceToken: undefined as string | undefined,
};

export class NotifyStateRecord extends Record(NotifyStateProps, 'NotifyStateRecord') {}

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    UPDATE_APP_STATE: {appState?: string};
    SAVE_DEVICE_TOKEN: {deviceToken?: string};
  }
}

declare module '@/packages/common/state' {
  interface RootState {
    notification: NotifyStateRecord;
  }
}

export const UPDATE_APP_STATE = 'UPDATE_APP_STATE';
export const SAVE_DEVICE_TOKEN = 'SAVE_DEVICE_TOKEN';

export const notificationReducer = createReducer<NotifyStateRecord>(() => new NotifyStateRecord(), {
  UPDATE_APP_STATE: (state, {appState}) => state.set('appState', appState),
  SAVE_DEVICE_TOKEN: (state, {deviceToken}) => state.set('deviceToken', deviceToken),
});
notificationReducer.ownership = {shared: true};

export const isAppActive = (state: RootState) => state.notification.appState === 'active';
export const getDeviceToken = (state: RootState) => state.notification?.deviceToken;

/** Stores whether the app is in the foreground: see `isAppActive`. */
export const onAppStateChange =
  (payload: {appState?: string}): Thunk =>
  dispatch =>
    dispatch(action(UPDATE_APP_STATE, payload));

export const saveDeviceToken =
  (payload: {deviceToken?: string}): Thunk =>
  dispatch =>
    dispatch(action(SAVE_DEVICE_TOKEN, payload));

/** Shows a push message as a system notification, unless the app is in the foreground. */
export const onReceiveAndroidNotify =
  ({notifyData}: {notifyData: {alert: string}}): Thunk<void> =>
  (_dispatch, getState) => {
    const {alert} = notifyData;
    if (!isAppActive(getState())) androidPresentLocalNotification({title: 'WEXA', alert, content: alert});
  };
