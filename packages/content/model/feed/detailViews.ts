import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import {timeOf} from '@/packages/user/times';
import {
  type CommentBaseInfo,
  commentBaseInfoById,
  commentIdsByParentId,
  getSortedCommentIds,
} from '../comment/selectors';
import type {Article, ArticleFields} from '../records/feed/Article';
import type {Feed} from '../records/feed/Feed';
import type {ReviewFields} from '../records/feed/Review';
import {formatMinute} from '../utils/dateFormat';
import type {PlainForm} from '../utils/plainForm';
import {remembered} from '../utils/remembered';
import {draftOf} from './drafts';
import {articleById, feedById, getSortedReviewIds, reviewById} from './lookups';
import {detailOf, feedFlags, infoOf, type PlainFeed, viewerFlags} from './views';

const COMMENTS_SHOWN = 3;

type PlainArticle = PlainForm<ArticleFields>;
type PlainReview = PlainForm<ReviewFields>;

/** How views are kept between calls, and which part of a comment they show. */
export interface Views<C extends object> {
  keep<T extends object>(name: string, id: string | undefined, owner: object, from: unknown[], build: () => T): T;
  comment(state: RootState, id: string): C;
}

const authorFields = (state: RootState, creatorId: string | undefined) => {
  const creator = infoOf(state, creatorId);
  return {
    creator,
    creatorDetail: detailOf(state, creatorId),
    ...(creator.id && {avatar: creator.avatar, nickname: creator.nickname}),
  };
};

const viewerFields = (state: RootState) => {
  const viewerId = activeUserId(state);
  return viewerId ? {activeUserInfo: infoOf(state, viewerId)} : {};
};

function buildReview<C>(state: RootState, id: string | undefined, comments: C[]) {
  const review = reviewById(state, id);
  const {articleId, creatorId, parent, pubTime, createdAt, commentCount} = review;
  const content = articleId ? articleById(state, articleId).content : '';
  return {
    ...authorFields(state, creatorId),
    ...plain<PlainReview>(review),
    content,
    // without an article there is nothing more to load: the score is all
    hasContent: !articleId || Boolean(content),
    feedId: parent,
    formatPubTime: formatMinute(pubTime || createdAt),
    ...viewerFields(state),
    ...viewerFlags(activeUserId(state), review),
    moreCommentFlag: commentCount > COMMENTS_SHOWN,
    comments,
  };
}

/** A review with its newest comments, the oldest of them first. */
export function reviewDetail<C extends object>(views: Views<C>, state: RootState, id?: string, platform?: string) {
  const review = reviewById(state, id);
  const newest = getSortedCommentIds(state, commentIdsByParentId(state, id));
  const shown = (platform === 'web' ? newest : newest.slice(0, COMMENTS_SHOWN)).reverse();
  const comments = shown.map(commentId => views.comment(state, commentId));
  const viewer = activeUserId(state);
  const from = [articleById(state, review.articleId), viewer, infoOf(state, viewer), ...comments];
  const author = [infoOf(state, review.creatorId), detailOf(state, review.creatorId)];
  return views.keep('ReviewDetailById', id, review, [review, ...author, ...from], () =>
    buildReview(state, id, comments),
  );
}

/** The viewer's own text that isn't published: the one that waits on this device, else the backend's. */
function unpublishedText(state: RootState, {id, draftArticleId}: Feed): Article | undefined {
  const viewer = activeUserId(state);
  const local = draftOf(state.feed.draftById, id);
  const isWaiting = local && !local.syncFlag && local.userId === viewer;
  const text = articleById(state, isWaiting ? local.articleId : draftArticleId);
  return text.id && (isWaiting || !text.creatorId || text.creatorId === viewer) ? text : undefined;
}

/** A version of a feed's text with whoever wrote it. */
function versionOf(views: Views<object>, state: RootState, feedId: string | undefined, articleId: string | undefined) {
  const feed = feedById(state, feedId);
  const article = articleById(state, articleId);
  const creator = infoOf(state, article.creatorId);
  const isAuthor = article.creatorId === feed.creatorId;
  const isCurrVersion = articleId === feed.articleId;
  return views.keep('version', articleId, article, [article, creator, isAuthor, isCurrVersion], () => ({
    article: plain<PlainArticle>(article),
    creator,
    isAuthor,
    isCurrVersion,
  }));
}

type Version = ReturnType<typeof versionOf>;
type FeedWithVersions = Omit<PlainFeed, 'articles'> & {articles: Version[]};

function buildFeed<R extends {score: number; hasContent: boolean}>(
  state: RootState,
  id: string | undefined,
  reviews: R[],
  articles: Version[],
  current: Version,
) {
  const feed = feedById(state, id);
  const {creatorId} = feed;
  const viewerId = activeUserId(state);
  const {article, creator, isAuthor} = current;
  return {
    ...authorFields(state, creatorId),
    ...(feed.id ? {...plain<PlainFeed>(feed), articles} : ({} as Partial<FeedWithVersions>)),
    tags: feed.tags,
    content: article.content,
    ...feedFlags(viewerId, feed),
    ...viewerFields(state),
    ...(viewerId && {activeUserDetail: detailOf(state, viewerId)}),
    reviews,
    actualReviewCount: reviews.filter(review => review.hasContent).length,
    totalScore: reviews.reduce((sum, review) => sum + review.score, 0),
    draft: plain<PlainArticle | undefined>(unpublishedText(state, feed)),
    currArticle: {article, creator, isAuthor},
  };
}

/** The page of an article: text, versions, and the reviews with their newest comments. */
export function feedDetail<C extends object>(views: Views<C>, state: RootState, id?: string, platform?: string) {
  const feed = feedById(state, id);
  const {creatorId, articleId} = feed;
  const viewer = activeUserId(state);

  const details = getSortedReviewIds(state, feed.reviews).map(each => reviewDetail(views, state, each, platform));
  const reviews = views.keep('reviews', id, feed.reviews, details, () => details);
  const versions = feed.articles.toArray().map(each => versionOf(views, state, id, each));
  const articles = views.keep('versions', id, feed.articles, versions, () =>
    [...versions].sort((one, other) => (timeOf(other.article.createdAt) || 0) - (timeOf(one.article.createdAt) || 0)),
  );
  const current = versionOf(views, state, id, articleId);

  const people = [creatorId, viewer].flatMap(each => [infoOf(state, each), detailOf(state, each)]);
  const from = [feed, viewer, ...people, unpublishedText(state, feed), reviews, articles, current];
  return views.keep('FeedDetailById', id, feed, from, () => buildFeed(state, id, reviews, articles, current));
}

const kept = new Map<string, ReturnType<typeof remembered<any>>>();

/** Views that live as long as the record which they show. */
const shared: Views<CommentBaseInfo> = {
  keep(name, _id, owner, from, build) {
    const keeper = kept.get(name) ?? remembered<any>();
    kept.set(name, keeper);
    return keeper(owner, from, build);
  },
  comment: commentBaseInfoById,
};

export const reviewDetailById = (state: RootState, id: string | undefined, platform?: string) =>
  reviewDetail(shared, state, id, platform);
export const feedDetailById = (state: RootState, id: string | undefined, platform?: string) =>
  feedDetail(shared, state, id, platform);

export type ReviewDetail = ReturnType<typeof reviewDetailById>;
export type FeedDetail = ReturnType<typeof feedDetailById>;
