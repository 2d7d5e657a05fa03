import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import {library} from '@/packages/common/cloud/library';
import type {AnswerOf} from '@/packages/common/contract';
import type {RawGroup, RawGroupMember} from '@/packages/common/contract/groupShapes';
import type {PartialResponse} from '@/packages/common/fields';
import {flag, id, number, parse, parseRequired} from '@/packages/common/schemas';
import {Group} from '../model/records/group/Group';
import {GroupMember} from '../model/records/group/GroupMember';
import {itemsOf} from '../model/utils/listHelpers';

function madeGroup(answer: RawGroup) {
  const group = Group.fromCloudFuncResult(answer);
  return {groupIds: [group.id!], groupInfos: [group]};
}

export const createGroup = createCloudCall('wexaCreateGroup_2', madeGroup);
/** Adds the remaining data to a group that was created although the response was lost. */
export const finishCreatingGroup = createCloudCall('wexaUpdateGroupInfos', madeGroup);

export const updateGroup = createCloudCall('wexaUpdateGroupInfos', answer => ({
  groupInfo: Group.parseGroupPureObject(answer),
}));

export const deleteGroup = createCloudCall('wexaDeleteGroup_2');
export const topGroup = createCloudCall('wexaTopGroup');
export const unTopGroup = createCloudCall('wexaUnTopGroup');
export const verifyInviteCode = createCloudCall('wexaVerifyInviteCode');
export const viaUserInviteCode = createCloudCall('wexaViaUserInviteCode');
export const fetchGroupDetail = createCacheableCall('wexaGetGroupInfo_2');
export const fetchUserAndGroupMixedInfo = createCacheableCall('wexaFetchUserAndGroupMixedInfo');
export const fetchGroupSpecialNumber = createCacheableCall('wexaFetchGroupSpecialNumber');

export const joinGroupViaInviteCode = createCloudCall('wexaJoinGroupViaInviteCode', ({group, members, ...answer}) => {
  const inviteCodeStatus = number.read(answer.inviteCodeStatus);
  if (!group) return {inviteCodeStatus};
  const groupInfo = Group.parseGroupPureObject(group);
  return {inviteCodeStatus, groupInfo, groupId: groupInfo.id, newMembers: parseMembers(members)};
});

export const parseMembers = (members: readonly RawGroupMember[] | undefined) =>
  itemsOf<RawGroupMember>(members).map(GroupMember.fromCloudFuncResult);

/** The group with its notices, its members, and the current user's roles in it. */
export function parseIncomingGroupDetail(answer: AnswerOf<'wexaGetGroupInfo_2'>) {
  parseRequired(id, answer.objectId);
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
      isGroupAdmin: parse(flag, isAdmin),
      isGroupEditor: parse(flag, isEditor),
      isGroupOwner: parse(flag, isOwner),
      isGroupMember: parse(flag, isMember),
    },
  };
}

type RawInfo = Parameters<typeof Group.parseGroupPureObject>[0];

/** Parses a group that came with the response to another request. */
export async function localAddGroupInfo({groupInfo}: {groupInfo?: RawInfo}) {
  const group = Group.parseGroupPureObject(groupInfo);
  if (!group.id) throw 'Invalid group info';
  return {group};
}

/** Parses a membership that came with the response to another request. */
export async function localAddGroupMember(params: {groupId?: string; member?: PartialResponse<RawGroupMember>}) {
  const {groupId, member} = params;
  if (!groupId || !member) throw 'Invalid params';
  const parsed = GroupMember.parseGroupMemberPureObject(member);
  if (!parsed.id) throw 'Invalid group member info';
  return {groupId, members: [parsed]};
}

/** Saves the pen name directly in the storage, without a cloud function. */
export async function updateGroupMemberInfos({membInfo}: {membInfo: {id: string; penName: string}}) {
  const {id, ...fields} = membInfo;
  const AV = await library();
  const saved = await AV.Object.createWithoutData('GroupMember', id).save(fields);
  return {membInfo: {...GroupMember.parseGroupMemberPureObject(saved.toJSON()), id}};
}
