import {SpecialColumnCell} from '@/app/cells/groups/SpecialColumnCell';
import {openHotColumns} from '@/app/cells/strips/stripLists';
import type {HotColumn} from '@/app/services/rankBoard';
import {type FollowStatusProps, RankSection, type SectionProps, useFollowStatusOnce} from './RankSection';

interface HotColumnRankProps extends SectionProps<HotColumn>, FollowStatusProps {
  activeUserId?: string;
}

/** The most followed columns. */
export function HotColumnRank({rankData, data = [], from, activeUserId, ...actions}: HotColumnRankProps) {
  useFollowStatusOnce(
    actions,
    'group',
    data.map(({objectId}) => objectId),
  );
  if (!data.length) return null;
  return (
    <RankSection rankData={rankData} onMore={() => openHotColumns({title: rankData.title, from, activeUserId})}>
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
