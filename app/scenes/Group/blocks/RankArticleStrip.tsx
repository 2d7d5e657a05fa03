import type {Ref} from 'react';
import {ArticleRanking} from '@/app/cells/article/ArticleRanking';
import {authorInGroup} from '@/app/cells/article/groupArticles';
import type {Attribution} from '@/app/constants/attribution';
import type {RankListProvidedProps} from '@/packages/content/containers/RankListContainer';
import {RankStrip, type RankStripHandle} from './RankStrip';

interface RankArticleStripProps extends RankListProvidedProps {
  from?: Attribution;
  ref?: Ref<RankStripHandle>;
}

/** The top articles of a group's ranking. Only the author himself and the group's managers see his `penName`. */
export const RankArticleStrip = ({datas, fetchDatas, from, ref, ...viewer}: RankArticleStripProps) => (
  <RankStrip
    ref={ref}
    datas={datas}
    fetchDatas={fetchDatas}
    renderRow={({feedId, feed, creator, penName, metadata = {}}, index) => (
      <ArticleRanking
        key={feedId ?? index}
        feed={feed}
        creator={authorInGroup({creator, penName, config: viewer, passedProps: viewer})}
        metadata={metadata}
        passedProps={{showEssence: true, index, hiddenStatus: true, showImageIndex: true, isLastRow: false, from}}
      />
    )}
  />
);
