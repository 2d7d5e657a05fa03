import {StyleSheet, View} from 'react-native';
import {
  articleRanks,
  columnRanks,
  commentRanks,
  reviewRanks,
  starRanks,
  userRanks,
} from '@/app/constants/RankBoardConfig';
import {Colors} from '@/app/constants/Theme';
import type {RankBoard} from '@/app/services/rankBoard';
import {ArticleRankSection} from './ArticleRankSection';
import {HotColumnRank} from './HotColumnRank';
import type {FollowStatusProps} from './RankSection';
import {ReviewCommentRankSection} from './ReviewCommentRankSection';
import {StarRankSection} from './StarRankSection';
import {UserRankSection} from './UserRankSection';

interface RankingSectionsProps extends FollowStatusProps {
  data: Partial<RankBoard>;
  activeUserId?: string;
}

const ranking = (subSource: string) => ({source: 'ranking', subSource});
const {rankByCommentCount, rankByReadCount, rankByLikeCount, rankByStarCount} = articleRanks;
const origins = {
  rankByCommentCount: ranking('rankByCommentCount'),
  rankByReadCount: ranking('rankByReadCount'),
  rankByLikeDegree: ranking('rankByLikeDegree'),
  rankByStarCount: ranking('rankByStarCount'),
  activeUser: ranking('activeUser'),
  popularUser: ranking('popularUser'),
  rankReview: ranking('rankReview'),
  rankComment: ranking('rankComment'),
  hotColumn: {source: 'find', subSource: 'hotColumn'},
};

export function RankingSections({data, activeUserId, fetchUserFollowStatus}: RankingSectionsProps) {
  const viewer = activeUserId || 'nobody';
  return (
    <View style={styles.page}>
      <StarRankSection rankData={starRanks.rankByCurrentStar} data={data.wexaStar} />
      <ArticleRankSection
        rankData={rankByCommentCount}
        data={data.rankByCommentCount}
        from={origins.rankByCommentCount}
      />
      <ArticleRankSection rankData={rankByReadCount} data={data.rankByReadCount} from={origins.rankByReadCount} />
      <ArticleRankSection rankData={rankByLikeCount} data={data.rankByLikeDegree} from={origins.rankByLikeDegree} />
      <ArticleRankSection rankData={rankByStarCount} data={data.rankByStarCount} from={origins.rankByStarCount} />
      <UserRankSection
        key={`active ${viewer}`}
        rankData={userRanks.rankByArticleCount}
        data={data.activeAuthors}
        from={origins.activeUser}
        fetchUserFollowStatus={fetchUserFollowStatus}
      />
      <UserRankSection
        key={`popular ${viewer}`}
        rankData={userRanks.rankByLikeDegree}
        data={data.popularAuthors}
        from={origins.popularUser}
        fetchUserFollowStatus={fetchUserFollowStatus}
      />
      <ReviewCommentRankSection
        rankData={reviewRanks.rankByLikeCount}
        data={data.reviewRankList}
        from={origins.rankReview}
      />
      <ReviewCommentRankSection
        rankData={commentRanks.rankByLikeCount}
        data={data.commentRankList}
        from={origins.rankComment}
      />
      <HotColumnRank
        key={`columns ${viewer}`}
        rankData={columnRanks.hotColumnCount}
        data={data.hotColumn}
        from={origins.hotColumn}
        activeUserId={activeUserId}
        fetchUserFollowStatus={fetchUserFollowStatus}
      />
    </View>
  );
}

const styles = StyleSheet.create({page: {backgroundColor: Colors.bgColor}});
