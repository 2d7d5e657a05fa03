import {FROZEN_ACCOUNT_ERROR} from '@/packages/common/contract/refusals';
import type {SessionUser} from '@/packages/common/contract/shapes';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {newId} from '../ids';
import {createUser} from '../people/accounts';
import {checkNickname, nicknameIfUsable, requireValidNickname} from '../people/nicknames';
import {
  bindOutsideAccount,
  ownerOfOutsideAccount,
  requireAccessToken,
  unbindOutsideAccount,
} from '../people/outsideAccounts';
import {defaultPasswordHash, hashPassword} from '../people/passwords';
import {rawUser} from '../people/responses';
import {openSession, ownerOfSession} from '../people/sessions';
import {consumeSmsCode} from '../people/smsCodes';
import {pick} from '../pick';
import {rawUserDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const sessionUser = (db: Database, me: Row<'_User'>, token = openSession(db, me.objectId)): SessionUser => ({
  ...rawUser({db, me}, me.objectId),
  token,
});

const requireNotFrozen = (user: Row<'_User'>) => (user.frozen ? fail(FROZEN_ACCOUNT_ERROR.code) : user);

const signedIn = (db: Database, me: Row<'_User'>, token?: string) => ({
  userInfo: sessionUser(db, requireNotFrozen(me), token),
  userDetail: rawUserDetail({db, me}, me.detail),
});

/** Uses up the SMS code only after checking that the number is free. */
function requireFreeNumber(context: Context, phone = '', randCode: string | undefined) {
  const {db} = context;
  if (db.first('_User', {username: phone}) ?? db.first('_User', {mobilePhoneNumber: phone})) fail(202);
  consumeSmsCode(context, randCode, phone || fail(603));
  return {username: phone, mobilePhoneNumber: phone, mobilePhoneVerified: true};
}

/** Converts the gender that an outside provider sends: 0 is female, 1 is male. */
const GENDERS = {0: 0, 1: 1, f: 0, m: 1} as const;

export const accountFunctions = {
  wexaCheckNickname: ({nickname}, {db, me}) => checkNickname(db, nickname, me),

  wexaRegisterWithVerifyMobile({userAttrs, phone, randCode}, context) {
    const {db} = context;
    const {password, ...fields} = pick(userAttrs, ['nickname', 'gender', 'registerFrom', 'password']);
    if (!password) fail(403);
    requireValidNickname(db, fields.nickname);
    const number = requireFreeNumber(context, phone, randCode);
    return sessionUser(db, createUser(db, {...fields, ...number, password: hashPassword(password)}));
  },

  wexaCheckUserBindedWithThird: (account, {db}) => ({isBinded: Boolean(ownerOfOutsideAccount(db, account))}),

  wexaLoginThroughThird(account, {db}) {
    requireAccessToken(account);
    return signedIn(db, ownerOfOutsideAccount(db, account) ?? fail(101, '该账号还没有注册'));
  },

  wexaRegisterThroughThird(params, context) {
    const {db} = context;
    requireAccessToken(params);
    if (ownerOfOutsideAccount(db, params)) fail(403, '该账号已绑定其他用户');
    const {authType, bindUserFlag, phone = '', randCode, isUserRegistered, gender} = params;
    if (bindUserFlag && isUserRegistered) {
      const owner = db.first('_User', {mobilePhoneNumber: phone}) ?? fail(213);
      consumeSmsCode(context, randCode, phone);
      return {userInfo: sessionUser(db, bindOutsideAccount(db, requireNotFrozen(owner), params))};
    }
    const login = bindUserFlag
      ? {...requireFreeNumber(context, phone, randCode), password: defaultPasswordHash()}
      : {username: `${authType}-${newId()}`};
    const profile = {...pick(params, ['avatar', 'registerFrom']), gender: getOwnValue(GENDERS, String(gender))};
    const nickname = nicknameIfUsable(db, params.nickname);
    return {
      userInfo: sessionUser(db, bindOutsideAccount(db, createUser(db, {...profile, nickname, ...login}), params)),
    };
  },

  wexaFetchUserBindedInfo(_, {requireMe}) {
    const {objectId: id, mobilePhoneNumber, email, authData} = requireMe();
    return {
      data: {id, mobilePhoneNumber, email, isBindWeixin: Boolean(authData?.weixin), isBindQQ: Boolean(authData?.qq)},
    };
  },

  wexaBindUserAuthInfo({expiredAt, ...account}, {db, requireMe}) {
    const me = requireMe();
    requireAccessToken(account);
    bindOutsideAccount(db, me, {...account, expiresAt: expiredAt});
    return {message: '绑定成功'};
  },

  wexaUnbindUserAuthInfo({authType}, {db, requireMe}) {
    unbindOutsideAccount(db, requireMe(), authType);
    return {message: '解绑成功'};
  },

  wexaLoginWithSessionToken: ({token}, {db}) => signedIn(db, ownerOfSession(db, token) ?? fail(211), token),
} satisfies Handlers;
