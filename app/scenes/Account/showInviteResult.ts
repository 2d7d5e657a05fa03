import {showGuidance} from '@/app/components/overlays/DialogManager';
import type {InviteCodeParams} from '@/app/components/overlays/guidance/types';
import {showToast} from '@/app/components/overlays/Toast';
import {INVITE_RESULTS} from '@/packages/common/contract/invites';

const {tooLate, enteredBefore, noSuchCode, ownCode} = INVITE_RESULTS;
const {rewardedBefore, memberBefore, accepted, rewarded, joined} = INVITE_RESULTS;

const refusals: Record<number, string> = {
  0: '请求异常，请重试',
  [tooLate]: '邀请码仅在注册10天用户有效',
  [enteredBefore]: '已填写过邀请码 完善资料后获得奖励',
  [noSuchCode]: '邀请码错误',
  [ownCode]: '不能填写自己的邀请码哦',
};
const RESULTS: number[] = [rewardedBefore, memberBefore, accepted, rewarded, joined, 10014, 10016, 10017, 10023];

export function showInviteResult(answer: InviteCodeParams, activeUserId: string) {
  const {inviteCodeStatus: status = 0} = answer;
  if (refusals[status]) showToast({text: refusals[status]});
  else if (RESULTS.includes(status)) {
    const inviteCodeParams = {...answer, activeUserId};
    // the registration page closes by itself, and the card must stay open
    showGuidance({staysOnPageChange: true, guidanceType: 'invite_code', modelStyle: {height: 320}, inviteCodeParams});
  }
}
