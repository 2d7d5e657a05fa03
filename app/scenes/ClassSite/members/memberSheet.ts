import {failureText} from '@/app/cells/runWithToast';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import type {MemberActions} from './classMembers';

export interface ManagedClass extends MemberActions {
  groupId: string;
  starUserId?: string;
  isGroupOwner?: boolean;
  reloadMembers?: () => unknown;
}

type Entry = readonly [text: string, press: () => unknown];

/** The menu that a manager of the class gets for a member. */
export function getActionSheetMenus(managed: ManagedClass, {membInfo, userInfo}: MemberRow): Entry[] {
  const {groupId, starUserId, isGroupOwner, updateGroupMemberInfos} = managed;
  const userId = membInfo.userId ?? '';
  const asked = {platform: osName, groupId};

  /** Without `failure`, a refusal shows no toast. */
  async function perform<P extends object>(
    action: (params: P) => unknown,
    params: NoInfer<P>,
    text: string,
    failure?: string,
  ) {
    const result = await outcome(action as (given: object) => unknown, params);
    const failed = result.ok ? undefined : failureText(result.error, failure);
    if (result.ok) showToast({text, type: 'success'});
    else if (failed) showToast({text: failed});
    return result.ok;
  }
  const setClassRamarkName = () =>
    open('GROUP_EDIT_REMARK_VIEW', {
      title: '更改班内备注名',
      groupId,
      userId,
      updateGroupMemberInfos,
      penName: membInfo.penName || userInfo.nickname,
    });
  const setAsAdmin = async () => {
    const detailIds = userInfo.detailId ? [userInfo.detailId] : [];
    const admins = {...asked, userIds: [userId], detailIds};
    if (await perform(managed.addGroupAdmins, admins, '管理员设置成功', '操作失败')) return;
    // the member may have left the class
    managed.reloadMembers?.();
  };
  const unsetAdmin = () => perform(managed.deleteGroupAdmins, {...asked, userIds: [userId]}, '管理员解除成功');
  // covers the page, so that no other member can be chosen meanwhile: his request could arrive first
  const setClassStar = () => withLoadingOverlay(perform(managed.setSiteClassStar, {...asked, userId}, '设置成功'));
  const remove = () =>
    perform(managed.deleteGroupMembers, {...asked, removedList: [userId], deleteType: 'DELETEBYADMIN'}, '踢出成员成功');
  const onRemoveGroupMembers = () =>
    showDialog({
      headerText: '删除成员',
      bodyText: '确定要删除该成员吗？',
      cancelText: '取消',
      confirmText: '确定',
      onConfirm: remove,
    });

  const canAppoint = isGroupOwner && !membInfo.isOwner;
  const appointment: Entry = membInfo.isAdmin ? ['取消班级管理员', unsetAdmin] : ['设为班级管理员', setAsAdmin];
  return [
    ['设置班内备注名', setClassRamarkName],
    ...(canAppoint ? [appointment] : []),
    ...(userId === starUserId ? [] : [['设为班级之星', setClassStar] as const]),
    ...(canAppoint ? [['从该班级踢出', onRemoveGroupMembers] as const] : []),
  ];
}
