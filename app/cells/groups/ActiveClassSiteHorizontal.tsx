import {memo} from 'react';
import type {PassedProps} from '@/app/components/lists/cell';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {open} from '@/app/router';
import {GroupCard} from '../strips/GroupCard';
import {atLeastZero, type GroupRowFields} from './GroupRow';

interface ActiveClassSiteHorizontalProps extends GroupRowFields {
  data?: GroupRowFields;
}

/** One of a school's most active classes. A strip passes the class as `data`; in a list the row itself is the class. */
export const ActiveClassSiteHorizontal = memo(function ActiveClassSiteHorizontal({
  data,
  config: _,
  operations: __,
  passedProps,
  ...row
}: ActiveClassSiteHorizontalProps) {
  const group = data ?? row;
  const {from, index, isLastRow}: Partial<PassedProps> = passedProps ?? {};
  const {id: groupId, subType: groupType, name, coverImage, status, articleCnt, memberCnt} = group;
  const press = () => {
    if (groupId) open('GROUP_DETAIL_VIEW', {groupId, groupType, from: calcuStatFromParam('classSite', from)});
  };
  return (
    <GroupCard
      name={name}
      coverImage={coverImage}
      isCertified={status === 'recognized'}
      lines={[`${atLeastZero(articleCnt)}篇作品  ${atLeastZero(memberCnt)}位同学`]}
      position={{index, isLast: isLastRow}}
      onPress={press}
    />
  );
});
export default ActiveClassSiteHorizontal;
