import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {ArticleReport} from '@/packages/common/contract/feeds';
import {getIdArray} from '@/packages/common/objectIds';
import {
  anything,
  array,
  count,
  flag,
  number,
  object,
  parse,
  parseRequired,
  rowsOf,
  text,
  textOrEmpty,
  texts,
  timeOrEmpty,
} from '@/packages/common/schemas';
import {Comment} from '../model/records/comment';
import {Article} from '../model/records/feed/Article';
import {Feed, feedGroupRecord} from '../model/records/feed/Feed';
import {Review} from '../model/records/feed/Review';

// the backend counts each call as one reading of the text
export const fetchFeedContent = Object.assign(createCacheableCall('wexaFetchFeedContent'), {isCounted: true});
export const fetchFeedContentSimple = createCacheableCall('wexaFetchFeedContentSimple');
export const fetchFeedReviews = createCacheableCall('wexaFetchFeedReviews');

export function parseIncomingFeedContent(answer: AnswerOf<'wexaFetchFeedContent'>) {
  const {feed, currArticle, draft, likeUsers, favUsers, creator, creatorDetail, point} = answer;
  return {
    feed: Feed.fromCloudFuncResult(parseRequired(anything, feed)),
    currArticle: Article.fromCloudFuncResult(currArticle),
    likeUsers: texts.read(likeUsers),
    favUsers: texts.read(favUsers),
    creator,
    creatorDetail,
    point: parse(count, point),
    ...(draft && {draft: Article.fromCloudFuncResult(draft)}),
  };
}

export const parseIncomingFeedContentSimple = ({feed, currArticle}: AnswerOf<'wexaFetchFeedContentSimple'>) => ({
  feed: Feed.parseFeedPureObj(parseRequired(anything, feed)),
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

/** Older backends return the bare list of records. */
export const fetchFeedContributeGroups = createCacheableCall('wexaFetchFeedContributeGroups', answer => {
  const isList = !('datas' in answer);
  return {
    recordList: parse(array(feedGroupRecord), isList ? rowsOf(answer) : answer.datas),
    hasWriteReviewPerm: !isList && parse(flag, answer.hasWriteReviewPerm),
    hasGroupRecordPermission: !isList && parse(flag, answer.hasGroupRecordButtonPermission),
  };
});

export const incrFeedReadCount = createCloudCall('wexaIncrFeedReadCount', ({readCount}) => ({
  readCount: parseRequired(number, readCount),
}));

const ratouts = array(
  object<ArticleReport>({
    metadataId: textOrEmpty,
    approving: flag,
    approverName: text,
    type: textOrEmpty,
    typeLabel: textOrEmpty,
    reason: textOrEmpty,
    createdAt: timeOrEmpty,
  }),
);

export const fetchFeedRatout = createCloudCall('wexaFetchFeedRatout', ({code, ratouts: reports}) => ({
  code: parse(count, code),
  ratouts: parse(ratouts, reports),
}));

/** Returns the newest reviews of all feeds. */
export const getAllReviews = createCloudCall('wexaGetAllReviews', ({reviewList}) => ({
  reviewList: rowsOf(reviewList).map(Review.fromCloudFuncResult),
}));
