import {failureText} from '@/app/cells/runWithToast';
import {showToast} from '@/app/components/overlays/Toast';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {osName} from '@/app/platform/os';
import {getStore} from '@/app/services/currentStore';
import type {UserWithDetail} from '@/packages/common/contract/shapes';
import {outcome} from '@/packages/common/outcome';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import {getGroupMemberById} from '@/packages/content/model/group/selectors/memberById';
import type {GroupSearchMemberProps} from './GroupSearchMember';

export type Invitee = UserWithDetail & {id?: string};

const words = {
  member: {toDo: '邀请', done: '已邀请', success: '邀请成功', failure: '邀请失败'},
  editor: {toDo: '添加', done: '已添加', success: '添加成功', failure: '添加失败'},
};

/** Adds users to a class as members, to any other group as editors. */
export function useInviting(props: GroupSearchMemberProps) {
  const {groupId, groupType} = props;
  const storedMembers: MemberRow[] = props.membDetailInfos ?? [];
  const isClass = groupType === CLASS_SITE;
  const {success, failure, ...labels} = words[isClass ? 'member' : 'editor'];
  const memberships = new Map(storedMembers.map(({membInfo}) => [membInfo.userId, membInfo]));

  const makeEditor = (userId: string, detailId?: string) =>
    outcome(props.addGroupAdmins, {
      platform: osName,
      groupId,
      userIds: [userId],
      ...(detailId && {detailIds: [detailId]}),
    });

  async function bringIn({nickname}: Invitee, id: string, detail?: string) {
    const newMembers = [{nickname, id, detail}];
    const result = await outcome(props.addGroupMembers, {platform: osName, groupId, addAsAdmin: !isClass, newMembers});
    if (!result.ok || isClass || getGroupMemberById(getStore().getState(), groupId, id).isAdmin) return result;
    // `membDetailInfos` can lack a member, and `addGroupMembers` doesn't make an existing member an editor
    return makeEditor(id, detail);
  }

  return {
    labels,
    isIn(userId: string) {
      const membership = memberships.get(userId);
      return isClass ? membership !== undefined : membership?.isAdmin === true;
    },
    async add(person: Invitee): Promise<boolean> {
      const {detail} = person;
      const userId = person.id || person.objectId;
      props.localAddUserList({userList: [{user: person, detail}]});
      const result = await (memberships.has(userId)
        ? makeEditor(userId, detail?.objectId)
        : bringIn(person, userId, detail?.objectId));
      showToast(result.ok ? {text: success, type: 'success'} : {text: failureText(result.error, failure)});
      return result.ok;
    },
  };
}

export type Inviting = ReturnType<typeof useInviting>;
