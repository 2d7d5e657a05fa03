import {useEffect} from 'react';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {outcome} from '@/packages/common/outcome';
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
  /** How often the page was pulled down: the people are asked for anew. */
  pulls?: number;
  /** Once they have come they stay as they are. */
  asksOnce?: boolean;
}

/** The readers of a column, or the schoolfellows of a school. */
export const MemberCard = (props: MemberCardProps) => (
  <GroupSpecialUserListContainer {...props} groupId={props.page.groupId} component={CardView} />
);

function CardView({
  page,
  onPress,
  pulls = 0,
  asksOnce,
  datas,
  totalCnt,
  fetchDatas,
}: MemberCardProps & GroupSpecialUserListGiven) {
  const isDone = asksOnce && pulls > 0 && totalCnt !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked with each pull
  useEffect(() => {
    if (!isDone) outcome(fetchDatas, {pagingMode: 'pageLoad', noCache: pulls > 0});
  }, [fetchDatas, pulls]);
  return (
    <PeopleCard
      people={datas.map(({userInfo}) => userInfo)}
      text={totalCnt === undefined ? '' : `${totalCnt} 名成员`}
      radius={6}
      onPress={() => onPress(page)}
    />
  );
}
