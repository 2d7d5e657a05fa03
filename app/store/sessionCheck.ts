import {hideDialog, showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {osName} from '@/app/platform/os';
import {secureStore} from '@/app/platform/secureStore';
import {currentScene, open} from '@/app/router';
import {TRANSITION_TIME} from '@/app/router/animationStyle';
import type {Thunk} from '@/packages/common/actions';
import {outcome} from '@/packages/common/outcome';
import {accountIdOf} from '@/packages/common/slices';
import {withTimeout} from '@/packages/common/withTimeout';
import {clearUserBindedToken} from '@/packages/messaging/actions/deviceToken';
import {runWithMessaging} from '@/packages/messaging/runWithMessaging';
import {become, loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {checkSession} from '@/packages/user/api/session';
import {activeUserAndToken, getLoginSessionKey} from '@/packages/user/selectors/session';
import {savedSession} from './persistence';

const INVALID_SESSION = 211;
const EXPIRED = '登陆信息已过期，请重新登陆';

let isAsking = false;
/** The token of the session whose end was already reported. */
let reportedToken: string | undefined;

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
 * Checks the session at the app start. Signs the user out only if the backend refuses the session, not if the network
 * fails. A toast then tells him after the splash screen, unless he has signed in again.
 */
export const checkSessionAtStart =
  (session: {token?: string; activeUser?: string}, launched: Promise<unknown>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    let hasEnded = false;
    await ifRefused(become({...session, platform: osName}), async () => {
      hasEnded = await dispatch(endSession(session.token, 'fail'));
    });
    await launched;
    if (hasEnded && !accountIdOf(getState())) showToast({text: EXPIRED});
  };

/** The last page of the password reset signs the user out itself, so he needs no dialog. */
const isLeaving = () => currentScene()?.key === 'FINDPASSWORD_STEP_THREE_VIEW';

/**
 * Asks the user to sign in again if his session has ended, for instance through a new password on another device.
 * Called when the backend refuses a request for lack of a session.
 */
export const checkRefusedSession = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const {token} = activeUserAndToken(getState());
  if (!token || token === reportedToken || isAsking || isLeaving()) return;
  await ifRefused(checkSession({token}), () => {
    // the user may have signed out meanwhile, in another window
    if (activeUserAndToken(getState()).token !== token || token === reportedToken || isLeaving()) return;
    reportedToken = token;
    showDialog({bodyText: EXPIRED, staysOnPageChange: true, onConfirm: () => dispatch(signInAgain(token))});
  });
};

/**
 * Signs the user out here when he has signed out in another window of the browser: at a school, somebody else may use
 * the computer next.
 */
export const signOutLikeOtherWindow =
  (userId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const {activeUser, token} = activeUserAndToken(getState());
    if (!token || activeUser !== userId) return;
    // closes the dialog about the expired session, which the user no longer needs
    if (reportedToken === token) hideDialog();
    reportedToken = token;
    open('HOME_TABS', {type: 'reset'});
    // a page stores its last text when its closing animation has ended
    await new Promise(resolve => setTimeout(resolve, TRANSITION_TIME));
    // texts that can't be sent stay on the device
    await withLoadingOverlay(outcome(() => withTimeout(dispatch(saveUnsentTexts()))));
    const hasComeBack = await hasNewLogin(userId, getLoginSessionKey(getState()));
    if (!hasComeBack) await dispatch(endSession(token));
    const hasAdopted = hasComeBack && (await dispatch(adoptOtherSession(token)));
    // some backends return the same token at the next login, and its end must be reported, too
    reportedToken = undefined;
    if (hasAdopted) await dispatch(saveUnsentTexts());
  };

/**
 * Whether the user has signed in again in another window. The storage may still contain the old session, so its
 * `loginSessionKey` must have changed.
 */
async function hasNewLogin(userId: string, keyBefore?: string) {
  const saved = await outcome(savedSession);
  return saved.ok && saved.value?.savedFor === userId && saved.value.loginSessionKey !== keyBefore;
}

const saveUnsentTexts = (): Thunk<Promise<void>> => async dispatch => {
  const {saveTexts} = await import('@/app/services/textWorker');
  await dispatch(saveTexts());
};

const signInAgain =
  (token: string): Thunk<Promise<void>> =>
  async dispatch => {
    if (await dispatch(adoptOtherSession(token))) return;
    if (!(await dispatch(endSession(token, 'fail')))) return;
    open('HOME_TABS', {type: 'reset'});
    open('LOGIN_VIEW');
  };

/**
 * Uses the session of another window if the user has signed in again there: ending it here would sign him out there.
 */
const adoptOtherSession =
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
 * Ends the session of `token`. Returns false if another session has begun meanwhile, because closing a dead connection
 * takes time.
 */
const endSession =
  (token?: string, verifyTokenResult?: string): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const isCurrent = () => activeUserAndToken(getState()).token === token;
    if (!isCurrent()) return false;
    await runWithMessaging(({closeRealtimeClient}) => {
      if (isCurrent()) dispatch(closeRealtimeClient());
    });
    if (!isCurrent()) return false;
    dispatch(clearUserBindedToken({platform: osName}));
    await dispatch(logOut({verifyTokenResult}));
    return true;
  };
