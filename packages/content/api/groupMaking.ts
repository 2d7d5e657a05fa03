import {calling, reading} from '@/packages/common/cloud/calls';
import {library} from '@/packages/common/cloud/library';
import type {AnswerOf} from '@/packages/common/contract';
import type {RawGroup, RawGroupMember} from '@/packages/common/contract/groupShapes';
import type {Incoming} from '@/packages/common/fields';
import {flag, id, need, number, take} from '@/packages/common/kinds';
import {Group} from '../model/records/group/Group';
import {GroupMember} from '../model/records/group/GroupMember';
import {itemsOf} from '../model/utils/listHelpers';

function madeGroup(answer: RawGroup) {
  const group = Group.fromCloudFuncResult(answer);
  return {groupIds: [group.id!], groupInfos: [group]};
}

export const createGroup = calling('wexaCreateGroup_2', madeGroup);
/** For one that was made already, though its maker never heard of it. */
export const completeGroup = calling('wexaUpdateGroupInfos', madeGroup);

export const updateGroup = calling('wexaUpdateGroupInfos', answer => ({
  groupInfo: Group.parseGroupPureObject(answer),
}));

export const deleteGroup = calling('wexaDeleteGroup_2');
export const topGroup = calling('wexaTopGroup');
export const unTopGroup = calling('wexaUnTopGroup');
export const verifyInviteCode = calling('wexaVerifyInviteCode');
export const viaUserInviteCode = calling('wexaViaUserInviteCode');
export const fetchGroupDetail = reading('wexaGetGroupInfo_2');
export const fetchUserAndGroupMixedInfo = reading('wexaFetchUserAndGroupMixedInfo');
export const fetchGroupSpecialNumber = reading('wexaFetchGroupSpecialNumber');

export const joinGroupViaInviteCode = calling('wexaJoinGroupViaInviteCode', ({group, members, ...answer}) => {
  const inviteCodeStatus = number.read(answer.inviteCodeStatus);
  if (!group) return {inviteCodeStatus};
  const groupInfo = Group.parseGroupPureObject(group);
  return {inviteCodeStatus, groupInfo, groupId: groupInfo.id, newMembers: parseMembers(members)};
});

export const parseMembers = (members: readonly RawGroupMember[] | undefined) =>
  itemsOf<RawGroupMember>(members).map(GroupMember.fromCloudFuncResult);

/** A group's page: the group with its notices, its people, and what the caller may do there. */
export function parseIncomingGroupDetail(answer: AnswerOf<'wexaGetGroupInfo_2'>) {
  need(id, answer.objectId);
  const {members, notices, isAdmin, isEditor, isOwner, isMember} = answer;
  const withNotices = {...answer, ...(notices && {groupNotices: notices})};
  const people = new Map<string, {user: unknown; detail: unknown}>();
  for (const {user, userDetail} of itemsOf(members)) {
    if (user?.objectId && !people.has(user.objectId)) people.set(user.objectId, {user, detail: userDetail});
  }
  return {
    group: Group.fromCloudFuncResult(withNotices),
    userList: [...people.values()],
    memberList: parseMembers(members),
    currUserPerm: {
      isGroupAdmin: take(flag, isAdmin),
      isGroupEditor: take(flag, isEditor),
      isGroupOwner: take(flag, isOwner),
      isGroupMember: take(flag, isMember),
    },
  };
}

type RawInfo = Parameters<typeof Group.parseGroupPureObject>[0];

/** A group that came with something else. */
export async function localAddGroupInfo({groupInfo}: {groupInfo?: RawInfo}) {
  const group = Group.parseGroupPureObject(groupInfo);
  if (!group.id) throw 'Invalid group info';
  return {group};
}

/** A membership that came with something else. */
export async function localAddGroupMember(params: {groupId?: string; member?: Incoming<RawGroupMember>}) {
  const {groupId, member} = params;
  if (!groupId || !member) throw 'Invalid params';
  const parsed = GroupMember.parseGroupMemberPureObject(member);
  if (!parsed.id) throw 'Invalid group member info';
  return {groupId, members: [parsed]};
}

/** Changes a stored membership directly. */
export async function updateGroupMemberInfos({membInfo}: {membInfo: {id: string; penName: string}}) {
  const {id, ...fields} = membInfo;
  const AV = await library();
  const saved = await AV.Object.createWithoutData('GroupMember', id).save(fields);
  return {membInfo: {...GroupMember.parseGroupMemberPureObject(saved.toJSON()), id}};
}
