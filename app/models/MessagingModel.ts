import {AppState} from 'react-native';
import {onReconnected} from '@/app/platform/network';
import {isBrowser} from '@/app/platform/os';
import type {AppStore} from '@/app/store/current';
import {pauseMessenger, resumeMessenger} from '@/packages/messaging/actions/line';

/** Keeps the line of messages as the device is: away in the background, and back as soon as it can be. */
export class MessagingModel {
  private readonly stops: (() => void)[];

  constructor({dispatch}: AppStore) {
    const appState = AppState.addEventListener('change', state => {
      // a browser leaves an open page alone, and the library hears of its network itself
      if (state === 'background' && !isBrowser) pauseMessenger();
      if (state === 'active') dispatch(resumeMessenger());
    });
    const renew = () => {
      if (!isBrowser) pauseMessenger();
      dispatch(resumeMessenger());
    };
    this.stops = [() => appState.remove(), onReconnected(renew)];
  }

  removeModel() {
    for (const stop of this.stops) stop();
  }
}
