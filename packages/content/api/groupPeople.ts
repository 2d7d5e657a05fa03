import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {UserWithDetail} from '@/packages/common/contract/shapes';
import {array, count, dictionary, id, object, optional, parse, rowsOf, textOrEmpty} from '@/packages/common/schemas';
import {parseUserFields} from '@/packages/user/api/userRecords';
import {Group} from '../model/records/group/Group';
import {GroupMember} from '../model/records/group/GroupMember';
import {parseMembers} from './groupMaking';

const idsOf = (found: unknown[]): string[] => found.flatMap(one => id.read(one) ?? []);

/** Users as the actions of the user slice expect them. */
const withDetails = (users: UserWithDetail[]) => users.map(user => ({user, detail: user.detail}));

export const fetchGroupMembers = createCacheableCall('wexaGetGroupMembers');

export function parseIncomingGroupMembers(answer: AnswerOf<'wexaGetGroupMembers'>) {
  const rows = rowsOf(answer.membList).filter(({membInfo, userInfo}) => membInfo && userInfo);
  return {
    userList: withDetails(rows.map(({userInfo}) => userInfo)),
    members: rows.map(({membInfo}) => GroupMember.fromCloudFuncResult(membInfo)),
    membList: rows.map(({membInfo, userInfo: user}) => {
      const {userInfo, userDetail: detailInfo} = parseUserFields(user, user.detail);
      return {membInfo: GroupMember.parseGroupMemberPureObject(membInfo), userInfo, detailInfo};
    }),
    maleCnt: parse(count, answer.maleCnt),
    femaleCnt: parse(count, answer.femaleCnt),
    totalCnt: parse(count, answer.totalCnt),
  };
}

export const searchGroupUsers = createCloudCall('wexaSearchGroupUsers', answer => {
  const newMembers = parseMembers(rowsOf(answer.data));
  return {data: newMembers, newMembers};
});

const counts = dictionary(count);

export const fetchGroupSpecialMembers = createCacheableCall('wexaFetchGroupSpecialMember', answer => {
  const users = rowsOf(answer.datas);
  return {
    users,
    userIds: idsOf(users),
    groupMembers: parseMembers(users.flatMap(({groupMember}) => groupMember ?? [])),
    contributeCnts: parse(counts, answer.contributeCnts),
    totalCnt: parse(count, answer.totalCnt),
  };
});

export const fetchSchoolfellow = createCacheableCall('wexaFetchSchoolfellow', answer => {
  const rows = rowsOf(answer.datas);
  return {
    users: rows.map(({user}): UserWithDetail | undefined => user),
    userIds: idsOf(rows.map(({userId}) => userId)),
    rankValue: parse(counts, answer.rankValue),
    totalCnt: parse(count, answer.totalCnt),
  };
});

const published = optional(array(object<{id: string; count: number}>({id: textOrEmpty, count})));

export const fetchGroupPublishUserList = createCloudCall('wexaFetchGroupPublishUserList', answer => ({
  userIdAndCounts: parse(published, answer.userIdAndCounts) ?? [],
  users: rowsOf(answer.users),
  totalCnt: parse(count, answer.totalCnt),
}));

export const addGroupMembers = createCloudCall('wexaAddGroupMembers_2', ({members, group}) => ({
  newMembers: parseMembers(members),
  groupInfo: group && Group.parseGroupPureObject(group),
}));

export const deleteGroupMembers = createCloudCall(
  'wexaRemoveGroupMembers_2',
  (_, {groupId, currentUser, removedMembs}) => ({
    groupId,
    currentUser,
    removedMembs,
  }),
);

export const addGroupAdmin = createCloudCall('wexaAddGroupAdmin', ({group, members}) => ({
  memberCnt: parse(count, group?.memberCnt),
  newMembers: parseMembers(members),
}));

export const addGroupAdmins = createCloudCall('wexaAddGroupAdmins');
export const deleteGroupAdmins = createCloudCall('wexaDeleteGroupAdmins');
export const addGroupEditor = createCloudCall('wexaAddGroupEditor');
export const deleteGroupEditor = createCloudCall('wexaDeleteGroupEditor');
