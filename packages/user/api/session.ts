import {beforeNextUse, getLoadedLibrary, library} from '@/packages/common/cloud/library';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ExternalAccount} from '@/packages/common/contract/accounts';
import type {UserDetail} from '../records/UserDetail';
import {serviceProvider} from '../serviceProvider';
import type {UserRecords} from './userRecords';
import {setPendingPasswordReset} from './verification';

type Library = Awaited<ReturnType<typeof library>>;
type LibraryUser = Awaited<ReturnType<Library['User']['become']>>;

/**
 * Makes the library use a saved session before the backend has checked it, because the first pages already send
 * requests, and without a network it can't be checked. If the user signs out while the library is still loading, the
 * session isn't used.
 */
export const resumeSession = ({token, userId}: {token: string; userId: string}) =>
  beforeNextUse(AV => {
    const user = AV.Object.createWithoutData('_User', userId);
    Object.assign(user, {_sessionToken: token, _isCurrentUser: true});
    Object.assign(AV.User, {_currentUser: user, _currentUserMatchesDisk: true});
  });

/** Asks the backend whether a session is valid. Doesn't change who is signed in. */
export async function checkSession({token}: {token: string}): Promise<void> {
  const AV = await library();
  await (AV.User as any)._fetchUserBySessionToken(token);
}

/** Removes the session from the device, even if the library fails to sign out. */
export async function logOut(): Promise<void> {
  beforeNextUse();
  const AV = getLoadedLibrary();
  if (!AV) return;
  try {
    await AV.User.logOut();
  } catch {
    Object.assign(AV.User, {_currentUser: null, _currentUserMatchesDisk: true});
  }
}

export async function isAuthenticated(): Promise<boolean> {
  const AV = await library();
  const user = await AV.User.currentAsync();
  return Boolean(await user?.isAuthenticated());
}

async function readUser(user: LibraryUser): Promise<UserRecords> {
  const AV = await library();
  const found = await new AV.Query('_User').equalTo('objectId', user.id!).include('detail').first();
  return {
    userInfo: serviceProvider.parseUserInfoImmutable(found ?? user).set('token', user.getSessionToken()),
    userDetail: parseDetailOf(found),
  };
}

function parseDetailOf(user: {get(field: string): unknown} | undefined): UserDetail {
  const detail = user?.get('detail');
  return detail ? serviceProvider.parseUserDetailImmutable(detail) : serviceProvider.UserDetail();
}

/** What a sign-in checks in the store. `accountChangeGuard` creates it. */
export interface AccountChangeGuard {
  /** Throws if anybody has signed in or out since the sign-in began, unless `userId` is the signed-in user. */
  requireUnchanged(userId?: string): void;
  /** The session of the user who is signed in now. */
  session(): {userId?: string; token?: string};
}

/**
 * Signs in and reads the user. If that fails or comes too late, the session of the signed-in user is restored. Checking
 * the signed-in user's password is a sign-in, too, and must not sign him out.
 */
export async function logInGuarded<R>(
  guard: AccountChangeGuard,
  login: (User: Library['User']) => Promise<LibraryUser>,
  read: (user: LibraryUser) => R | Promise<R>,
): Promise<R> {
  const {User} = await library();
  const before = User.current();
  const user = await login(User);
  try {
    // check before reading the user: the library already sends all requests with his session
    guard.requireUnchanged(user.id);
    const answer = await read(user);
    guard.requireUnchanged(user.id);
    setPendingPasswordReset();
    // set the session again: another login that fails at the same time may have removed it
    resumeSession({token: user.getSessionToken(), userId: user.id!});
    return answer;
  } catch (error) {
    await logOut();
    const {userId, ...session} = guard.session();
    // after a registration by e-mail only the library has the token
    const token = session.token ?? (before?.id === userId ? before?.getSessionToken() : undefined);
    if (token && userId) resumeSession({token, userId});
    throw error;
  }
}

export const loginWithPwd = ({phone, password}: {phone: string; password: string}, guard: AccountChangeGuard) =>
  logInGuarded(guard, User => User.logInWithMobilePhone(phone, password), readUser);

const NO_SUCH_USER = 211;

/**
 * Tries the user name, then the e-mail address: users whose user name was their e-mail address lose that name when they
 * bind a mobile number.
 */
const byNameOrEmail = (User: Library['User'], name: string, password: string) =>
  User.logIn(name, password).catch(error => {
    if (error?.code !== NO_SUCH_USER || !name.includes('@')) throw error;
    return User.loginWithEmail(name, password);
  });

export const loginThroughUserName = (
  {username, password}: {username: string; password: string},
  guard: AccountChangeGuard,
) =>
  logInGuarded(
    guard,
    User => byNameOrEmail(User, username, password),
    user => {
      if (user.get('email') && !user.get('emailVerified')) throw {code: 10003, message: 'email dose not verified'};
      return readUser(user);
    },
  );

export const loginWithSmsCode = ({phone, randCode}: {phone: string; randCode: string}, guard: AccountChangeGuard) =>
  logInGuarded(guard, User => User.logInWithMobilePhoneSmsCode(phone, randCode), readUser);

export const logInWithToken = ({token}: {token: string}, guard: AccountChangeGuard) =>
  logInGuarded(guard, User => User.become(token), readUser);

/** Returns the user of a session, but signs nobody in: the actions use `logInWithToken`. */
export async function loginWithSessionToken(params: {token: string}): Promise<UserRecords> {
  const {userInfo, userDetail} = await runCloudFunc('wexaLoginWithSessionToken', params);
  return parseSession(userInfo, userDetail);
}

const parseSession = (userInfo: {token: string}, userDetail?: object): UserRecords => ({
  userInfo: serviceProvider.parseUserInfoImmutable(userInfo).set('token', userInfo.token),
  userDetail: userDetail ? serviceProvider.parseUserDetailImmutable(userDetail) : serviceProvider.UserDetail(),
});

export const checkUserBindedWithThird = ({authType, openId, unionId}: ExternalAccount) =>
  runCloudFunc('wexaCheckUserBindedWithThird', {authType, openId, unionId});

export async function loginThroughThird(
  params: ExternalAccount & {accessToken: string; expiresAt: number | string},
  guard: AccountChangeGuard,
): Promise<UserRecords> {
  const {authType, openId, unionId, accessToken, expiresAt} = params;
  const answer = await runCloudFunc('wexaLoginThroughThird', {authType, openId, unionId, accessToken, expiresAt});
  return logInGuarded(
    guard,
    User => User.become(answer.userInfo.token),
    () => parseSession(answer.userInfo, answer.userDetail),
  );
}

/** Counts one user as active today. Returns no number. */
export const countPlatformActiveUsers = (params: {userId: string; platform?: string}) =>
  runCloudFunc('wexaInsertActiveUser', params);
