import type {AnswerOf} from '@/packages/common/contract';
import {getIdArray} from '@/packages/common/objectIds';
import {Comment} from '../model/records/comment';
import {Article} from '../model/records/feed/Article';
import {Feed} from '../model/records/feed/Feed';
import {Review} from '../model/records/feed/Review';
import {calling, reading} from './calls';

// each answer counts as a reading, and its points come once
export const fetchFeedContent = Object.assign(reading('wexaFetchFeedContent'), {isCounted: true});
export const fetchFeedContentSimple = reading('wexaFetchFeedContentSimple');
export const fetchFeedReviews = reading('wexaFetchFeedReviews');

export function parseIncomingFeedContent(answer: AnswerOf<'wexaFetchFeedContent'>) {
  const {feed, currArticle, draft, likeUsers, favUsers, creator, creatorDetail, point = 0} = answer;
  return {
    feed: Feed.fromCloudFuncResult(feed),
    currArticle: Article.fromCloudFuncResult(currArticle),
    likeUsers,
    favUsers,
    creator,
    creatorDetail,
    point,
    ...(draft && {draft: Article.fromCloudFuncResult(draft)}),
  };
}

export const parseIncomingFeedContentSimple = ({feed, currArticle}: AnswerOf<'wexaFetchFeedContentSimple'>) => ({
  feed: Feed.parseFeedPureObj(feed),
  currArticle: Article.fromCloudFuncResult(currArticle),
});

/** Reviews without an author are left out, with their comments. */
export function parseIncomingFeedReviews({datas, userList}: AnswerOf<'wexaFetchFeedReviews'>) {
  const entries = (datas ?? []).filter(({review}) => review?.creator);
  const threads = entries.map(({review, comments}) => ({
    reviewId: review.objectId,
    comments: (comments ?? []).filter(Boolean).map(Comment.fromCloudFuncResult),
  }));
  return {
    reviews: entries.map(({review, article}) => ({
      review: Review.fromCloudFuncResult(review),
      ...(article && {article: Article.fromCloudFuncResult(article)}),
    })),
    userList,
    comments: threads.flatMap(({comments}) => comments),
    parentChildsPairs: threads.map(({reviewId, comments}) => ({key: reviewId, value: getIdArray(comments)})),
  };
}

/** Older answers are the bare list of records. */
export const fetchFeedContributeGroups = reading('wexaFetchFeedContributeGroups', answer => {
  if (Array.isArray(answer)) return {recordList: answer, hasWriteReviewPerm: false, hasGroupRecordPermission: false};
  return {
    recordList: answer.datas || [],
    hasWriteReviewPerm: answer.hasWriteReviewPerm || false,
    hasGroupRecordPermission: answer.hasGroupRecordButtonPermission || false,
  };
});

export const incrFeedReadCount = calling('wexaIncrFeedReadCount');
export const fetchFeedRatout = calling('wexaFetchFeedRatout');

export const getAllReviews = calling('wexaGetAllReviews', ({reviewList}) => ({
  reviewList: reviewList.filter(Boolean).map(Review.fromCloudFuncResult),
}));
