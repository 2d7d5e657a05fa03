import {hideDialog, showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {whileLoading} from '@/app/components/overlays/whileLoading';
import {osName} from '@/app/platform/os';
import {secureStore} from '@/app/platform/secureStore';
import {currentScene, open} from '@/app/router';
import {COMES_IN} from '@/app/router/animationStyle';
import type {Thunk} from '@/packages/common/actions';
import {outcome} from '@/packages/common/outcome';
import {accountOf} from '@/packages/common/slices';
import {withPatience} from '@/packages/common/withPatience';
import {clearUserBindedToken} from '@/packages/messaging/actions/deviceToken';
import {withLine} from '@/packages/messaging/withLine';
import {become, loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {checkSession} from '@/packages/user/api/session';
import {activeUserAndToken, getLoginSessionKey} from '@/packages/user/selectors/session';
import {savedSession} from './persistence';

const INVALID_SESSION = 211;
const EXPIRED = '登陆信息已过期，请重新登陆';

let isAsking = false;
/** The session whose end its user was told of. */
let told: string | undefined;

async function ifRefused(question: Promise<unknown>, act: () => unknown) {
  isAsking = true;
  try {
    await question;
  } catch (error: any) {
    if (error?.code === INVALID_SESSION) await act();
  } finally {
    isAsking = false;
  }
}

/**
 * Only a refused session ends: without a network its user stays signed in. Who was signed out is told once the launch
 * picture has gone, unless he is back by then.
 */
export const checkAtStart =
  (session: {token?: string; activeUser?: string}, launched: Promise<unknown>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    let hasEnded = false;
    await ifRefused(become({...session, platform: osName}), async () => {
      hasEnded = await dispatch(endSession(session.token, 'fail'));
    });
    await launched;
    if (hasEnded && !accountOf(getState())) showToast({text: EXPIRED});
  };

/** That page signs out by itself: its user has just changed his password. */
const isLeaving = () => currentScene()?.key === 'FINDPASSWORD_STEP_THREE_VIEW';

/** A member was answered as a visitor: a new password on another device, or whoever looks after the community, ended his session. */
export const checkRefusal = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const {token} = activeUserAndToken(getState());
  if (!token || token === told || isAsking || isLeaving()) return;
  await ifRefused(checkSession({token}), () => {
    // he may have left in another window meanwhile
    if (activeUserAndToken(getState()).token !== token || token === told || isLeaving()) return;
    told = token;
    showDialog({bodyText: EXPIRED, outlivesPage: true, onConfirm: () => dispatch(signInAgain(token))});
  });
};

/** He signed out in another window of the browser; at a school, somebody else sits there next. */
export const leaveToo =
  (userId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const {activeUser, token} = activeUserAndToken(getState());
    if (!token || activeUser !== userId) return;
    // a new password may have ended the session, which is no news to him
    if (told === token) hideDialog();
    told = token;
    open('HOME_TABS', {type: 'reset'});
    // a page hands over its last words when it has slid away
    await new Promise(resolve => setTimeout(resolve, COMES_IN));
    // what doesn't get out waits on the device
    await whileLoading(outcome(() => withPatience(dispatch(saveWords()))));
    const hasComeBack = await isBack(userId, getLoginSessionKey(getState()));
    if (!hasComeBack) await dispatch(endSession(token));
    const follows = hasComeBack && (await dispatch(followOtherWindow(token)));
    // some backends give him the same token again
    told = undefined;
    if (follows) await dispatch(saveWords());
  };

/** Where windows share no storage, and where that is full, he still stands there as before he left. */
async function isBack(userId: string, keyBefore?: string) {
  const saved = await outcome(savedSession);
  return saved.ok && saved.value?.savedFor === userId && saved.value.loginSessionKey !== keyBefore;
}

const saveWords = (): Thunk<Promise<void>> => async dispatch => {
  const {saveTexts} = await import('@/app/services/textWorker');
  await dispatch(saveTexts());
};

const signInAgain =
  (token: string): Thunk<Promise<void>> =>
  async dispatch => {
    if (await dispatch(followOtherWindow(token))) return;
    if (!(await dispatch(endSession(token, 'fail')))) return;
    open('HOME_TABS', {type: 'reset'});
    open('LOGIN_VIEW');
  };

/** He may have signed in again in another window of the browser: to end the session here would sign him out there. */
const followOtherWindow =
  (token: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const {activeUser, token: current} = activeUserAndToken(getState());
    if (current !== token) return false;
    const saved = await outcome(() => secureStore.get(activeUser));
    if (!saved.ok || !saved.value || saved.value === token) return false;
    const {value} = saved;
    return (await outcome(() => dispatch(loginWithSessionToken({token: value})))).ok;
  };

/**
 * Answers whether it ended it. The line's code takes its time to come, and a silent line to close: somebody else may have
 * signed in by then.
 */
const endSession =
  (token?: string, verifyTokenResult?: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const isCurrent = () => activeUserAndToken(getState()).token === token;
    if (!isCurrent()) return false;
    await withLine(({closeRealtimeClient}) => {
      if (isCurrent()) dispatch(closeRealtimeClient());
    });
    if (!isCurrent()) return false;
    dispatch(clearUserBindedToken({platform: osName}));
    await dispatch(logOut({verifyTokenResult}));
    return true;
  };
