import {timeOf} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import {type Plain, plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import {commentBaseInfoById, commentIdsByParentId, getSortedCommentIds} from '../comment/selectors';
import type {Article, ArticleFields} from '../records/feed/Article';
import type {Feed} from '../records/feed/Feed';
import type {ReviewFields} from '../records/feed/Review';
import {formatDateTime} from '../utils/dateFormat';
import {draftWithId} from './drafts';
import {articleById, feedById, getSortedReviewIds, reviewById} from './lookups';
import {feedFlags, type PlainFeed, userDetailOf, userInfoOf, viewerFlags} from './views';

const COMMENTS_SHOWN = 3;

type PlainArticle = Plain<ArticleFields>;
type PlainReview = Plain<ReviewFields>;

const authorFields = (state: RootState, creatorId: string | undefined) => {
  const creator = userInfoOf(state, creatorId);
  return {
    creator,
    creatorDetail: userDetailOf(state, creatorId),
    ...(creator.id && {avatar: creator.avatar, nickname: creator.nickname}),
  };
};

const viewerFields = (state: RootState) => {
  const viewerId = activeUserId(state);
  return viewerId ? {activeUserInfo: userInfoOf(state, viewerId)} : {};
};

/** The current user's unpublished text of a feed: the unsaved one on this device, or else the backend's draft. */
function unpublishedText(state: RootState, {id, draftArticleId}: Feed): Article | undefined {
  const viewer = activeUserId(state);
  const local = draftWithId(state.feed.draftById, id);
  const isWaiting = local && !local.syncFlag && local.userId === viewer;
  const text = articleById(state, isWaiting ? local.articleId : draftArticleId);
  return text.id && (isWaiting || !text.creatorId || text.creatorId === viewer) ? text : undefined;
}

/** A version of a feed's text, with its author. */
function versionOf(state: RootState, feed: Feed, articleId: string | undefined) {
  const article = articleById(state, articleId);
  return {
    article: plain<PlainArticle>(article),
    creator: userInfoOf(state, article.creatorId),
    isAuthor: article.creatorId === feed.creatorId,
    isCurrVersion: articleId === feed.articleId,
  };
}

type Version = ReturnType<typeof versionOf>;
type FeedWithVersions = Omit<PlainFeed, 'articles'> & {articles: Version[]};

const writtenAt = ({article}: Version) => timeOf(article.createdAt) || 0;

/** Creates the selectors for the pages of articles and reviews. `commentOf` selects one comment for these pages. */
export function createDetailSelectors<C extends object>(commentOf: (state: RootState, commentId: string) => C) {
  /** A review with its newest comments, sorted oldest first. */
  const reviewDetail = memoized((state, id?: string, platform?: string) => {
    const review = reviewById(state, id);
    const {articleId, creatorId, parent, pubTime, createdAt, commentCount} = review;
    const content = articleId ? articleById(state, articleId).content : '';
    const newest = getSortedCommentIds(state, commentIdsByParentId(state, id));
    const shown = (platform === 'web' ? newest : newest.slice(0, COMMENTS_SHOWN)).reverse();
    return {
      ...authorFields(state, creatorId),
      ...plain<PlainReview>(review),
      content,
      // also true for a review without an article, although its `content` is empty
      hasContent: !articleId || Boolean(content),
      feedId: parent,
      formatPubTime: formatDateTime(pubTime || createdAt),
      ...viewerFields(state),
      ...viewerFlags(activeUserId(state), review),
      moreCommentFlag: commentCount > COMMENTS_SHOWN,
      comments: shown.map(commentId => commentOf(state, commentId)),
    };
  });

  /** An article with its text, its versions, and its reviews with their newest comments. */
  const feedDetail = memoized((state, id?: string, platform?: string) => {
    const feed = feedById(state, id);
    const viewerId = activeUserId(state);
    const reviews = getSortedReviewIds(state, feed.reviews).map(each => reviewDetail(state, each, platform));
    const {isCurrVersion: _, ...currArticle} = versionOf(state, feed, feed.articleId);
    const articles = feed.articles
      .toArray()
      .map(each => versionOf(state, feed, each))
      .sort((one, other) => writtenAt(other) - writtenAt(one));
    return {
      ...authorFields(state, feed.creatorId),
      ...(feed.id ? {...plain<PlainFeed>(feed), articles} : ({} as Partial<FeedWithVersions>)),
      tags: feed.tags,
      content: currArticle.article.content,
      ...feedFlags(viewerId, feed),
      ...viewerFields(state),
      ...(viewerId && {activeUserDetail: userDetailOf(state, viewerId)}),
      reviews,
      actualReviewCount: reviews.filter(review => review.hasContent).length,
      totalScore: reviews.reduce((sum, review) => sum + review.score, 0),
      draft: plain<PlainArticle | undefined>(unpublishedText(state, feed)),
      currArticle,
    };
  });
  return {reviewDetail, feedDetail};
}

export const {reviewDetail: reviewDetailById, feedDetail: feedDetailById} = createDetailSelectors(commentBaseInfoById);

export type ReviewDetail = ReturnType<typeof reviewDetailById>;
