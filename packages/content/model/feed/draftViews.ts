import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import type {DraftFields} from '../records/feed/Draft';
import type {RemoteDraft} from '../records/feed/FeedState';
import type {AtUser} from '../records/feed/Review';
import {type ReviewDetail, reviewDetailById} from './detailViews';
import {draftsIn, remoteCopyOf} from './drafts';
import {articleById, draftById, feedById, reviewById} from './lookups';
import {userDetailOf, userInfoOf} from './views';

interface Text {
  title?: string;
  abstract?: string;
  content?: string;
  cover?: string;
  wordCount?: number;
}

const textOf = ({title, abstract, content, cover, wordCount}: Text) => ({title, abstract, content, cover, wordCount});

export const draftDetailInfoById = memoized((state, draftId?: string) => {
  const draft = draftById(state, draftId);
  const article = articleById(state, draft.articleId);
  return {
    ...plain<DraftFields>(draft),
    ...textOf(article),
    tags: article.tags,
    privacy: feedById(state, draft.feedId).privacy,
  };
});

interface ParentFields {
  privacy?: boolean;
  pubTime?: string;
  tags?: string[];
  ctrbTags?: string[];
  category?: string;
  subCategory?: string;
  isGlobal?: boolean;
  relatedActivityId?: string;
  creatorId?: string;
}

/** The fields that a draft takes from its feed. */
const parentOf = (state: RootState, feed: ParentFields = {}) => ({
  privacy: feed.privacy ?? false,
  pubTime: feed.pubTime,
  tags: feed.tags ?? [],
  ctrbTags: feed.ctrbTags ?? [],
  category: feed.category,
  subCategory: feed.subCategory,
  isGlobal: feed.isGlobal,
  relatedActivityId: feed.relatedActivityId,
  feedCreator: userInfoOf(state, feed.creatorId),
  feedCreatorDetail: userDetailOf(state, feed.creatorId),
});

const NO_TEXT = {title: '暂无标题', abstract: '', content: '', cover: '', wordCount: 0};

function remoteDraftOf(state: RootState, {draft, status}: RemoteDraft) {
  const parent = parentOf(state, status.feed);
  return {
    ...plain<DraftFields>(draft),
    ...(status.article ? textOf(status.article) : NO_TEXT),
    ...parent,
    isGlobal: parent.isGlobal ?? false,
  };
}

/** A draft as the list of drafts shows it. In a conflict, `remoteDraft` is the backend's version. */
export const feedDraftDetailInfoById = memoized((state, draftId?: string) => {
  const draft = draftById(state, draftId);
  const remote = remoteCopyOf(state.feed.draftById, draftId);
  return {
    ...plain<DraftFields>(draft),
    ...textOf(articleById(state, draft.articleId)),
    ...parentOf(state, feedById(state, draft.feedId)),
    ...(remote?.draft && remote.status && {hasRemoteDraft: true, remoteDraft: remoteDraftOf(state, remote)}),
  };
});

export type FeedDraftDetail = ReturnType<typeof feedDraftDetailInfoById>;

interface ReviewDraft extends DraftFields {
  reviewScore: number;
  atUsers: AtUser[];
  content?: string;
}

/** The current user's draft of a review of this feed. */
export const getFeedReviewDraft = memoized((state, feedId: string): ReviewDraft | undefined => {
  const viewerId = activeUserId(state);
  const draft = draftsIn(state.feed.draftById).find(
    each => each.feedId === feedId && each.draftType === 'review' && each.userId === viewerId,
  );
  if (!draft) return undefined;
  const review = reviewById(state, draft.draftId);
  return {
    ...plain<DraftFields>(draft),
    reviewScore: review.score,
    atUsers: draft.atUsers ?? plain(review.atUsers),
    content: articleById(state, draft.articleId).content,
  };
});

export function getUserFeedReview(state: RootState, feedId: string, userId?: string): ReviewDetail | undefined {
  const id = feedById(state, feedId).reviews.find(each => reviewById(state, each).creatorId === userId);
  return id && userId ? reviewDetailById(state, id) : undefined;
}

interface ReviewState {
  reviewDraftContent: string;
  reviewScore: number;
  hasReview: boolean;
  atUsers: AtUser[];
}

/**
 * The initial state of the page for writing a review. The text is that of the draft if there is one, but the score is
 * that of the published review if there is one.
 */
export const getUserFeedReviewDetail = memoized((state, feedId: string, userId?: string): ReviewState => {
  const draft = getFeedReviewDraft(state, feedId);
  const review = getUserFeedReview(state, feedId, userId);
  const written = draft ?? review;
  return {
    reviewDraftContent: written?.content ?? '',
    reviewScore: review?.score ?? draft?.reviewScore ?? 0,
    hasReview: Boolean(review),
    atUsers: written?.atUsers ?? [],
  };
});
