import {createCloudCall} from '@/packages/common/cloud/calls';
import type {ApplyResult} from '@/packages/common/contract/applies';
import {
  anything,
  count,
  flag,
  number,
  object,
  oneOf,
  parse,
  parseRequired,
  rowsOf,
  textOrEmpty,
} from '@/packages/common/schemas';
import {Group} from '../model/records/group/Group';
import {parseStatusRow} from './parts';
import {requireSuccess} from './refusals';

const decision = object<ApplyResult>({code: count, msg: textOrEmpty});
// a success may come without `code` and `msg`
const decisionOf = (answer: Partial<ApplyResult>) => parse(decision, parseRequired(anything, answer));

export const submitApply = createCloudCall('wexaSubmitApply', decisionOf);
export const approveApply = createCloudCall('wexaApproveApply', decisionOf);
export const revokeReject = createCloudCall('wexaRevokeReject', decisionOf);

const applyStatuses = oneOf('approving', 'approved', 'rejected');
export const fetchApplyStatus = createCloudCall('wexaFetchApplyStatus', status => applyStatuses.read(status) ?? '');

export const submitRatoutApply = createCloudCall('wexaSubmitRatoutApply');
export const approveRatoutApply = createCloudCall('wexaApproveRatoutApply', answer => ({
  approverName: parse(textOrEmpty, requireSuccess(answer).approverName),
}));

/** Requests to a group. A request about an article contains the article. */
export const fetchUserProcessList = createCloudCall('wexaFetchUserProcessList', ({statuses, userList, totalCnt}) => ({
  statusList: rowsOf(statuses).map(({status, metadata, content}) =>
    parseStatusRow({status, metadata, feed: metadata?.contentType === 'feed' ? content?.[0] : undefined}),
  ),
  userList: userList ?? [],
  totalCnt: parse(count, totalCnt),
}));

export const fetchContributeApplies = createCloudCall('wexaFetchContributeApplies', answer => ({
  statusList: rowsOf(answer.statuses)
    .filter(({status}) => status)
    .map(row => ({...parseStatusRow(row), isRecommended: parse(flag, row.isRecommended)})),
  userList: answer.userList ?? [],
  totalCnt: parse(count, answer.totalCnt),
  sourceGroupList: rowsOf(answer.sourceGroupList ?? []).map(Group.fromCloudFuncResult),
}));

export const fetchGroupProcessCounts = createCloudCall(
  'wexaGetGroupProcessCounts',
  ({joinGroupCount, contributeCount}) => ({
    joinGroupCount: parse(number, joinGroupCount),
    contributeCount: parse(number, contributeCount),
  }),
);
