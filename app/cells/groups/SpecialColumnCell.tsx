import {memo} from 'react';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {FollowButton} from '../parts/FollowButton';
import {failureText} from '../runWithToast';
import {atLeastZero, GroupRow, type GroupRowFields} from './GroupRow';

declare module '@/app/components/lists/cell' {
  interface PassedProps {
    /** The groups that the signed-in user belongs to. */
    userGroupIds?: string[];
  }
}

const withdraw = ({statusId, subType, operations, passedProps}: GroupRowFields) =>
  showDialog({
    headerText: '提示',
    bodyText: '确定不再推荐该专栏吗?',
    onConfirm: async () => {
      if (!operations?.deleteContributions) return;
      const result = await outcome(operations.deleteContributions, {
        platform: osName,
        isReceiver: true,
        inboxType: 'recommendGroups',
        statuses: [{statusId: statusId ?? '', feedType: subType}],
        userId: passedProps?.userId,
        groupId: passedProps?.groupId ?? '',
      });
      if (!result.ok) showToast({text: failureText(result.error, '删除失败')});
    },
  });

export const SpecialColumnCell = memo((column: GroupRowFields) => {
  const {id: groupId, articleCnt, followerCount, operations, passedProps} = column;
  const {showActionSheet} = operations ?? {};
  const from = calcuStatFromParam('column', passedProps?.from);
  const veto = () => {
    if (!groupId || !passedProps?.userGroupIds?.includes(groupId)) return;
    showToast({text: '你是该专栏的编辑喔！'});
    return false;
  };
  return (
    <GroupRow
      group={column}
      counts={`${atLeastZero(articleCnt)}篇作品 · ${atLeastZero(followerCount)}人关注`}
      right={<FollowButton followeeId={groupId} type="group" handleOnPress={veto} />}
      onPress={() => open('GROUP_DETAIL_VIEW', {groupId, groupType: SPECIAL_COLUMN, from})}
      onLongPress={showActionSheet && (() => showActionSheet(index => index === 0 && withdraw(column)))}
      ignoresLongPress
    />
  );
});
export default SpecialColumnCell;
