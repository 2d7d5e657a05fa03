import {openActionSheetWith, WARNING_COLOR} from '@/app/components/menus/actionSheet';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open} from '@/app/router';
import type {Dynamic} from './dynamic';

interface EntryMenu extends Pick<Dynamic, 'status' | 'source'> {
  activeUserId?: string;
  haveDeleteStatusPermission?: boolean;
  deleteTimeline?: (params: {statusId: string}) => any;
  onDeleted?: () => void;
}

/** The author and users with the permission can delete the entry. Others can report it. */
export function openEntryMenu({activeUserId, haveDeleteStatusPermission, ...entry}: EntryMenu) {
  const isOwn = Boolean(activeUserId) && activeUserId === entry.source?.id;
  openActionSheetWith([
    isOwn || haveDeleteStatusPermission
      ? ['删除动态', () => remove(entry), WARNING_COLOR]
      : ['举报动态', () => report(entry.status), WARNING_COLOR],
  ]);
}

const remove = ({status, deleteTimeline, onDeleted}: EntryMenu) =>
  showDialog({
    headerText: '小提示',
    bodyText: '是否删除该条动态',
    onConfirm: async () => {
      try {
        const answer = await deleteTimeline?.({statusId: status?.id ?? ''});
        if (answer?.code !== 0) return;
        showToast({text: answer.message || '删除动态成功', type: 'success'});
        onDeleted?.();
      } catch {
        showToast({text: '删除动态失败'});
      }
    },
  });

const report = ({id: statusId, feedId, sourceId}: Dynamic['status'] = {}) =>
  open('CHOOSE_REASON', {title: '举报动态', statusId, ratoutType: 'status', feedId, feedOwnerId: sourceId});
