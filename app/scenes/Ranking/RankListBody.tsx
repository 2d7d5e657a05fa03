import {memo, useRef} from 'react';
import {StyleSheet} from 'react-native';
import {ArticleRanking} from '@/app/cells/article/ArticleRanking';
import {GroupRankArticleCell} from '@/app/cells/article/GroupRankArticleCell';
import {authorInGroup} from '@/app/cells/article/groupArticles';
import {NoDataView} from '@/app/components/lists/NoDataView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {osName} from '@/app/platform/os';
import type {SceneProps} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {RankListContainer, type RankListProvidedProps} from '@/packages/content/containers/RankListContainer';
import type {ListRow} from '@/packages/content/model/actionTypes/lists';
import type {RankListType} from '@/packages/content/model/lists/keys/rankKeys';
import {ReviewCommentRankCell} from './ReviewCommentRankCell';
import {UserRankCell} from './UserRankCell';

interface RankListBodyProps extends Pick<SceneProps['DATA_LIST'], 'rankData' | 'from' | 'groupId' | 'showEssence'> {
  period: string;
  category: string;
  /** Resolves when the page has finished its opening animation. Requests wait for it. */
  transitionEnd: Promise<void>;
}

/** The rows of a ranking for the chosen period and kind of author. */
export const RankListBody = (props: RankListBodyProps) => {
  const {type, rule} = props.rankData;
  return <RankListContainer {...props} type={type as RankListType} rule={rule} skipResort component={RankList} />;
};

interface RankListProps extends RankListBodyProps, RankListProvidedProps {}

function RankList(props: RankListProps) {
  const {rankData, datas, fetchDatas, transitionEnd} = props;
  const rows: ListRow[] = [...datas];
  const hasAsked = useRef(false);
  const pages = useLocalPagination<unknown>({
    storedCount: rows.length,
    async fetchPage(page) {
      await transitionEnd;
      // a pull to refresh needs a new response, not a cached one
      const noCache = !page && hasAsked.current;
      hasAsked.current = true;
      const pagingMode = page ? 'pullLoad' : 'pageLoad';
      const answer = await outcome(fetchDatas, {limit: 10, page, platform: osName, pagingMode, noCache});
      if (!answer.ok || !answer.value) throw answer;
      return Array.from({length: answer.value.length});
    },
  });
  const {from, showEssence, activeUserId, isGroupAdmin, isSysAdmin} = props;
  return (
    <PagedList
      pages={{...pages, rows}}
      empty={<NoDataView emptyText="暂无数据" containerStyle={styles.empty} />}
      keyExtractor={({reviewId, commentId, userId, feedId}, index) =>
        reviewId ?? commentId ?? userId ?? feedId ?? String(index)
      }
      renderItem={({item, index}) => (
        <RankRow
          row={item}
          index={index}
          isLastRow={index === rows.length - 1}
          rankData={rankData}
          from={from}
          showEssence={showEssence}
          activeUserId={activeUserId}
          isGroupAdmin={isGroupAdmin}
          isSysAdmin={isSysAdmin}
        />
      )}
    />
  );
}

interface RankRowProps
  extends Pick<RankListProps, 'rankData' | 'from' | 'showEssence' | 'activeUserId' | 'isGroupAdmin' | 'isSysAdmin'> {
  row: ListRow;
  index: number;
  isLastRow: boolean;
}

const RankRow = memo(function RankRow({row, index, isLastRow, rankData, from, showEssence, ...viewer}: RankRowProps) {
  const {feed, creator, penName, metadata = {}} = row;
  const passedProps = {index, isLastRow, from, showEssence};
  switch (rankData.type) {
    case 'RANK_ARTICLE':
      return <ArticleRanking feed={feed} creator={creator} metadata={metadata} passedProps={passedProps} />;
    case 'RANK_GROUP_ARTICLE': {
      const author = authorInGroup({creator, penName, config: viewer, passedProps: viewer});
      return <GroupRankArticleCell feed={feed} metadata={metadata} passedProps={passedProps} creator={author} />;
    }
    case 'RANK_USER':
      return <UserRankCell data={row} rankData={rankData} isLastIndex={isLastRow} />;
    case 'RANK_REVIEW':
    case 'RANK_COMMENT':
      return <ReviewCommentRankCell data={row} rankData={rankData} from={from} />;
    default:
      return null;
  }
});

const styles = StyleSheet.create({empty: {flex: 1, justifyContent: 'center'}});
