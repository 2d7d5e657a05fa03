import {init} from './client';

export * from './actions';
export {GroupRelationUserOperations} from './actions/groupRelationUserOperations';
export {
  parseIncomingActivityFeeds,
  parseIncomingActivityInfo,
  parseIncomingPlates,
  parseIncomingPlatesOrActivities,
  parseIncomingUserActivities,
} from './api/activities';
export {parseIncomingCommentsByParent} from './api/comments';
export {parseIncomingRecGroupStatus} from './api/contributions';
export {parseIncomingUserFeeds} from './api/feedLists';
export {parseIncomingFeedContent, parseIncomingFeedReviews} from './api/feedReading';
export {parseIncomingHotGroups, parseIncomingRecommendGroups, parseIncomingUserGroupsByType} from './api/groupLists';
export {parseIncomingGroupDetail} from './api/groupMaking';
export {parseIncomingGroupMembers} from './api/groupPeople';
export * as SchoolApi from './api/SchoolApi';
export {parseIncomingGroupStatDataRankList, parseIncomingStarInfo} from './api/schoolPages';
export {ActivityContainer} from './containers/ActivityContainer';
export {ActivityFeedsContainer} from './containers/ActivityFeedsContainer';
export {CampusContainer} from './containers/CampusContainer';
export {CommentDetailContainer} from './containers/CommentDetailContainer';
export {CommentListContainer} from './containers/CommentListContainer';
export {ContentFlowContainer} from './containers/ContentFlowContainer';
export {ContributeAppliesContainer} from './containers/ContributeAppliesContainer';
export {ContributeArticleContainer} from './containers/ContributeArticleContainer';
export {ContributeSearchContainer} from './containers/ContributeSearchContainer';
export {CorpusContainer} from './containers/CorpusContainer';
export {CorpusFeedsContainer} from './containers/CorpusFeedsContainer';
export {CorpusListContainer} from './containers/CorpusListContainer';
export {CorpusUsersContainer} from './containers/CorpusUsersContainer';
export {CreateGroupContainer} from './containers/CreateGroupContainer';
export {FeedBankContainer} from './containers/FeedBankContainer';
export {FeedContainer} from './containers/FeedContainer';
export {FeedDeluxeLikesContainer} from './containers/FeedDeluxeLikesContainer';
export {FeedListContainer} from './containers/FeedListContainer';
export {FeedRatoutContainer} from './containers/FeedRatoutContainer';
export {FeedRepostContainer} from './containers/FeedRepostContainer';
export {FeedVersionDetailContainer} from './containers/FeedVersionDetailContainer';
export {FilterGroupFeedContainer} from './containers/FilterGroupFeedContainer';
export {FolloweeStatusContainer} from './containers/FolloweeStatusContainer';
export {GroupBaseInfoContainer} from './containers/GroupBaseInfoContainer';
export {GroupContainer} from './containers/GroupContainer';
export {GroupListContainer} from './containers/GroupListContainer';
export {GroupMembersContainer} from './containers/GroupMembersContainer';
export {GroupNoticeContainer} from './containers/GroupNoticeContainer';
export {GroupSpecialUserListContainer} from './containers/GroupSpecialUserListContainer';
export {GroupUserPubCountListContainer} from './containers/GroupUserPubCountListContainer';
export {HomeworkSubmitContainer} from './containers/HomeworkSubmitContainer';
export {MemoizeCommentDetailContainer} from './containers/MemoizeCommentDetailContainer';
export {MemoizeCommentListContainer} from './containers/MemoizeCommentListContainer';
export {MemoizeFeedContainer} from './containers/MemoizeFeedContainer';
export {ProcessListContainer} from './containers/ProcessListContainer';
export {PublishContainer} from './containers/PublishContainer';
export {RankListContainer} from './containers/RankListContainer';
export {RecommendListContainer} from './containers/RecommendListContainer';
export {RecommendTeachersContainer} from './containers/RecommendTeachersContainer';
export {SchoolSquareContainer} from './containers/SchoolSquareContainer';
export {SimpleGroupContainer} from './containers/SimpleGroupContainer';
export {StatDataListContainer} from './containers/StatDataListContainer';
export {SysBroadListContainer} from './containers/SysBroadListContainer';
export {TimelineCommentsContainer} from './containers/TimelineCommentsContainer';
export {TimelineContainer} from './containers/TimelineContainer';
export {UserManageGroupContainer} from './containers/UserManageGroupContainer';
export {WeeklyCorpusContainer} from './containers/WeeklyCorpusContainer';
export * from './model/comment/selectors';
export * from './model/corpus/selectors';
export * from './model/feed/selectors';
export * from './model/group/selectors';
export * from './model/lists/contentList/selectors';
export * from './model/lists/feedList/selectors';
export {getContentFlowDataKey} from './model/lists/keys/contentFlowKeys';
export {getRankDataKey} from './model/lists/keys/rankKeys';
export {getRecDataKey} from './model/lists/keys/recommendationKeys';
export * from './model/memo/base';
export * from './model/memo/views';
export * from './model/persistTransforms';
export * from './model/records';
export {parseIncomingSchoolInfo} from './model/records/group/SchoolInfo';
export * from './model/reducers';
export * from './model/sysBroad/selectors';
export * from './model/timeline/selectors';
export {BannerType} from './model/utils/bannerType';
export {getFeedMarkups} from './model/utils/configSelectors';

export default {init};
