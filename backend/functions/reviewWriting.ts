import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {groupsManagedBy} from '../groups/members';
import {feedLink} from '../links';
import {notifyMentioned} from '../notices/notices';
import {notifyOfReview} from '../notices/reactions';
import {earn} from '../people/points';
import {isAllowed} from '../people/roles';
import {editsGroupOfFeed, isAuthor, requireFeed} from '../writing/access';
import {scoreOf} from '../writing/counts';
import {removeReview} from '../writing/removal';
import {rawArticle, rawFeed, rawReview} from '../writing/responses';
import {createText, saveDraftText} from '../writing/texts';
import {postTimelineEntry} from '../writing/timeline';
import type {Handlers} from './handlers';

/** Allows users with the permission REVIEW_ARTICLE and editors of the article's groups, but never its author. */
function requireReviewer(context: Context, feed: Row<'Feed'>) {
  const mayReview = editsGroupOfFeed(context, feed) || isAllowed(context.db, context.me, 'REVIEW_ARTICLE');
  if (isAuthor(context, feed) || !mayReview) fail(403);
}

const isScore = (score: number) => Number.isInteger(score) && score >= 1 && score <= 5;

/** Deletes the draft of a review, and the review itself if it was never published. */
export function dropReviewDraft(db: Database, {objectId, article, draft}: Row<'Review'>) {
  if (!article) return removeReview(db, objectId);
  if (draft) db.remove('Article', draft);
  db.update('Review', objectId, {draft: undefined});
}

export const reviewWritingFunctions = {
  wexaPostReview({feedId, operType, content, abstract, reviewScore, atUsers, repostFlag}, context) {
    const {db} = context;
    const me = context.requireMe();
    const creator = me.objectId;
    const feed = requireFeed(context, feedId);
    requireReviewer(context, feed);
    if (!isScore(reviewScore) || content.length > MAX_LENGTHS.review) fail(403);
    const existing = db.first('Review', {parent: feedId, creator});
    const isNew = !existing?.article;
    const text = createText(db, {content, abstract, wordCount: content.length, atUsers, creator});
    if (existing?.draft) db.remove('Article', existing.draft);
    // an update keeps the stars; a "create" replaces those of an earlier try whose response was lost
    const score = isNew || operType === 'create' ? reviewScore : existing.score;
    const runs = isNew ? groupsManagedBy(db, creator) : existing.runs;
    const fields = {article: text.objectId, draft: undefined, score, runs, atUsers};
    const review = existing
      ? db.update('Review', existing.objectId, isNew ? {...fields, pubTime: text.createdAt} : fields)
      : db.create('Review', {...fields, parent: feedId, creator, pubTime: text.createdAt});
    // also notify the author when a review that had only stars gets its text
    if (isNew || (content && !db.get('Article', existing.article)?.content))
      notifyOfReview(db, {...review, pubTime: text.createdAt});
    const reviewReference = {id: review.objectId, type: 'review', parentId: feedId, parentType: 'feed'} as const;
    const before = isNew ? [] : existing.atUsers.map(({id}) => id);
    const mentioned = atUsers.filter(({id}) => !before.includes(id));
    notifyMentioned(context, mentioned, feedLink(feed), reviewReference);
    // a repeated request must not forward the article twice
    const forward = {content: feedId, type: 'reviewAndRepostFeed', source: creator, message: abstract};
    if (repostFlag && !feed.privacy && !db.first('Status', forward)) {
      postTimelineEntry(db, 'reviewAndRepostFeed', feedId, creator, {message: abstract, atUsers});
    }
    return {
      review: rawReview(context, review),
      article: rawArticle(context, text.objectId),
      feed: rawFeed(context, feed),
      point: earn(context, 'postReview', feedId),
    };
  },

  wexaDeleteReview({reviewId}, {db, requireMe}) {
    const me = requireMe();
    const {creator, parent} = db.getOrThrow('Review', reviewId);
    if (creator !== me.objectId && !isAllowed(db, me, 'DELETE_REVIEW')) fail(403);
    removeReview(db, reviewId);
    return {score: scoreOf(db, parent).score};
  },

  wexaPostReviewDraft({feedId, content, abstract, reviewScore: score, atUsers}, context) {
    const {db} = context;
    const creator = context.requireMe().objectId;
    requireFeed(context, feedId);
    const existing = db.first('Review', {parent: feedId, creator});
    const text = saveDraftText(db, existing?.draft, {content, abstract, wordCount: content.length, atUsers, creator});
    const draft = text.objectId;
    const review = existing
      ? db.update('Review', existing.objectId, existing.article ? {draft} : {draft, score, atUsers})
      : db.create('Review', {parent: feedId, creator, draft, score, atUsers, pubTime: text.createdAt});
    return {review: rawReview(context, review, true), article: rawArticle(context, draft)};
  },

  wexaFetchFeedReviewDraft({feedId}, context) {
    const {db, requireMe} = context;
    const review = db.first('Review', {parent: feedId, creator: requireMe().objectId});
    if (!review?.draft) return {};
    return {review: rawReview(context, review, true), article: rawArticle(context, review.draft)};
  },
} satisfies Handlers;
