import {memo} from 'react';
import type {PassedProps} from '@/app/components/lists/cell';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {CLASS_SITE} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import {plain} from '@/packages/common/plain';
import {atLeastZero, GroupRow, type GroupRowFields} from './GroupRow';

interface ActiveClassSiteProps {
  group?: GroupRowFields & {campus?: string};
  passedProps?: Partial<PassedProps>;
}

export const ActiveClassSite = memo(function ActiveClassSite({passedProps = {}, ...given}: ActiveClassSiteProps) {
  const group = plain<ActiveClassSiteProps['group']>(given.group);
  const {id: groupId, campus, articleCnt, memberCnt} = group ?? {};
  const press = () => {
    if (!group) return;
    const from = calcuStatFromParam('classSite', passedProps.from);
    open('GROUP_DETAIL_VIEW', {groupId, groupType: CLASS_SITE, from});
  };
  return (
    <GroupRow
      group={{...group, subType: CLASS_SITE, desc: campus}}
      counts={`${atLeastZero(articleCnt)}篇作品 • ${atLeastZero(memberCnt)}名成员`}
      hasNoDivider={passedProps.isLastRow}
      onPress={press}
    />
  );
});
export default ActiveClassSite;
