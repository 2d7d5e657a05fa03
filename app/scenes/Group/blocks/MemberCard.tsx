import {useEffect} from 'react';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {
  GroupSpecialUserListContainer,
  type GroupSpecialUserListGiven,
} from '@/packages/content/containers/GroupSpecialUserListContainer';
import type {GroupPageProps} from '../groupPage';
import {PeopleCard} from './PeopleCard';

interface MemberCardProps {
  page: GroupPageProps;
  groupType: GroupSubType;
  onPress: (page: GroupPageProps) => void;
}

/** The readers of a column, or the schoolfellows of a school. */
export const MemberCard = (props: MemberCardProps) => (
  <GroupSpecialUserListContainer {...props} groupId={props.page.groupId} component={CardView} />
);

function CardView({page, onPress, datas, totalCnt, fetchDatas}: MemberCardProps & GroupSpecialUserListGiven) {
  useEffect(() => {
    fetchDatas({pagingMode: 'pageLoad'});
  }, [fetchDatas]);
  return (
    <PeopleCard
      people={datas.map(({userInfo}) => userInfo)}
      text={`${totalCnt ?? ''} 名成员`}
      radius={6}
      onPress={() => onPress(page)}
    />
  );
}
