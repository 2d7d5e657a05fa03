import type {Database, Row} from '../database';
import {exactlyDaysAgo} from '../times';
import './rows';

/** For the inviter and the newcomer. */
export const INVITE_REWARD = {point: 100, miles: 1};

const NEWCOMER_DAYS = 10;

/** Whether somebody can still say who invited him. */
export const isNewcomer = ({createdAt}: Row<'_User'>) => createdAt >= exactlyDaysAgo(NEWCOMER_DAYS);

type Listener = (invite: Row<'Invite'>, createdAt: string) => void;
const listeners = new WeakMap<Database, Listener>();

/** Hears of each reward, to tell the inviter. */
export const onReward = (db: Database, listener: Listener) => void listeners.set(db, listener);

/** What it took to show that somebody is behind an account: a made-up name costs nothing. */
const proofsOf = (user: Row<'_User'>): (string | undefined)[] => [
  user.mobilePhoneVerified ? user.mobilePhoneNumber : undefined,
  user.emailVerified ? user.email?.toLowerCase() : undefined,
  ...Object.entries(user.authData ?? {}).map(([type, {unionId, openId}]) => `${type}:${unionId || openId}`),
];

/**
 * Once an invited person has proved who he is, and it is known where he goes to school, both sides get their reward,
 * once. What he proved can be given up again, and serves no second account.
 */
export function settleInvite(db: Database, invited: string, createdAt = new Date().toISOString()): boolean {
  const invite = db.first('Invite', {invited, status: 'registed'});
  const user = db.get('_User', invited);
  if (!invite || !user || !db.get('UserDetail', user.detail)?.school) return false;
  const proof = proofsOf(user).find(one => one && !db.first('Invite', {proof: one}));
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
