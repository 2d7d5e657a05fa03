import {List, Map} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import {addPage} from '@/packages/common/paging';
import type {MemberUpdate} from '../actionTypes/group';
import {setFields} from '../feed/changes';
import {GroupRecordProps} from '../records/group/Group';
import {GroupMember, GroupMemberRecordProps} from '../records/group/GroupMember';
import {type GroupState, type PublishCounts, SpecialMembers} from '../records/group/GroupState';
import {addPageToList, itemsOf, mergeListAndArray, mergeListAndArrayInTop, withoutValues} from '../utils/listHelpers';
import {changeGroup, mergeRecord, objectOrEmpty} from './change';

type Ids = List<string>;
type Members = Map<string, GroupMember>;

const changeMembers = (state: GroupState, groupId: string, change: (members: Members) => void): GroupState =>
  state.updateIn(['groupMembById', groupId], stored => ((stored ?? Map()) as Members).withMutations(change));

const changeMember = (members: Members, userId: string, info: MemberUpdate) =>
  members.set(userId, mergeRecord(members.get(userId) ?? new GroupMember({userId}), info, GroupMemberRecordProps));

const replaceMember = (members: Members, member: MemberUpdate) =>
  member.userId ? changeMember(members.remove(member.userId), member.userId, member) : members;

const changeIds = (state: GroupState, field: IdField, groupId: string, change: (ids: Ids) => Ids): GroupState =>
  state.updateIn([field, groupId], ids => change((ids ?? List()) as Ids));

const allIds = ['groupMembIdsByGroupId', 'groupAdminIdsByGroupId', 'groupEditorIdsByGroupId'] as const;
type IdField = (typeof allIds)[number];

const changeSpecial = (state: GroupState, groupId: string, change: (special: SpecialMembers) => SpecialMembers) =>
  state.update('groupSpecialMembersById', groups =>
    groups.set(groupId, change(groups.get(groupId) ?? new SpecialMembers())),
  );

/** The number of members and followers. Until their list is loaded, the group's `memberCnt` is used. */
const specialCount = (state: GroupState, groupId: string): number =>
  state.groupSpecialMembersById.get(groupId)?.totalCnt ?? state.groupById.get(groupId)?.memberCnt ?? 0;

/** Removes users from the list of members and followers, and lowers its count. */
function removeSpecial(state: GroupState, groupId: string, userIds: string[]): GroupState {
  const special = state.groupSpecialMembersById.get(groupId);
  if (!special) return state;
  const stay = withoutValues(special.userIds, userIds);
  const totalCnt = special.totalCnt && special.totalCnt - (special.userIds.size - stay.size);
  return changeSpecial(state, groupId, () => special.merge({totalCnt, userIds: stay}));
}

/**
 * Adds members who have just joined. Without a `memberCnt` from the backend, the new count is an estimate: a column's
 * follower who becomes its editor is counted twice.
 */
function addNewMembers(state: GroupState, groupId: string, userIds: string[], memberCnt?: number): GroupState {
  if (!userIds.length) return state;
  const totalCnt = memberCnt ?? specialCount(state, groupId) + userIds.length;
  const next = changeSpecial(state, groupId, special =>
    special.merge({
      totalCnt,
      userIds: mergeListAndArrayInTop(special.userIds, [...userIds].reverse()),
      contributeCnts: special.contributeCnts.merge(userIds.map(userId => [userId, 0])),
    }),
  );
  if (!state.groupById.has(groupId)) return next;
  return changeGroup(next, groupId, group =>
    group.merge({memberCnt: totalCnt, adminCnt: group.adminCnt + userIds.length}),
  );
}

const countSpecial = (state: GroupState, groupId: string, by: 1 | -1, change: (ids: Ids) => Ids) => {
  const totalCnt = Math.max(0, specialCount(state, groupId) + by);
  const next = changeSpecial(state, groupId, special => special.merge({totalCnt, userIds: change(special.userIds)}));
  return changeGroup(next, groupId, group => group.set('memberCnt', Math.max(0, group.memberCnt + by)));
};

export const memberHandlers: Handlers<GroupState> = {
  ADD_GROUP_MEMBERS: (state, {groupInfos, pagingMode, adminOnly, editorOnly}) => {
    const listed = adminOnly
      ? 'groupAdminIdsByGroupId'
      : editorOnly
        ? 'groupEditorIdsByGroupId'
        : 'groupMembIdsByGroupId';
    return itemsOf(groupInfos).reduce((before, {groupId, members, isLocalAdd, memberCnt, maleCnt, femaleCnt}) => {
      if (!groupId) return before;
      const given = itemsOf(members).filter(({userId}) => userId);
      const userIds = given.map(({userId}) => userId!);
      let next = changeMembers(before, groupId, stored => {
        for (const member of given) changeMember(stored, member.userId!, member);
      });
      if (isLocalAdd) next = addNewMembers(next, groupId, userIds, memberCnt);
      next = changeIds(next, listed, groupId, ids => addPageToList(ids, userIds, pagingMode));
      return changeGroup(next, groupId, group =>
        setFields(group, {...(maleCnt && {maleCnt}), ...(femaleCnt && {femaleCnt})}),
      );
    }, state);
  },

  DELETE_GROUP_MEMBERS: (state, {groupId, removedMembs}) => {
    const userIds = itemsOf(removedMembs).map(({userId}) => userId);
    const left = removeSpecial(state, groupId, userIds);
    const next = changeMembers(left, groupId, members => members.deleteAll(userIds));
    // a user who leaves also loses his roles
    return allIds
      .reduce((before, field) => changeIds(before, field, groupId, ids => withoutValues(ids, userIds)), next)
      .updateIn(['groupUserPermsByGroupId', groupId], perms =>
        ((perms ?? Map()) as Map<string, object>).deleteAll(userIds),
      );
  },

  UPDATE_GROUP_MEMB_INFOS: (state, {groupId, userId, membInfo}) =>
    changeMembers(state, groupId, members => changeMember(members, userId, membInfo)),

  ADD_USER_PERM_OF_GROUP: (state, {groupId, userId, userPerm}) =>
    state.setIn(['groupUserPermsByGroupId', groupId, userId], userPerm),

  ADD_GROUP_ADMINS: (state, {groupId, userIds, members, pagingMode}) => {
    const next = changeIds(state, 'groupAdminIdsByGroupId', groupId, ids => addPageToList(ids, userIds, pagingMode));
    return changeMembers(next, groupId, stored => {
      if (members) for (const member of itemsOf(members)) replaceMember(stored, member);
      else for (const userId of itemsOf(userIds)) changeMember(stored, userId, {isAdmin: true});
    });
  },

  REMOVE_GROUP_ADMINS: (state, {groupId, userIds}) => {
    const next = changeIds(state, 'groupAdminIdsByGroupId', groupId, ids => withoutValues(ids, userIds));
    return changeMembers(next, groupId, members => {
      for (const userId of itemsOf(userIds)) changeMember(members, userId, {isAdmin: false});
    });
  },

  ADD_GROUP_SPECIAL_MEMBERS: (state, {groupId, userIds}) =>
    countSpecial(state, groupId, 1, ids => mergeListAndArray(ids, userIds)),

  REMOVE_GROUP_SPECIAL_MEMBERS: (state, {groupId, userIds}) =>
    countSpecial(state, groupId, -1, ids => withoutValues(ids, userIds)),

  ADD_GROUP_SPECIAL_USERS: (state, {groupId, userIds, totalCnt, contributeCnts, rankValue, pagingMode}) => {
    const next = changeSpecial(state, groupId, special =>
      special.merge({
        totalCnt,
        userIds: addPageToList(special.userIds, userIds, pagingMode),
        contributeCnts: special.contributeCnts.merge(objectOrEmpty(contributeCnts)),
        rankValues: special.rankValues.merge(objectOrEmpty(rankValue)),
      }),
    );
    return changeGroup(next, groupId, group => mergeRecord(group, {memberCnt: totalCnt}, GroupRecordProps));
  },

  ADD_GROUP_PUBLISH_COUNT_USERS: (state, {groupId, period, totalCnt, userIdAndCounts, pagingMode}) =>
    state.updateIn(['publishCountByGroupId', groupId, period], stored => {
      const counts =
        pagingMode === 'pageLoad' ? [] : itemsOf((stored as PublishCounts | undefined)?.get('userIdAndCounts'));
      return Map({totalCnt, userIdAndCounts: List(addPage(counts, itemsOf(userIdAndCounts)))});
    }),

  ADD_USER_PENNAME_OF_GROUP: (state, {groupId, penNameInfos}) =>
    state.updateIn(['groupUserPenNames', groupId], stored =>
      ((stored ?? Map()) as Map<string, string>).merge(
        itemsOf(penNameInfos)
          .filter(({penName, userId}) => penName && userId)
          .map(({penName, userId}) => [userId!, penName!]),
      ),
    ),

  FETCH_GROUP_SPECIAL_NUMER: (state, payload) =>
    payload?.id
      ? state.setIn(['groupSpecialNumber', payload.id], {pubCnt: payload.pubCnt, socialCnt: payload.socialCnt})
      : state,

  FETCH_GROUP_RECOMMEND_TEACHERS: (state, {groupId, teacherInfos, totalCnt, pagingMode}) => {
    const given = itemsOf(teacherInfos);
    const stored = pagingMode === 'pageLoad' ? [] : (state.recommendTeachers.get(groupId)?.teacherInfos ?? []);
    const userIds = new Set(given.map(({userId}) => userId));
    return state.setIn(['recommendTeachers', groupId], {
      totalCnt,
      teacherInfos: [...stored.filter(({userId}) => !userIds.has(userId)), ...given],
    });
  },
};
