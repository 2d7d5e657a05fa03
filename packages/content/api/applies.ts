import {calling} from '@/packages/common/cloud/calls';
import type {Decision} from '@/packages/common/contract/applies';
import {anything, count, flag, need, number, object, oneOf, rowsOf, take, words} from '@/packages/common/kinds';
import {Group} from '../model/records/group/Group';
import {statusRow} from './parts';
import {accepted} from './refusals';

const decision = object<Decision>({code: count, msg: words});
// one that went well may have nothing to say
const decisionOf = (answer: Partial<Decision>) => take(decision, need(anything, answer));

export const submitApply = calling('wexaSubmitApply', decisionOf);
export const approveApply = calling('wexaApproveApply', decisionOf);
export const revokeReject = calling('wexaRevokeReject', decisionOf);

const applyStatuses = oneOf('approving', 'approved', 'rejected');
export const fetchApplyStatus = calling('wexaFetchApplyStatus', status => applyStatuses.read(status) ?? '');

export const submitRatoutApply = calling('wexaSubmitRatoutApply');
export const approveRatoutApply = calling('wexaApproveRatoutApply', answer => ({
  approverName: take(words, accepted(answer).approverName),
}));

/** Requests of people; one that is about a feed brings it. */
export const fetchUserProcessList = calling('wexaFetchUserProcessList', ({statuses, userList, totalCnt}) => ({
  statusList: rowsOf(statuses).map(({status, metadata, content}) =>
    statusRow({status, metadata, feed: metadata?.contentType === 'feed' ? content?.[0] : undefined}),
  ),
  userList: userList ?? [],
  totalCnt: take(count, totalCnt),
}));

export const fetchContributeApplies = calling('wexaFetchContributeApplies', answer => ({
  statusList: rowsOf(answer.statuses)
    .filter(({status}) => status)
    .map(row => ({...statusRow(row), isRecommended: take(flag, row.isRecommended)})),
  userList: answer.userList ?? [],
  totalCnt: take(count, answer.totalCnt),
  sourceGroupList: rowsOf(answer.sourceGroupList ?? []).map(Group.fromCloudFuncResult),
}));

export const fetchGroupProcessCounts = calling('wexaGetGroupProcessCounts', ({joinGroupCount, contributeCount}) => ({
  joinGroupCount: take(number, joinGroupCount),
  contributeCount: take(number, contributeCount),
}));
