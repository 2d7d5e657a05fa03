import {Article} from './Article';
import {Draft} from './Draft';
import {Feed} from './Feed';
import {FeedState} from './FeedState';
import {LikeDetail} from './LikeDetail';
import {ContentListState, FeedListState} from './ListStates';
import {Review, Reward} from './Review';
import {CommentRank, ReviewRank} from './ranks';
import {Status, StatusMetadata} from './Status';

export {Article, ArticleProps, ArticleRecord} from './Article';
export {Draft, DraftProps, DraftRecord} from './Draft';
export {Feed, FeedRecord, FeedRecordProps} from './Feed';
export {FeedState, FeedStateRecord} from './FeedState';
export {LikeDetail, LikeDetailRecord} from './LikeDetail';
export {ContentListState, ContentListStateRecord, FeedListState, FeedListStateRecord} from './ListStates';
export {Review, ReviewProps, ReviewRecord, Reward, RewardRecord} from './Review';
export {CommentRank, CommentRankRecord, ReviewRank, ReviewRankRecord} from './ranks';
export {Status, StatusMetadata, StatusMetadataProps, StatusMetadataRecord, StatusProps, StatusRecord} from './Status';

export default [
  Status,
  StatusMetadata,
  Feed,
  Review,
  Reward,
  Article,
  Draft,
  LikeDetail,
  FeedState,
  FeedListState,
  ReviewRank,
  CommentRank,
  ContentListState,
];
