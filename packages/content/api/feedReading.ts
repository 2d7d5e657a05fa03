import {calling, reading} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {Ratout} from '@/packages/common/contract/feeds';
import {
  anything,
  array,
  count,
  date,
  flag,
  need,
  number,
  object,
  rowsOf,
  take,
  text,
  texts,
  words,
} from '@/packages/common/kinds';
import {getIdArray} from '@/packages/common/objectIds';
import {Comment} from '../model/records/comment';
import {Article} from '../model/records/feed/Article';
import {Feed, groupRecord} from '../model/records/feed/Feed';
import {Review} from '../model/records/feed/Review';

// each answer counts as a reading, and its points come once
export const fetchFeedContent = Object.assign(reading('wexaFetchFeedContent'), {isCounted: true});
export const fetchFeedContentSimple = reading('wexaFetchFeedContentSimple');
export const fetchFeedReviews = reading('wexaFetchFeedReviews');

export function parseIncomingFeedContent(answer: AnswerOf<'wexaFetchFeedContent'>) {
  const {feed, currArticle, draft, likeUsers, favUsers, creator, creatorDetail, point} = answer;
  return {
    feed: Feed.fromCloudFuncResult(need(anything, feed)),
    currArticle: Article.fromCloudFuncResult(currArticle),
    likeUsers: texts.read(likeUsers),
    favUsers: texts.read(favUsers),
    creator,
    creatorDetail,
    point: take(count, point),
    ...(draft && {draft: Article.fromCloudFuncResult(draft)}),
  };
}

export const parseIncomingFeedContentSimple = ({feed, currArticle}: AnswerOf<'wexaFetchFeedContentSimple'>) => ({
  feed: Feed.parseFeedPureObj(need(anything, feed)),
  currArticle: Article.fromCloudFuncResult(currArticle),
});

/** Reviews without an author are left out, with their comments. */
export function parseIncomingFeedReviews({datas, userList}: AnswerOf<'wexaFetchFeedReviews'>) {
  const entries = rowsOf(datas).filter(({review}) => review?.creator);
  const threads = entries.map(({review, article, comments}) => ({
    review: Review.fromCloudFuncResult(review),
    ...(article && {article: Article.fromCloudFuncResult(article)}),
    comments: rowsOf(comments ?? []).map(Comment.fromCloudFuncResult),
  }));
  return {
    reviews: threads.map(({comments: _, ...review}) => review),
    userList,
    comments: threads.flatMap(({comments}) => comments),
    parentChildsPairs: threads.map(({review, comments}) => ({key: review.id!, value: getIdArray(comments)})),
  };
}

/** Older answers are the bare list of records. */
export const fetchFeedContributeGroups = reading('wexaFetchFeedContributeGroups', answer => {
  const isList = !('datas' in answer);
  return {
    recordList: take(array(groupRecord), isList ? rowsOf(answer) : answer.datas),
    hasWriteReviewPerm: !isList && take(flag, answer.hasWriteReviewPerm),
    hasGroupRecordPermission: !isList && take(flag, answer.hasGroupRecordButtonPermission),
  };
});

export const incrFeedReadCount = calling('wexaIncrFeedReadCount', ({readCount}) => ({
  readCount: need(number, readCount),
}));

const ratouts = array(
  object<Ratout>({
    metadataId: words,
    approving: flag,
    approverName: text,
    type: words,
    typeLabel: words,
    reason: words,
    createdAt: date,
  }),
);

export const fetchFeedRatout = calling('wexaFetchFeedRatout', ({code, ratouts: reports}) => ({
  code: take(count, code),
  ratouts: take(ratouts, reports),
}));

export const getAllReviews = calling('wexaGetAllReviews', ({reviewList}) => ({
  reviewList: rowsOf(reviewList).map(Review.fromCloudFuncResult),
}));
