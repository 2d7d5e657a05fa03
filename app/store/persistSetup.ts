import {AppState} from 'react-native';
import {firstPaint} from '@/app/platform/firstPaint';
import {untilQuiet} from '@/app/platform/inUse';
import {osName} from '@/app/platform/os';
import {onReceiveNotify} from '@/app/platform/push';
import {secureStore} from '@/app/platform/secureStore';
import {onReceiveAndroidNotify} from '@/app/services/appState';
import {fetchConfig} from '@/app/services/config';
import type {AppStore, Saving} from '@/app/services/currentStore';
import {LocalStorage} from '@/app/services/LocalStorage';
import {action, REHYDRATE, type Thunk} from '@/packages/common/actions';
import {changed} from '@/packages/common/callbacks';
import {onSessionMissed} from '@/packages/common/cloud/run';
import {accountOf} from '@/packages/common/slices';
import {feedTransformer, groupTransformer} from '@/packages/content/model/persistTransforms';
import {messagingTransformer} from '@/packages/messaging/persistTransform';
import {withLine} from '@/packages/messaging/withLine';
import {preloadData} from '@/packages/user/actions/preload';
import {resume} from '@/packages/user/api/session';
import {persistTransformer} from '@/packages/user/persistTransform';
import {activeUserAndToken, activeUserId} from '@/packages/user/selectors/session';
import {startPersistence} from './persistence';
import {checkAtStart, checkRefusal} from './sessionCheck';

const READ_AGAIN_AFTER = 3000;
/** The launch picture has gone by then, and what was under it is drawn. */
const LAUNCHED_AFTER = 4000;
const LINE_WITHIN = 5000;

/** Starts what comes first of all: the listener for pushes, the configuration, the restore and the saving. */
export function AppPersistSetup(store: AppStore): Saving {
  onReceiveNotify(({dataJSON}) => {
    const notifyData = readNotice(dataJSON);
    if (notifyData) store.dispatch(onReceiveAndroidNotify({notifyData}));
  });
  onSessionMissed(() => store.dispatch(checkRefusal()));
  store.dispatch(fetchConfig({}));
  const persistence = startPersistence(store, [
    persistTransformer({secureStore}),
    messagingTransformer(),
    feedTransformer({}),
    groupTransformer({}),
  ]);
  persistence.restored.then(() => {
    forgetPages(store);
    store.dispatch(restoreFromPersistence());
  });
  return persistence;
}

/** What pages keep beside the store was answered to somebody: it goes when he leaves. */
function forgetPages(store: AppStore) {
  let account = accountOf(store.getState());
  store.subscribe(() => {
    const left = account;
    account = accountOf(store.getState());
    if (left && left !== account) LocalStorage.clearAllData();
  });
}

/** The inner content of a notice may be JSON text itself. */
function readNotice(dataJSON: string) {
  try {
    const notice = JSON.parse(dataJSON);
    if (notice?.content?.content) notice.content.content = JSON.parse(notice.content.content);
    return notice;
  } catch {
    return undefined;
  }
}

/** Brings the session back to life: rights and profile, a check of the token, and beside them the messages. */
export const restoreFromPersistence = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  await dispatch(readMissingToken());
  const userId = activeUserId(getState());
  const {token, activeUser} = activeUserAndToken(getState());
  if (userId && token) resume({token, userId});
  dispatch(preloadData({userId, preloadFuncs: ['fetchUserPermissions', 'fetchUserInfo']}));
  if (!userId) return;
  dispatch(loadTimeline());
  const launched = new Promise(resolve => setTimeout(resolve, LAUNCHED_AFTER));
  dispatch(checkAtStart({token, activeUser}, launched));
  // its library is heavy: it comes after the first rows, and between two moves of a finger
  await launched;
  await untilQuiet(LINE_WITHIN);
  dispatch(openLine());
};

/** Whoever only waits for news asks for nothing: where its code didn't come, the line has to try again by itself. */
const openLine = (): Thunk<Promise<void>> => async dispatch => {
  const hasCode = await withLine(({initMessenger}) => dispatch(initMessenger()));
  if (!hasCode) setTimeout(() => dispatch(openLine()), READ_AGAIN_AFTER);
};

/** A member finds rows when the launch picture goes. */
const loadTimeline = (): Thunk<Promise<void>> => async dispatch => {
  await firstPaint;
  const first = {platform: osName, page: 0, pagingMode: 'pageLoad', operType: 'pull', keepsOlder: true} as const;
  try {
    const {fetchUserTimelineDatas} = await import('@/packages/content/actions/timelines');
    await dispatch(fetchUserTimelineDatas({...first, filterType: 'all'}));
  } catch {
    // the page itself asks again
  }
};

/**
 * The protected storage may be closed at the start, for instance while the phone is locked. Then the token is read again
 * until there is an answer; without one nothing says that the session has ended.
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
      // what was asked without the session may have been answered differently
      if (token && isMissing()) dispatch(changed(action(REHYDRATE, {user: {activeUser, token}})));
      return;
    } catch {
      await nextTry();
    }
  }
};

/** A moment later, or as soon as somebody looks at the application. */
const nextTry = () =>
  new Promise<void>(resolve => {
    const end = () => {
      clearTimeout(timer);
      subscription.remove();
      resolve();
    };
    const timer = setTimeout(end, READ_AGAIN_AFTER);
    const subscription = AppState.addEventListener('change', state => state === 'active' && end());
  });
