import {useEffect} from 'react';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {outcome} from '@/packages/common/outcome';
import {
  GroupSpecialUserListContainer,
  type GroupSpecialUserListProvidedProps,
} from '@/packages/content/containers/GroupSpecialUserListContainer';
import type {GroupPageProps} from '../groupPage';
import {PeopleCard} from './PeopleCard';

interface MembersCardProps {
  page: GroupPageProps;
  groupType: GroupSubType;
  onPress: (page: GroupPageProps) => void;
  /** Counts the refreshes of the page. Each change reloads the members. */
  refreshCount?: number;
  /** A refresh of the page reloads the members only if they haven't loaded yet. */
  loadsOnce?: boolean;
}

/** The members and followers of a column, or the users of a school. */
export const MembersCard = (props: MembersCardProps) => (
  <GroupSpecialUserListContainer {...props} groupId={props.page.groupId} component={CardView} />
);

function CardView({
  page,
  onPress,
  refreshCount = 0,
  loadsOnce,
  datas,
  totalCnt,
  fetchDatas,
}: MembersCardProps & GroupSpecialUserListProvidedProps) {
  const isDone = loadsOnce && refreshCount > 0 && totalCnt !== undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: reload with each refresh of the page (`refreshCount`)
  useEffect(() => {
    if (!isDone) outcome(fetchDatas, {pagingMode: 'pageLoad', noCache: refreshCount > 0});
  }, [fetchDatas, refreshCount]);
  return (
    <PeopleCard
      people={datas.map(({userInfo}) => userInfo)}
      text={totalCnt === undefined ? '' : `${totalCnt} 名成员`}
      radius={6}
      onPress={() => onPress(page)}
    />
  );
}
