import type {Database} from '../database';
import './rows';

/** For the inviter and the newcomer. */
export const INVITE_REWARD = {point: 100, miles: 1};

/** Once it is known where an invited person goes to school, both sides get their reward, once. */
export function settleInvite(db: Database, invited: string, createdAt = new Date().toISOString()): boolean {
  const invite = db.first('Invite', {invited, status: 'registed'});
  const user = db.get('_User', invited);
  if (!invite || !db.get('UserDetail', user?.detail)?.school) return false;
  db.update('Invite', invite.objectId, {status: 'info_completed'});
  reward(db, invite.inviter, invited, '邀请好友奖励', createdAt);
  reward(db, invited, invited, '新用户奖励', createdAt);
  return true;
}

function reward(db: Database, user: string, invited: string, desc: string, createdAt: string) {
  const {point, miles} = INVITE_REWARD;
  db.create('Integral', {type: 'income', action: 'invite', desc, point, user, object: invited, createdAt});
  db.create('MilesRecord', {user, desc, miles, createdAt});
}
