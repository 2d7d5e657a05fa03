import {ArticleRanking} from '@/app/cells/article/ArticleRanking';
import {open} from '@/app/router';
import {plain} from '@/packages/common/plain';
import type {ParsedRow} from '@/packages/content/api/contentLists';
import type {PlainFeed} from '@/packages/content/model/feed/views';
import {RankSection, type SectionProps} from './RankSection';

export function ArticleRankSection({rankData, data = [], from}: SectionProps<ParsedRow>) {
  if (!data.length) return null;
  return (
    <RankSection rankData={rankData} onMore={() => open('DATA_LIST', {rankData, from})}>
      {data.map(({feed, creator}, index) => (
        <ArticleRanking
          key={feed?.id ?? index}
          feed={plain<PlainFeed>(feed)}
          creator={creator}
          passedProps={{index, isLastRow: index === data.length - 1, showImageIndex: true, hiddenStatus: true, from}}
        />
      ))}
    </RankSection>
  );
}
