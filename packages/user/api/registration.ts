import {library} from '@/packages/common/cloud/library';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {UserInfo} from '../records/UserInfo';
import {serviceProvider} from '../serviceProvider';
import {type AccountChangeGuard, logInGuarded} from './session';

export interface RegisteredUser {
  userInfo: UserInfo;
  token: string;
}

async function signUp(fields: Record<string, unknown>, guard: AccountChangeGuard): Promise<RegisteredUser> {
  const AV = await library();
  const user = new AV.User();
  user.set({type: 'normal', ...fields, detail: new AV.Object('UserDetail')});
  return logInGuarded(
    guard,
    () => user.signUp(),
    () => {
      saveInBackground('UserDetail', user.get('detail')?.id, {userId: user.id});
      return registered(user, user.getSessionToken());
    },
  );
}

const registered = (user: object, token: string): RegisteredUser => ({
  userInfo: serviceProvider.parseUserInfoImmutable(user).set('token', token),
  token,
});

/** Saves fields after a sign-up without waiting. A failure is ignored, because the account exists already. */
function saveInBackground(className: string, id: string | undefined, fields: object) {
  if (!id) return;
  library()
    .then(AV => AV.Object.createWithoutData(className, id).save(fields))
    .catch(() => {});
}

export async function register(
  params: {phone: string; password: string; registerFrom: string},
  guard: AccountChangeGuard,
): Promise<RegisteredUser> {
  const {phone, password, registerFrom} = params;
  const made = await signUp({username: phone, mobilePhoneNumber: phone, password, registerFrom}, guard);
  saveInBackground('_User', made.userInfo.id, {mobilePhoneVerified: true});
  return made;
}

export function registerViaEmail(
  params: {email: string; password: string; nickname?: string; registerFrom: string},
  guard: AccountChangeGuard,
): Promise<RegisteredUser> {
  const {email, password, nickname, registerFrom} = params;
  return signUp({username: email, email, password, registerFrom, ...(nickname && {nickname})}, guard);
}

export async function registerWithVerifyMobile(
  params: {phone: string; password: string; randCode: string; nickname: string; registerFrom: string},
  guard: AccountChangeGuard,
): Promise<RegisteredUser> {
  const {phone, password, randCode, nickname, registerFrom} = params;
  const answer = await runCloudFunc('wexaRegisterWithVerifyMobile', {
    userAttrs: {type: 'normal', gender: 1, username: phone, password, nickname, registerFrom},
    phone,
    randCode,
  });
  return signInWithToken(answer, guard);
}

export async function registerThroughThird(
  params: ParamsOf<'wexaRegisterThroughThird'>,
  guard: AccountChangeGuard,
): Promise<RegisteredUser> {
  const {userInfo} = await runCloudFunc('wexaRegisterThroughThird', {...params});
  return signInWithToken(userInfo, guard);
}

const signInWithToken = (user: {token: string}, guard: AccountChangeGuard) =>
  logInGuarded(
    guard,
    User => User.become(user.token),
    () => registered(user, user.token),
  );

export const checkNickname = ({nickname}: {nickname: string}) => runCloudFunc('wexaCheckNickname', {nickname});
