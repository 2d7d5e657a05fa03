import {calling, reading} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {UserWithDetail} from '@/packages/common/contract/shapes';
import {array, byKey, count, id, maybe, object, rowsOf, take, words} from '@/packages/common/kinds';
import {parsePlainPair} from '@/packages/user/api/pairs';
import {Group} from '../model/records/group/Group';
import {GroupMember} from '../model/records/group/GroupMember';
import {parseMembers} from './groupMaking';

const idsOf = (found: unknown[]): string[] => found.flatMap(one => id.read(one) ?? []);

/** People as the store takes them. */
const withDetails = (users: UserWithDetail[]) => users.map(user => ({user, detail: user.detail}));

export const fetchGroupMembers = reading('wexaGetGroupMembers');

export function parseIncomingGroupMembers(answer: AnswerOf<'wexaGetGroupMembers'>) {
  const rows = rowsOf(answer.membList).filter(({membInfo, userInfo}) => membInfo && userInfo);
  return {
    userList: withDetails(rows.map(({userInfo}) => userInfo)),
    members: rows.map(({membInfo}) => GroupMember.fromCloudFuncResult(membInfo)),
    membList: rows.map(({membInfo, userInfo: user}) => {
      const {userInfo, userDetail: detailInfo} = parsePlainPair(user, user.detail);
      return {membInfo: GroupMember.parseGroupMemberPureObject(membInfo), userInfo, detailInfo};
    }),
    maleCnt: take(count, answer.maleCnt),
    femaleCnt: take(count, answer.femaleCnt),
    totalCnt: take(count, answer.totalCnt),
  };
}

export const searchGroupUsers = calling('wexaSearchGroupUsers', answer => {
  const newMembers = parseMembers(rowsOf(answer.data));
  return {data: newMembers, newMembers};
});

const counts = byKey(count);

export const fetchGroupSpecialMembers = reading('wexaFetchGroupSpecialMember', answer => {
  const users = rowsOf(answer.datas);
  return {
    users,
    userIds: idsOf(users),
    groupMembers: parseMembers(users.flatMap(({groupMember}) => groupMember ?? [])),
    contributeCnts: take(counts, answer.contributeCnts),
    totalCnt: take(count, answer.totalCnt),
  };
});

export const fetchSchoolfellow = reading('wexaFetchSchoolfellow', answer => {
  const rows = rowsOf(answer.datas);
  return {
    users: rows.map(({user}): UserWithDetail | undefined => user),
    userIds: idsOf(rows.map(({userId}) => userId)),
    rankValue: take(counts, answer.rankValue),
    totalCnt: take(count, answer.totalCnt),
  };
});

const published = maybe(array(object<{id: string; count: number}>({id: words, count})));

export const fetchGroupPublishUserList = calling('wexaFetchGroupPublishUserList', answer => ({
  userIdAndCounts: take(published, answer.userIdAndCounts) ?? [],
  users: rowsOf(answer.users),
  totalCnt: take(count, answer.totalCnt),
}));

export const addGroupMembers = calling('wexaAddGroupMembers_2', ({members, group}) => ({
  newMembers: parseMembers(members),
  groupInfo: group && Group.parseGroupPureObject(group),
}));

export const deleteGroupMembers = calling('wexaRemoveGroupMembers_2', (_, {groupId, currentUser, removedMembs}) => ({
  groupId,
  currentUser,
  removedMembs,
}));

export const addGroupAdmin = calling('wexaAddGroupAdmin', ({group, members}) => ({
  memberCnt: take(count, group?.memberCnt),
  newMembers: parseMembers(members),
}));

export const addGroupAdmins = calling('wexaAddGroupAdmins');
export const deleteGroupAdmins = calling('wexaDeleteGroupAdmins');
export const addGroupEditor = calling('wexaAddGroupEditor');
export const deleteGroupEditor = calling('wexaDeleteGroupEditor');
