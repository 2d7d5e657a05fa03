import {memo} from 'react';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {CLASS_SITE, SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {AddFollow} from '@/app/img';
import {open} from '@/app/router';
import {PillButton} from '../parts/PillButton';
import {atLeastZero, GroupRow, type GroupRowFields} from './GroupRow';

interface GroupCellProps extends GroupRowFields {
  showRight?: boolean;
  btnClickEvent?: () => void;
}

const statKinds: Record<string, string | undefined> = {[SPECIAL_COLUMN]: 'column', [CLASS_SITE]: 'classSite'};

/** One of the user's classes or columns. */
const GroupCell = memo((group: GroupCellProps) => {
  const {id: groupId, subType = '', articleCnt, followerCount, memberCnt, passedProps} = group;
  const kind = statKinds[subType];
  const people = subType === SPECIAL_COLUMN ? `${atLeastZero(followerCount)}人关注` : `${atLeastZero(memberCnt)}名成员`;
  return (
    <GroupRow
      group={group}
      counts={`${atLeastZero(articleCnt)}篇作品 • ${people}`}
      right={group.showRight && <PillButton icon={AddFollow} text="关注" onPress={() => group.btnClickEvent?.()} />}
      onPress={() =>
        open('GROUP_DETAIL_VIEW', {
          groupId,
          groupType: subType,
          from: kind ? calcuStatFromParam(kind, passedProps?.from) : '',
        })
      }
    />
  );
});
export default GroupCell;
