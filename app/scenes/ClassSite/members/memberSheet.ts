import {runWithToast} from '@/app/cells/runWithToast';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {withLoadingOverlay} from '@/app/components/overlays/withLoadingOverlay';
import {open} from '@/app/router';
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
    const texts = {success: '管理员设置成功', failure: '操作失败'};
    if (await runWithToast(managed.addGroupAdmins, {groupId, userIds: [userId], detailIds}, texts)) return;
    // the member may have left the class
    managed.reloadMembers?.();
  };
  const unsetAdmin = () =>
    runWithToast(managed.deleteGroupAdmins, {groupId, userIds: [userId]}, {success: '管理员解除成功'});
  // covers the page until the response: a second choice could reach the backend first, and the first would replace it
  const setClassStar = () =>
    withLoadingOverlay(runWithToast(managed.setSiteClassStar, {groupId, userId}, {success: '设置成功'}));
  const remove = () =>
    runWithToast(
      managed.deleteGroupMembers,
      {groupId, removedList: [userId], deleteType: 'DELETEBYADMIN'},
      {success: '踢出成员成功'},
    );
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
