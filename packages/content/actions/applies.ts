import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {isForbidden} from '@/packages/common/contract/refusals';
import {sendOnce} from '@/packages/common/sendOnce';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/applies';
import {statusById} from '../model/feed/selectors';
import {userProcessesKey} from '../model/group/keys';
import type {ApplyStatus} from '../model/records/group/GroupState';
import {getPagingMode} from '../model/utils/contentUtils';
import {trackLatestRequest} from './latestRequest';
import {actionsIfSuccessful, addUsers, failWithCode} from './support';

const submission = {reportsBy: 'callbacks', log: '提交申请失败：', onError: failWithCode} as const;

const feedApplyStatus = ({groupId, feedId}: {groupId?: string; feedId?: string}, applyStatus: ApplyStatus) =>
  groupId && feedId
    ? [action('ADD_GROUP_FEEDS_APPLY_STATUS', {groupId, applyStatusList: [{feedId, applyStatus}]})]
    : [];

export const submitApply = asyncAction(
  'submitApply',
  submission,
  async (work: ActionContext<ParamsOf<'wexaSubmitApply'>>) => {
    const {dispatch, read, state, params} = work;
    const {applyType, groupId, feedId} = params;
    const answer = await sendOnce(
      work,
      {applicant: activeUserId(state), applyType, groupId, feedId},
      () => api.submitApply(params),
      async () => {
        const hasArrived = applyType === 'joinGroup' && (await read(api.fetchApplyStatus, {groupId})) === 'approving';
        return hasArrived ? {code: 0, msg: ''} : undefined;
      },
    );
    dispatch(withCacheClear(...actionsIfSuccessful(answer, ...feedApplyStatus(params, 'approving'))));
    return answer;
  },
);

/** Approves or rejects (`operType`) a request to join a group or to contribute to it. */
export const approveApply = asyncAction(
  'approveApply',
  {reportsBy: 'callbacks', log: '审批申请失败：', singleFlight: true},
  async ({dispatch, getState, params}: ActionContext<ParamsOf<'wexaApproveApply'>>) => {
    const {statusId, operType, applyType} = params;
    const answer = await api.approveApply(params);
    const {group: groupId, type: statusType} = statusById(getState(), statusId);
    dispatch(
      withCacheClear(
        ...actionsIfSuccessful(
          answer,
          action('APPROVE_APPLY', {statusId, operType, groupId, statusType}),
          // the count of open requests doesn't include requests to join a class
          ...(applyType === 'joinGroup'
            ? []
            : [action('USER_APPROVING_COUNT_SUB', {groupId, userId: activeUserId(getState())})]),
          ...feedApplyStatus(params, operType === 'REJECT' ? 'rejected' : 'approved'),
        ),
      ),
    );
    return answer;
  },
);

/** Makes a rejected request open again. */
export const revokeReject = asyncAction(
  'revokeReject',
  {reportsBy: 'callbacks', log: '撤销失败：', singleFlight: true},
  async ({dispatch, state, params}: ActionContext<ParamsOf<'wexaRevokeReject'>>) => {
    const {groupId, statusId} = params;
    const answer = await api.revokeReject(params);
    const revoked = action('REVOKE_APPLY_REJECT_STATUS', {groupId, statusId, userId: activeUserId(state)});
    dispatch(withCacheClear(...actionsIfSuccessful(answer, revoked)));
    return answer;
  },
);

/** Fetches the state of the user's own request to join a group. */
export const fetchApplyStatus = asyncAction(
  'fetchApplyStatus',
  {reportsBy: 'callbacks'},
  ({read, params}: ActionContext<ParamsOf<'wexaFetchApplyStatus'>>) => read(api.fetchApplyStatus, params),
);

/** Removes a group's requests from the store if the user no longer manages the group. */
function forgetForbidden(error: any, {dispatch, params: {groupId}}: ActionContext<{groupId: string}>): false {
  if (isForbidden(error)) dispatch(action('FORGET_GROUP_REQUESTS', {groupId}));
  return false;
}

/** Fetches a page of requests, and then the group's new numbers of open requests. */
export const fetchUserProcessList = asyncAction(
  'fetchUserProcessList',
  {reportsBy: 'callbacks', log: '获取用户流程列表失败：', onError: forgetForbidden},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchUserProcessList'>>) => {
    const {userId, groupId, processType, pagingMode, applyStatus, category = applyStatus} = params;
    const isWanted = trackLatestRequest(userProcessesKey(userId, processType), [category]);
    const {statusList: datas, userList, totalCnt} = await read(api.fetchUserProcessList, params);
    const {length} = datas;
    dispatch(
      batchActions([
        ...addUsers(userList),
        ...(length ? [action('ADD_STATUSLIST_DATAS', {datas})] : []),
        // an empty first page clears the list: other managers may have decided all requests
        ...(isWanted() ? [action('ADD_USER_PROCESSES', {datas, userId, processType, pagingMode})] : []),
      ]),
    );
    dispatch(fetchGroupProcessCounts({groupId}));
    return {length, totalCnt};
  },
);

/** Fetches a group's contribution requests in one state: open, approved or rejected. */
export const fetchContributeApplies = asyncAction(
  'fetchContributeApplies',
  {reportsBy: 'callbacks', log: '获取用户流程列表失败：', onError: forgetForbidden},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchContributeApplies'>>) => {
    const {groupId, applyStatus, filterBy} = params;
    const pagingMode = getPagingMode(params);
    const {statusList: datas, userList, sourceGroupList, totalCnt} = await read(api.fetchContributeApplies, params);
    const statusInfos = datas.map(({status, feed, isRecommended}) => ({
      statusId: status?.id,
      feedId: feed?.id,
      isRecommended,
    }));
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_STATUSLIST_DATAS', {datas}),
        // an empty first page clears the list: other managers may have decided all requests
        action('ADD_GROUP_CONTRIBUTE_APPLIES', {statusInfos, groupId, applyStatus, filterBy, pagingMode}),
        ...(sourceGroupList.length ? [action('ADD_GROUP_INFOS', {groupInfos: sourceGroupList})] : []),
      ]),
    );
    return {totalCnt, length: datas.length};
  },
);

/** Fetches a group's numbers of open requests to join and to contribute. */
export const fetchGroupProcessCounts = asyncAction(
  'fetchGroupProcessCounts',
  {reportsBy: 'callbacks', log: '获取站点流程数据失败：'},
  async ({dispatch, read, state, params}: ActionContext<{groupId: string}>) => {
    const {groupId} = params;
    const counts = await read(api.fetchGroupProcessCounts, {...params, userId: activeUserId(state)});
    dispatch(action('ADD_GROUP_PROCESS_COUNTS', {...counts, groupId}));
  },
);

/** Reports an article, for instance as plagiarism or an advertisement. */
export const submitRatoutApply = asyncAction(
  'submitRatoutApply',
  submission,
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaSubmitRatoutApply'>>) => {
    const answer = await api.submitRatoutApply(params);
    dispatch(withCacheClear());
    return answer;
  },
);

/** Approves or rejects (`status`) the report of an article. The default is to approve. */
export const approveRatoutApply = asyncAction(
  'approveRatoutApply',
  {reportsBy: 'callbacks', log: '处理举报失败：'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaApproveRatoutApply'>>) => {
    const {statusId} = params;
    const {approverName} = await api.approveRatoutApply(params);
    dispatch(withCacheClear(action('APPROVE_RATOUT_APPLY', {statusId, approverName})));
  },
);
