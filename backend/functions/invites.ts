import {INVITE_RESULTS} from '@/packages/common/contract/invites';
import {requireSelf} from '../context';
import type {Database, Row} from '../database';
import {pageOf, sortNewestFirst} from '../paging';
import {INVITE_REWARD, isNewcomer, rewardInvite} from '../people/invites';
import type {Handlers} from './handlers';

function enterCode(db: Database, me: Row<'_User'>, code: string, isLimited: boolean): number {
  const invited = me.objectId;
  const before = db.first('Invite', {invited});
  if (isLimited && !isNewcomer(me)) return INVITE_RESULTS.tooLate;
  if (before) return before.status === 'info_completed' ? INVITE_RESULTS.rewardedBefore : INVITE_RESULTS.enteredBefore;
  const inviter = code && db.first('UserDetail', {inviteCode: code})?.userId;
  if (!inviter) return INVITE_RESULTS.noSuchCode;
  if (inviter === invited) return INVITE_RESULTS.ownCode;
  db.create('Invite', {inviter, invited, code, status: 'registed'});
  return rewardInvite(db, invited) ? INVITE_RESULTS.rewarded : INVITE_RESULTS.accepted;
}

export const inviteFunctions = {
  wexaViaUserInviteCode({userId, inviteCode, codeUseScene}, context) {
    const me = requireSelf(context, userId);
    return {inviteCodeStatus: enterCode(context.db, me, inviteCode, codeUseScene === 'limitTime')};
  },

  wexaFetchUserInviteInfos({userId}, context) {
    const inviter = requireSelf(context, userId).objectId;
    const rewarded = context.db.count('Invite', {inviter, status: 'info_completed'});
    return {
      count: context.db.count('Invite', {inviter}),
      miles: rewarded * INVITE_REWARD.miles,
      point: rewarded * INVITE_REWARD.point,
    };
  },

  wexaFetchUserInviteRecords({userId, ...paging}, context) {
    const {db} = context;
    const invites = sortNewestFirst(db.find('Invite', {inviter: requireSelf(context, userId).objectId}));
    return {
      totalCnt: invites.length,
      datas: pageOf(invites, paging).map(({invited, status}) => {
        const {nickname, gender, avatar} = db.getOrThrow('_User', invited);
        return {status, beInvitedUser: {nickname, gender, detail: {userId: invited, avatar}}};
      }),
    };
  },
} satisfies Handlers;
