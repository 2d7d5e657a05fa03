import {AppState} from 'react-native';
import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {onReconnected} from '@/app/platform/network';
import {isBrowser} from '@/app/platform/os';
import {type AppStore, getSaving} from '@/app/services/currentStore';
import {accountOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {withLine} from '@/packages/messaging/withLine';

/** Keeps the line of messages as the device is: away in the background, and back as soon as it can be. */
export class MessagingModel {
  private readonly stops: (() => void)[];

  constructor(store: AppStore) {
    const {dispatch} = store;
    const pause = () => withLine(({pauseMessenger}) => pauseMessenger());
    const resume = () => withLine(({resumeMessenger}) => dispatch(resumeMessenger()));
    const appState = AppState.addEventListener('change', state => {
      // a browser leaves an open page alone, and the library hears of its network itself
      if (state === 'background' && !isBrowser) pause();
      if (state === 'active') resume();
    });
    const renew = () => {
      // the network also changes while nobody looks; whoever comes back brings the line along
      if (!isBrowser && AppState.currentState === 'background') return;
      if (!isBrowser) pause();
      resume();
    };
    this.stops = [() => appState.remove(), onReconnected(renew), watchAccount(store)];
  }

  removeModel() {
    for (const stop of this.stops) stop();
  }
}

/** Whoever leaves takes his files with him, but for those that haven't gone out yet. */
function watchAccount({getState, subscribe}: AppStore): () => void {
  let user = accountOf(getState());
  let hasLeft = false;
  return subscribe(() => {
    const now = accountOf(getState());
    if (now === user) return;
    // also when the next one comes: meanwhile something may have gone out, or come in
    hasLeft ||= user !== undefined;
    user = now;
    if (hasLeft) dropFiles(getState()).catch(() => undefined);
  });
}

async function dropFiles({REALTIME}: RootState) {
  const {keepOnly} = await import('@/app/platform/mediaFiles');
  const users = [...REALTIME.messageByUserId.values()];
  const messages = users.flatMap(({msgById}) => [...msgById.values()]);
  const own = messages.flatMap(({attributes}) => attributes.get('localUri') ?? []);
  await keepOnly([...own, ...(await savedFiles())]);
}

/** Another window may have saved messages that haven't gone out, and be closed by now. */
async function savedFiles(): Promise<string[]> {
  await getSaving().flush();
  const saved = JSON.parse((await keyValueStore.get(`${PERSIST_KEY_PREFIX}REALTIME`)) ?? '{}');
  const users = Object.values<{msgById?: object}>(saved.messageByUserId ?? {});
  const messages = users.flatMap(({msgById}) => Object.values(msgById ?? {}));
  return messages.flatMap(({attributes}) => attributes?.localUri ?? []);
}
