import {AppState} from 'react-native';
import {PERSIST_KEY_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {onReconnected} from '@/app/platform/network';
import {isBrowser} from '@/app/platform/os';
import {type AppStore, getPersistence} from '@/app/services/currentStore';
import {accountIdOf} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {runWithMessaging} from '@/packages/messaging/runWithMessaging';

/** Pauses the realtime connection in the background, and renews it when the user or the network returns. */
export class MessagingModel {
  private readonly stops: (() => void)[];

  constructor(store: AppStore) {
    const {dispatch} = store;
    const pause = () => runWithMessaging(({pauseMessenger}) => pauseMessenger());
    const resume = () => runWithMessaging(({resumeMessenger}) => dispatch(resumeMessenger()));
    const appState = AppState.addEventListener('change', state => {
      // in browsers, a hidden page keeps its connection, and the realtime library notices network changes itself
      if (state === 'background' && !isBrowser) pause();
      if (state === 'active') resume();
    });
    const renew = () => {
      // in the background the connection stays paused until the user returns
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

/** Deletes the user's media files at the sign-out, except those that weren't sent yet. */
function watchAccount({getState, subscribe}: AppStore): () => void {
  let user = accountIdOf(getState());
  let hasSignedOut = false;
  return subscribe(() => {
    const now = accountIdOf(getState());
    if (now === user) return;
    // after a sign-out, delete files again at the next sign-in: more may have been stored since the first deletion
    hasSignedOut ||= user !== undefined;
    user = now;
    if (hasSignedOut) dropFiles(getState()).catch(() => undefined);
  });
}

async function dropFiles({REALTIME}: RootState) {
  const {deleteFilesExcept} = await import('@/app/platform/mediaFiles');
  const users = [...REALTIME.messageByUserId.values()];
  const messages = users.flatMap(({msgById}) => [...msgById.values()]);
  const own = messages.flatMap(({attributes}) => attributes.get('localUri') ?? []);
  await deleteFilesExcept([...own, ...(await savedFiles())]);
}

/**
 * Returns the files of all saved messages. These include unsent messages of other windows, which may be closed by now.
 */
async function savedFiles(): Promise<string[]> {
  await getPersistence().flush();
  const saved = JSON.parse((await keyValueStore.get(`${PERSIST_KEY_PREFIX}REALTIME`)) ?? '{}');
  const users = Object.values<{msgById?: object}>(saved.messageByUserId ?? {});
  const messages = users.flatMap(({msgById}) => Object.values(msgById ?? {}));
  return messages.flatMap(({attributes}) => attributes?.localUri ?? []);
}
