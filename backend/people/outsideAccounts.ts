import type {AuthType, ExternalAccount} from '@/packages/common/contract/accounts';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {rewardInvite} from './invites';
import type {ThirdPartyAccount} from './rows';

interface AccountWithToken extends ExternalAccount {
  accessToken: string;
}

/** The user who has bound this account of an outside provider. */
export const ownerOfOutsideAccount = (
  db: Database,
  {authType, openId, unionId}: ExternalAccount,
): Row<'_User'> | undefined =>
  db.find('_User', ({authData}) => {
    const account = authData?.[authType];
    return account !== undefined && (unionId ? account.unionId === unionId : account.openId === openId);
  })[0];

/** Refuses a wrong access token. Stands in for the provider's own check. */
export function requireAccessToken({authType, openId, accessToken}: AccountWithToken) {
  if (accessToken !== `${authType}:${openId}`) fail(403, '授权已失效，请重新授权');
}

export function bindOutsideAccount(
  db: Database,
  user: Row<'_User'>,
  account: AccountWithToken & Pick<ThirdPartyAccount, 'expiresAt'>,
) {
  const {authType, openId, unionId, accessToken, expiresAt} = account;
  const owner = ownerOfOutsideAccount(db, account);
  if (owner && owner.objectId !== user.objectId) fail(403, '该账号已绑定其他用户');
  if (!owner && user.authData?.[authType]) fail(403, '该用户已绑定其他账号');
  const authData = {...user.authData, [authType]: {openId, unionId, accessToken, expiresAt}};
  const bound = db.update('_User', user.objectId, {authData});
  rewardInvite(db, user.objectId);
  return bound;
}

/** Refuses to remove the last way to sign in. */
export function unbindOutsideAccount(db: Database, user: Row<'_User'>, authType: AuthType) {
  const {[authType]: _gone, ...authData} = user.authData ?? {};
  const canLogIn = user.password || user.mobilePhoneNumber || Object.keys(authData).length > 0;
  if (!canLogIn) fail(403, '这是唯一的登录方式，不能解绑');
  db.update('_User', user.objectId, {authData});
}
