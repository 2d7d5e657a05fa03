import type {Database, Row} from '../database';
import {exactlyDaysAgo} from '../times';
import './rows';

/** Inviter and new user each get this reward. */
export const INVITE_REWARD = {point: 100, miles: 1};

const NEWCOMER_DAYS = 10;

/** Whether the account is new enough to enter an invite code. */
export const isNewcomer = ({createdAt}: Row<'_User'>) => createdAt >= exactlyDaysAgo(NEWCOMER_DAYS);

type Listener = (invite: Row<'Invite'>, createdAt: string) => void;
const listeners = new WeakMap<Database, Listener>();

/** Sets the function that is called after each reward, to notify the inviter. */
export const setRewardListener = (db: Database, listener: Listener) => void listeners.set(db, listener);

/** The user's verified contacts. A reward requires one, because made-up accounts have none. */
const verifiedContactsOf = (user: Row<'_User'>): (string | undefined)[] => [
  user.mobilePhoneVerified ? user.mobilePhoneNumber : undefined,
  user.emailVerified ? user.email?.toLowerCase() : undefined,
  ...Object.entries(user.authData ?? {}).map(([type, {unionId, openId}]) => `${type}:${unionId || openId}`),
];

/**
 * Rewards the inviter and the new user once, when the new user has a school and a verified contact. That contact brings
 * no second reward, even if it moves to another account. Returns whether there was a reward.
 */
export function rewardInvite(db: Database, invited: string, createdAt = new Date().toISOString()): boolean {
  const invite = db.first('Invite', {invited, status: 'registed'});
  const user = db.get('_User', invited);
  if (!invite || !user || !db.get('UserDetail', user.detail)?.school) return false;
  const proof = verifiedContactsOf(user).find(one => one && !db.first('Invite', {proof: one}));
  if (!proof) return false;
  const settled = db.update('Invite', invite.objectId, {status: 'info_completed', proof});
  reward(db, invite.inviter, invited, '邀请好友奖励', createdAt);
  reward(db, invited, invited, '新用户奖励', createdAt);
  listeners.get(db)?.(settled, createdAt);
  return true;
}

function reward(db: Database, user: string, invited: string, desc: string, createdAt: string) {
  const {point, miles} = INVITE_REWARD;
  db.create('Integral', {type: 'income', action: 'invite', desc, point, user, object: invited, createdAt});
  db.create('MilesRecord', {user, desc, miles, createdAt});
}
