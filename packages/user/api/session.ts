import {beforeNextUse, library, loadedLibrary} from '@/packages/common/cloud/library';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ThirdAccount} from '@/packages/common/contract/accounts';
import type {UserDetail} from '../records/UserDetail';
import {serviceProvider} from '../serviceProvider';
import type {UserPair} from './pairs';
import {noteReset} from './verification';

type Library = Awaited<ReturnType<typeof library>>;
type LibraryUser = Awaited<ReturnType<Library['User']['become']>>;

/**
 * The library uses a saved session before the backend has checked it: the first pages are asking already, and without a
 * network the check never ends. Who signs out while the library still loads isn't signed in by it.
 */
export const resume = ({token, userId}: {token: string; userId: string}) =>
  beforeNextUse(AV => {
    const user = AV.Object.createWithoutData('_User', userId);
    Object.assign(user, {_sessionToken: token, _isCurrentUser: true});
    Object.assign(AV.User, {_currentUser: user, _currentUserMatchesDisk: true});
  });

/** Asks the backend whether a session still holds. Whoever signed in or out before the answer isn't affected by it. */
export async function checkSession({token}: {token: string}): Promise<void> {
  const AV = await library();
  await (AV.User as any)._fetchUserBySessionToken(token);
}

/** The device forgets the session, whatever the backend says. */
export async function logOut(): Promise<void> {
  beforeNextUse();
  const AV = loadedLibrary();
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

async function readUser(user: LibraryUser): Promise<UserPair> {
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

/** What the store says of the device while somebody signs in. */
export interface Door {
  /** Fails when the device has changed hands since he asked to be let in. */
  admit(userId?: string): void;
  /** The session of whoever uses the device now. */
  session(): {userId?: string; token?: string};
}

/**
 * Signs in and reads who it was. A login that isn't completed, or comes too late, leaves no session behind but that of
 * whoever uses the device: who only had to show that he knows his password stays signed in.
 */
export async function logInThrough<R>(
  door: Door,
  login: (User: Library['User']) => Promise<LibraryUser>,
  read: (user: LibraryUser) => R | Promise<R>,
): Promise<R> {
  const {User} = await library();
  const before = User.current();
  const user = await login(User);
  try {
    // at once: until then the library asks everything in his name
    door.admit(user.id);
    const answer = await read(user);
    door.admit(user.id);
    noteReset();
    // another login that failed meanwhile took it away, or is about to
    resume({token: user.getSessionToken(), userId: user.id!});
    return answer;
  } catch (error) {
    await logOut();
    const {userId, ...session} = door.session();
    // of who has registered by e-mail only the library knows the token
    const token = session.token ?? (before?.id === userId ? before?.getSessionToken() : undefined);
    if (token && userId) resume({token, userId});
    throw error;
  }
}

export const loginWithPwd = ({phone, password}: {phone: string; password: string}, door: Door) =>
  logInThrough(door, User => User.logInWithMobilePhone(phone, password), readUser);

const NO_SUCH_USER = 211;

/** Who has bound a number goes by that, and is found by his address alone. */
const byNameOrEmail = (User: Library['User'], name: string, password: string) =>
  User.logIn(name, password).catch(error => {
    if (error?.code !== NO_SUCH_USER || !name.includes('@')) throw error;
    return User.loginWithEmail(name, password);
  });

export const loginThroughUserName = ({username, password}: {username: string; password: string}, door: Door) =>
  logInThrough(
    door,
    User => byNameOrEmail(User, username, password),
    user => {
      if (user.get('email') && !user.get('emailVerified')) throw {code: 10003, message: 'email dose not verified'};
      return readUser(user);
    },
  );

export const loginWithSmsCode = ({phone, randCode}: {phone: string; randCode: string}, door: Door) =>
  logInThrough(door, User => User.logInWithMobilePhoneSmsCode(phone, randCode), readUser);

export const loginThroughToken = ({token}: {token: string}, door: Door) =>
  logInThrough(door, User => User.become(token), readUser);

export async function loginWithSessionToken(params: {token: string}): Promise<UserPair> {
  const {userInfo, userDetail} = await runCloudFunc('wexaLoginWithSessionToken', params);
  return parseSession(userInfo, userDetail);
}

const parseSession = (userInfo: {token: string}, userDetail?: object): UserPair => ({
  userInfo: serviceProvider.parseUserInfoImmutable(userInfo).set('token', userInfo.token),
  userDetail: userDetail ? serviceProvider.parseUserDetailImmutable(userDetail) : serviceProvider.UserDetail(),
});

export const checkUserBindedWithThird = ({authType, openId, unionId}: ThirdAccount) =>
  runCloudFunc('wexaCheckUserBindedWithThird', {authType, openId, unionId});

export async function loginThroughThird(
  params: ThirdAccount & {accessToken: string; expiresAt: number | string},
  door: Door,
): Promise<UserPair> {
  const {authType, openId, unionId, accessToken, expiresAt} = params;
  const answer = await runCloudFunc('wexaLoginThroughThird', {authType, openId, unionId, accessToken, expiresAt});
  return logInThrough(
    door,
    User => User.become(answer.userInfo.token),
    () => parseSession(answer.userInfo, answer.userDetail),
  );
}

export const countPlatformActiveUsers = (params: {userId: string; platform?: string}) =>
  runCloudFunc('wexaInsertActiveUser', params);
