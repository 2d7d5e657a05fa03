import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {isForbidden} from '@/packages/common/contract/refusals';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/applies';
import {statusById} from '../model/feed/selectors';
import {userProcessesKey} from '../model/group/keys';
import type {ApplyStatus} from '../model/records/group/GroupState';
import {getPagingMode} from '../model/utils/contentUtils';
import {askFor} from './askedLast';
import {addUsers, failWithCode, unlessRefused} from './support';

const submission = {tells: 'callbacks', log: '提交申请失败：', onError: failWithCode} as const;

const feedApplyStatus = ({groupId, feedId}: {groupId?: string; feedId?: string}, applyStatus: ApplyStatus) =>
  groupId && feedId
    ? [action('ADD_GROUP_FEEDS_APPLY_STATUS', {groupId, applyStatusList: [{feedId, applyStatus}]})]
    : [];

export const submitApply = asyncAction(
  'submitApply',
  submission,
  async ({dispatch, params}: Work<ParamsOf<'wexaSubmitApply'>>) => {
    const answer = await api.submitApply(params);
    dispatch(changed(...unlessRefused(answer, ...feedApplyStatus(params, 'approving'))));
    return answer;
  },
);

export const approveApply = asyncAction(
  'approveApply',
  {tells: 'callbacks', log: '审批申请失败：', once: true},
  async ({dispatch, getState, params}: Work<ParamsOf<'wexaApproveApply'>>) => {
    const {statusId, operType, applyType} = params;
    const answer = await api.approveApply(params);
    const {group: groupId, type: statusType} = statusById(getState(), statusId);
    dispatch(
      changed(
        ...unlessRefused(
          answer,
          action('APPROVE_APPLY', {statusId, operType, groupId, statusType}),
          // whoever asks to join a class isn't among the articles that wait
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

/** Puts a refused request back among the open ones. */
export const revokeReject = asyncAction(
  'revokeReject',
  {tells: 'callbacks', log: '撤销失败：', once: true},
  async ({dispatch, state, params}: Work<ParamsOf<'wexaRevokeReject'>>) => {
    const {groupId, statusId} = params;
    const answer = await api.revokeReject(params);
    const revoked = action('REVOKE_APPLY_REJECT_STATUS', {groupId, statusId, userId: activeUserId(state)});
    dispatch(changed(...unlessRefused(answer, revoked)));
    return answer;
  },
);

/** How the caller's request to join a group stands. */
export const fetchApplyStatus = asyncAction(
  'fetchApplyStatus',
  {tells: 'callbacks'},
  ({read, params}: Work<ParamsOf<'wexaFetchApplyStatus'>>) => read(api.fetchApplyStatus, params),
);

/** Whoever doesn't run the group any more sees nothing of what it is asked. */
function forgetForbidden(error: any, {dispatch, params: {groupId}}: Work<{groupId: string}>): false {
  if (isForbidden(error)) dispatch(action('FORGET_GROUP_REQUESTS', {groupId}));
  return false;
}

/** Each page brings the counts of open requests up to date too. */
export const fetchUserProcessList = asyncAction(
  'fetchUserProcessList',
  {tells: 'callbacks', log: '获取用户流程列表失败：', onError: forgetForbidden},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchUserProcessList'>>) => {
    const {userId, groupId, processType, pagingMode, applyStatus, category = applyStatus} = params;
    const isWanted = askFor(userProcessesKey(userId, processType), [category]);
    const {statusList: datas, userList, totalCnt} = await read(api.fetchUserProcessList, params);
    const {length} = datas;
    dispatch(
      batchActions([
        ...addUsers(userList),
        ...(length ? [action('ADD_STATUSLIST_DATAS', {datas})] : []),
        // an empty first page empties the list: others may have decided everything
        ...(isWanted() ? [action('ADD_USER_PROCESSES', {datas, userId, processType, pagingMode})] : []),
      ]),
    );
    dispatch(fetchGroupProcessCounts({groupId}));
    return {length, totalCnt};
  },
);

/** What waits in a group's audit queue, or was decided there. */
export const fetchContributeApplies = asyncAction(
  'fetchContributeApplies',
  {tells: 'callbacks', log: '获取用户流程列表失败：', onError: forgetForbidden},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchContributeApplies'>>) => {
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
        // an empty first page empties the queue: others may have decided everything
        action('ADD_GROUP_CONTRIBUTE_APPLIES', {statusInfos, groupId, applyStatus, filterBy, pagingMode}),
        ...(sourceGroupList.length ? [action('ADD_GROUP_INFOS', {groupInfos: sourceGroupList})] : []),
      ]),
    );
    return {totalCnt, length: datas.length};
  },
);

export const fetchGroupProcessCounts = asyncAction(
  'fetchGroupProcessCounts',
  {tells: 'callbacks', log: '获取站点流程数据失败：'},
  async ({dispatch, read, state, params}: Work<{groupId: string}>) => {
    const {groupId} = params;
    const counts = await read(api.fetchGroupProcessCounts, {...params, userId: activeUserId(state)});
    dispatch(action('ADD_GROUP_PROCESS_COUNTS', {...counts, groupId}));
  },
);

/** Reports a feed. */
export const submitRatoutApply = asyncAction(
  'submitRatoutApply',
  submission,
  async ({dispatch, params}: Work<ParamsOf<'wexaSubmitRatoutApply'>>) => {
    const answer = await api.submitRatoutApply(params);
    dispatch(changed());
    return answer;
  },
);

export const approveRatoutApply = asyncAction(
  'approveRatoutApply',
  {tells: 'callbacks', log: '处理举报失败：'},
  async ({dispatch, params}: Work<ParamsOf<'wexaApproveRatoutApply'>>) => {
    const {statusId} = params;
    const {approverName} = await api.approveRatoutApply(params);
    dispatch(changed(action('APPROVE_RATOUT_APPLY', {statusId, approverName})));
  },
);
