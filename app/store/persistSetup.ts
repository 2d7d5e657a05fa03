import {AppState} from 'react-native';
import {firstPaint} from '@/app/platform/firstPaint';
import {osName} from '@/app/platform/os';
import {onReceiveNotify} from '@/app/platform/push';
import {secureStore} from '@/app/platform/secureStore';
import {untilUserIdle} from '@/app/platform/userActivity';
import {onReceiveAndroidNotify} from '@/app/services/appState';
import {fetchConfig} from '@/app/services/config';
import type {AppStore, StorePersistence} from '@/app/services/currentStore';
import {LocalStorage} from '@/app/services/LocalStorage';
import {action, REHYDRATE, type Thunk} from '@/packages/common/actions';
import {withCacheClear} from '@/packages/common/callbacks';
import {onSessionRefused} from '@/packages/common/cloud/run';
import {accountIdOf} from '@/packages/common/slices';
import {feedTransformer, groupTransformer} from '@/packages/content/model/persistTransforms';
import {messagingTransformer} from '@/packages/messaging/persistTransform';
import {runWithMessaging} from '@/packages/messaging/runWithMessaging';
import {preloadData} from '@/packages/user/actions/preload';
import {resumeSession} from '@/packages/user/api/session';
import {persistTransformer} from '@/packages/user/persistTransform';
import {activeUserAndToken, activeUserId} from '@/packages/user/selectors/session';
import {startPersistence} from './persistence';
import {checkRefusedSession, checkSessionAtStart} from './sessionCheck';

const RETRY_AFTER = 3000;
/** Milliseconds until the splash screen has gone and the first page is shown. */
const LAUNCHED_AFTER = 4000;
const CONNECT_WITHIN = 5000;

/**
 * The first steps of the app's start: listens for push messages, fetches the configuration, restores the saved state
 * and starts saving.
 */
export function AppPersistSetup(store: AppStore): StorePersistence {
  onReceiveNotify(({dataJSON}) => {
    const notifyData = parsePushMessage(dataJSON);
    if (notifyData) store.dispatch(onReceiveAndroidNotify({notifyData}));
  });
  onSessionRefused(() => store.dispatch(checkRefusedSession()));
  store.dispatch(fetchConfig({}));
  const persistence = startPersistence(store, [
    persistTransformer({secureStore}),
    messagingTransformer(),
    feedTransformer({}),
    groupTransformer({}),
  ]);
  persistence.restored.then(() => {
    clearPageDataAtSignOut(store);
    store.dispatch(restoreFromPersistence());
  });
  return persistence;
}

/** Clears `LocalStorage` when the user signs out, because it holds responses that were meant for him. */
function clearPageDataAtSignOut(store: AppStore) {
  let account = accountIdOf(store.getState());
  store.subscribe(() => {
    const left = account;
    account = accountIdOf(store.getState());
    if (left && left !== account) LocalStorage.clearAllData();
  });
}

/** Parses a push message. Its inner `content`, if there is one, is JSON text itself. */
function parsePushMessage(dataJSON: string) {
  try {
    const notice = JSON.parse(dataJSON);
    if (notice?.content?.content) notice.content.content = JSON.parse(notice.content.content);
    return notice;
  } catch {
    return undefined;
  }
}

/**
 * Continues the restored session: loads permissions and profile, checks the token and opens the messaging connection.
 */
export const restoreFromPersistence = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  await dispatch(readMissingToken());
  const userId = activeUserId(getState());
  const {token, activeUser} = activeUserAndToken(getState());
  if (userId && token) resumeSession({token, userId});
  dispatch(preloadData({userId, preloadFuncs: ['fetchUserPermissions', 'fetchUserInfo']}));
  if (!userId) return;
  dispatch(loadTimeline());
  const launched = new Promise(resolve => setTimeout(resolve, LAUNCHED_AFTER));
  dispatch(checkSessionAtStart({token, activeUser}, launched));
  // the messaging library is heavy: load it after the first rows, and not while the user scrolls
  await launched;
  await untilUserIdle(CONNECT_WITHIN);
  dispatch(openConnection());
};

/**
 * Opens the messaging connection. Retries until its code is loaded: while the user only waits for messages, nothing
 * else would load it.
 */
const openConnection = (): Thunk<Promise<void>> => async dispatch => {
  const hasCode = await runWithMessaging(({initMessenger}) => dispatch(initMessenger()));
  if (!hasCode) setTimeout(() => dispatch(openConnection()), RETRY_AFTER);
};

/** Preloads the timeline, so that a signed-in user sees rows when the splash screen goes. */
const loadTimeline = (): Thunk<Promise<void>> => async dispatch => {
  await firstPaint;
  const first = {platform: osName, page: 0, pagingMode: 'pageLoad', operType: 'pull', keepsOlder: true} as const;
  try {
    const {fetchUserTimelineDatas} = await import('@/packages/content/actions/timelines');
    await dispatch(fetchUserTimelineDatas({...first, filterType: 'all'}));
  } catch {
    // the timeline's page fetches again by itself
  }
};

/**
 * Reads a token that was missing at the start: the secure storage may be unavailable, for instance while the phone is
 * locked. Until the token is read, the session counts as valid.
 */
const readMissingToken = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const {activeUser} = activeUserAndToken(getState());
  const isMissing = () => {
    const now = activeUserAndToken(getState());
    return Boolean(activeUser) && now.activeUser === activeUser && !now.token;
  };
  while (isMissing()) {
    try {
      const token = await secureStore.get(activeUser);
      // the cached responses were fetched without a session: `withCacheClear` deletes them
      if (token && isMissing()) dispatch(withCacheClear(action(REHYDRATE, {user: {activeUser, token}})));
      return;
    } catch {
      await nextTry();
    }
  }
};

/** Resolves after a pause, or as soon as the app comes to the foreground. */
const nextTry = () =>
  new Promise<void>(resolve => {
    const end = () => {
      clearTimeout(timer);
      subscription.remove();
      resolve();
    };
    const timer = setTimeout(end, RETRY_AFTER);
    const subscription = AppState.addEventListener('change', state => state === 'active' && end());
  });
