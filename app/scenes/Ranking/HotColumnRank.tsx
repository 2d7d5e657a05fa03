import {SpecialColumnCell} from '@/app/cells/groups/SpecialColumnCell';
import {columnRows} from '@/app/cells/strips/stripLists';
import {byName} from '@/app/components/lists/byName';
import type {Attribution} from '@/app/constants/attribution';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {open} from '@/app/router';
import type {HotColumn} from '@/app/services/rankBoard';
import {GroupListContainer} from '@/packages/content/containers/GroupListContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {type AskFollowStatus, RankSection, type SectionProps, useFollowStatusOnce} from './RankSection';

interface HotColumnRankProps extends SectionProps<HotColumn>, AskFollowStatus {
  activeUserId?: string;
}

/** The columns that most people follow. */
export function HotColumnRank({rankData, data = [], from, activeUserId, ...actions}: HotColumnRankProps) {
  useFollowStatusOnce(
    actions,
    'group',
    data.map(({objectId}) => objectId),
  );
  if (!data.length) return null;
  return (
    <RankSection rankData={rankData} onMore={() => openHotColumns(rankData.title, from, activeUserId)}>
      {data.map(({objectId: id, articCnt: articleCnt, ...column}, index) => (
        <SpecialColumnCell
          key={id}
          {...column}
          id={id}
          articleCnt={articleCnt}
          passedProps={{index, isLastRow: index === data.length - 1, from}}
        />
      ))}
    </RankSection>
  );
}

const openHotColumns = (title: string, from?: Attribution, activeUserId?: string) =>
  open('GENERAL_LIST_VIEW', {
    title,
    Container: GroupListContainer,
    listConfig: {
      dataType: 'hotGroups',
      groupType: SPECIAL_COLUMN,
      from,
      injectedActions: {fetchUserFollowStatus},
      pageConfig: {
        ...columnRows,
        noEmpty: true,
        activeUserId,
        analPayload: {code: 30206, event: '专栏主页-浏览热门专栏'},
        listCellOpers: byName('followGroup', 'unfollowGroup'),
        listCellProps: byName('from', 'userGroupIds', 'followedGroupIds', 'activeUserId'),
      },
    },
  });
