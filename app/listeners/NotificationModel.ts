import {AppState, type AppStateStatus} from 'react-native';
import {osName} from '@/app/platform/os';
import {onPushNotice, type PushNotice, presentNotice} from '@/app/platform/push';
import {onAppStateChange} from '@/app/services/appState';
import type {AppStore} from '@/app/services/currentStore';
import {activeUserId} from '@/packages/user/selectors/session';

const START_AFTER = 1000;

/**
 * On iOS, shows the pushes that arrive while the app is open. Elsewhere, tells the store whether the app is in the
 * foreground.
 */
export class NotificationModel {
  private readonly timer: ReturnType<typeof setTimeout>;
  private stop?: () => void;

  constructor(private readonly store: AppStore) {
    this.timer = setTimeout(() => {
      this.stop = osName === 'ios' ? onPushNotice(this.onNotice) : listenToAppState(this.onAppState);
    }, START_AFTER);
  }

  removeModel() {
    clearTimeout(this.timer);
    this.stop?.();
  }

  /** Pushes about chat messages are only shown to a signed-in user. */
  private readonly onNotice = (notice: PushNotice) => {
    if (activeUserId(this.store.getState()) || notice.data?.type !== 'MESSAGE') presentNotice(notice);
  };

  private readonly onAppState = (appState: AppStateStatus) => {
    this.store.dispatch(onAppStateChange({appState}));
  };
}

function listenToAppState(listener: (state: AppStateStatus) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}
