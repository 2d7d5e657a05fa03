import {Map} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import type {ApplyStatus, GroupState, ManagedGroups} from '../records/group/GroupState';
import {addPageToList, itemsOf, mergeListAndArray, mergeListAndArrayInTop, withoutValues} from '../utils/listHelpers';
import {changeGroup} from './change';
import {contributeAppliesKey, contributeAppliesKeys, recommendedAppliesKey, userProcessesKey} from './keys';
import {changeIds} from './statusLists';

const moveCount = (state: GroupState, groupId: string, count: string, by: 1 | -1) =>
  changeGroup(state, groupId, group => group.update('processCounts', counts => counts.update(count, 0, n => n + by)));

const removeApplies = (state: GroupState, keys: string[], statusId: string | undefined) =>
  keys.reduce((next, key) => changeIds(next, ['contributeApplies', key], ids => withoutValues(ids, [statusId])), state);

const changeManaged = (state: GroupState, userId: string, change: (managed: ManagedGroups) => ManagedGroups) =>
  state.update('userManageGroups', users => users.set(userId, change(users.get(userId) ?? {})));

/** Changes the number of open requests, both the total and the number for this group. */
function changeOpenCounts(state: GroupState, {groupId, userId}: {groupId?: string; userId?: string}, by: 1 | -1) {
  const moved = (count = 0) => Math.max(0, count + by);
  const next = state.update('feedApprovingCnt', moved);
  if (!groupId || !userId || !next.userManageGroups.has(userId)) return next;
  return changeManaged(next, userId, managed => ({
    ...managed,
    groupList: managed.groupList?.map(entry =>
      entry.id === groupId ? {...entry, verifingCount: moved(entry.verifingCount)} : entry,
    ),
  }));
}

export const applicationHandlers: Handlers<GroupState> = {
  ADD_USER_PROCESSES: (state, {userId, processType, datas, pagingMode}) =>
    changeIds(state, ['userProcesses', userProcessesKey(userId, processType)], ids =>
      addPageToList(
        ids,
        itemsOf(datas).map(({status}) => status?.id),
        pagingMode,
      ),
    ),

  ADD_GROUP_CONTRIBUTE_APPLIES: (state, {groupId, applyStatus, filterBy, statusInfos, pagingMode}) => {
    const infos = itemsOf(statusInfos);
    const listed = changeIds(state, ['contributeApplies', contributeAppliesKey(groupId, applyStatus, filterBy)], ids =>
      addPageToList(
        ids,
        infos.map(({statusId}) => statusId),
        pagingMode,
      ),
    );
    const recommended = infos.filter(({isRecommended}) => isRecommended).map(({feedId}) => feedId);
    return recommended.length
      ? changeIds(listed, ['contributeApplies', recommendedAppliesKey(groupId)], ids =>
          mergeListAndArray(ids, recommended),
        )
      : listed;
  },

  /** Removes the requests to a group when the user is no longer an admin there and may not see them any more. */
  FORGET_GROUP_REQUESTS(state, {groupId}) {
    const {abstUser} = state.groupById.get(groupId) ?? {};
    return changeGroup(state, groupId, group => group.remove('processCounts')).merge({
      contributeApplies: state.contributeApplies.filter((_, key) => !key.startsWith(`${groupId}_`)),
      userProcesses: state.userProcesses.filter((_, key) => !abstUser || !key.startsWith(abstUser)),
    });
  },

  UPDATE_GROUP_RECOMMEND_FEEDIDS: (state, {groupId, feedIds, operType}) => {
    const change = {add: mergeListAndArray, delete: withoutValues}[operType];
    return change
      ? changeIds(state, ['contributeApplies', recommendedAppliesKey(groupId)], ids => change(ids, feedIds))
      : state;
  },

  DELETE_GROUP_CONTRIBUTE_APPLY: (state, {groupId, statusId}) =>
    removeApplies(state, contributeAppliesKeys(groupId, 'approved'), statusId),

  APPROVE_APPLY: (state, {groupId, statusId, statusType}) => {
    if (!groupId) return state;
    if (statusType === 'applyJoinGroup') return moveCount(state, groupId, 'approving_joinGroup', -1);
    if (statusType !== 'applyContribute' && statusType !== 'applyGroupRecommendation') return state;
    const next = moveCount(state, groupId, 'approving_contribute', -1);
    return removeApplies(next, contributeAppliesKeys(groupId, 'approving'), statusId);
  },

  REVOKE_APPLY_REJECT_STATUS(state, {groupId, statusId, userId}) {
    const counted = changeOpenCounts(moveCount(state, groupId, 'approving_contribute', 1), {groupId, userId}, 1);
    return changeIds(
      removeApplies(counted, [contributeAppliesKey(groupId, 'rejected')], statusId),
      ['contributeApplies', contributeAppliesKey(groupId, 'approving')],
      ids => mergeListAndArrayInTop(ids, [statusId]),
    );
  },

  ADD_GROUP_PROCESS_COUNTS: (state, {groupId, joinGroupCount, contributeCount}) =>
    changeGroup(state, groupId, group =>
      group.update('processCounts', counts =>
        counts.withMutations(next => {
          if (joinGroupCount !== undefined) next.set('approving_joinGroup', joinGroupCount);
          if (contributeCount !== undefined) next.set('approving_contribute', contributeCount);
        }),
      ),
    ),

  ADD_GROUP_FEEDS_APPLY_STATUS: (state, {groupId, applyStatusList}) =>
    state.updateIn(['groupFeedsApplyStatuses', groupId], stored =>
      ((stored ?? Map()) as Map<string, ApplyStatus>).withMutations(statuses => {
        for (const {feedId, applyStatus} of itemsOf(applyStatusList)) {
          if (applyStatus) statuses.set(feedId, applyStatus);
          else statuses.remove(feedId);
        }
      }),
    ),

  FETCH_I_CAN_MANAGE_GROUP: (state, {userId, groupIdAndDatas, totalCnt, isShowButton}) =>
    changeManaged(state.set('feedApprovingCnt', totalCnt || 0), userId, managed => ({
      groupList: groupIdAndDatas ? itemsOf(groupIdAndDatas) : managed.groupList,
      isShowButton,
    })),

  USER_APPROVING_COUNT_SUB: (state, whose) => changeOpenCounts(state, whose, -1),

  GET_GROUP_APPROVING_COUNT: (state, {groupId, userId, count}) =>
    changeManaged(state, userId, managed => {
      const entry = {id: groupId, verifingCount: count};
      const groups = managed.groupList ?? [];
      const isListed = groups.some(({id}) => id === groupId);
      return {
        ...managed,
        groupList: isListed
          ? groups.map(group => (group.id === groupId ? {...group, ...entry} : group))
          : [...groups, {...entry, isOnlyCounted: true}],
      };
    }),
};
