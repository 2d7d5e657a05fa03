import {beforeNextUse, library, loadedLibrary} from '@/packages/common/cloud/library';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ThirdAccount} from '@/packages/common/contract/accounts';
import type {UserDetail} from '../records/UserDetail';
import {serviceProvider} from '../serviceProvider';
import type {UserPair} from './pairs';

type Library = Awaited<ReturnType<typeof library>>;
type LibraryUser = Awaited<ReturnType<Library['User']['become']>>;

/** The library takes on the session of a token. */
export async function become({token}: {token: string}): Promise<void> {
  const AV = await library();
  await AV.User.become(token);
}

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

/**
 * Logs in and reads who it was. A login that isn't completed leaves no session behind but the one that was there: who
 * only had to show that he knows his password stays signed in.
 */
async function enter(
  login: (User: Library['User']) => Promise<LibraryUser>,
  check?: (user: LibraryUser) => void,
): Promise<UserPair> {
  const {User} = await library();
  const before = User.current();
  const user = await login(User);
  try {
    check?.(user);
    return await readUser(user);
  } catch (error) {
    const token = before?.getSessionToken();
    await logOut();
    if (before?.id && token) resume({token, userId: before.id});
    throw error;
  }
}

export const loginWithPwd = ({phone, password}: {phone: string; password: string}) =>
  enter(User => User.logInWithMobilePhone(phone, password));

export const loginThroughUserName = ({username, password}: {username: string; password: string}) =>
  enter(
    User => User.logIn(username, password),
    user => {
      if (user.get('email') && !user.get('emailVerified')) throw {code: 10003, message: 'email dose not verified'};
    },
  );

export const loginWithSmsCode = ({phone, randCode}: {phone: string; randCode: string}) =>
  enter(User => User.logInWithMobilePhoneSmsCode(phone, randCode));

export const loginThroughToken = ({token}: {token: string}) => enter(User => User.become(token));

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
): Promise<UserPair> {
  const {authType, openId, unionId, accessToken, expiresAt} = params;
  const answer = await runCloudFunc('wexaLoginThroughThird', {authType, openId, unionId, accessToken, expiresAt});
  await become(answer.userInfo);
  return parseSession(answer.userInfo, answer.userDetail);
}

export const countPlatformActiveUsers = (params: {userId: string; platform?: string}) =>
  runCloudFunc('wexaInsertActiveUser', params);
