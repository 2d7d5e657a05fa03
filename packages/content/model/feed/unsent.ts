import {type List, Map} from 'immutable';
import type {AccountChange} from '@/packages/common/actions';
import type {Draft} from '../records/feed/Draft';
import type {Feed} from '../records/feed/Feed';
import {type AuthorTexts, FeedState} from '../records/feed/FeedState';
import {draftsIn, unsavedArticleIds} from './drafts';

type Ids = (string | undefined)[];

const pick = <T extends Map<string, any>>(table: T, ids: Ids): T => table.filter((_, id) => ids.includes(id)) as T;

/** Drafts with their articles, feeds and reviews, which are needed to continue or publish them. */
const withRelatedRecords = (state: AuthorTexts, drafts: List<Draft>): AuthorTexts => ({
  draftById: Map(drafts.map(draft => [draft.draftId!, draft])),
  feedById: pick(state.feedById, drafts.map(({feedId}) => feedId).toArray()),
  reviewById: pick(state.reviewById, drafts.map(({draftId}) => draftId).toArray()),
  articleById: pick(state.articleById, drafts.map(({articleId}) => articleId).toArray()),
});

const join = (stored: AuthorTexts, added: AuthorTexts): AuthorTexts => ({
  draftById: stored.draftById.merge(added.draftById),
  feedById: stored.feedById.merge(added.feedById),
  reviewById: stored.reviewById.merge(added.reviewById),
  articleById: stored.articleById.merge(added.articleById),
});

/** Adds the unsaved texts to `unsent`, by author. */
const unsentByAuthor = (state: FeedState): FeedState['unsent'] =>
  draftsIn(state.draftById)
    .filter(draft => !draft.syncFlag)
    .toList()
    .groupBy(draft => draft.userId ?? state.writer ?? '')
    .reduce((unsent, drafts, writer) => {
      const texts = withRelatedRecords(state, drafts);
      return unsent.update(writer, stored => (stored ? join(stored, texts) : texts));
    }, state.unsent);

/** Whether everybody may read a feed and see its author. */
const isPublic = ({articleId, active, privacy, anonymousFlag, category, subCategory, homeworkOwners}: Feed) =>
  Boolean(articleId) &&
  active === 1 &&
  !privacy &&
  !anonymousFlag &&
  category !== 'noticeFeed' &&
  subCategory !== 'homework' &&
  homeworkOwners.isEmpty();

/** The part of the slice that a visitor may see. */
function publicPart(state: FeedState): FeedState {
  const feedById = state.feedById
    .filter(isPublic)
    .map(feed => feed.remove('draftArticleId').remove('contributeRecords'));
  const reviewById = state.reviewById
    .filter(({parent}, id) => feedById.get(parent ?? '')?.reviews.includes(id))
    .map(review => review.remove('draftArticleId'));
  const published = new Set([...feedById.values(), ...reviewById.values()].map(({articleId}) => articleId));
  for (const id of unsavedArticleIds(state.draftById)) published.delete(id);
  return new FeedState({
    feedById,
    reviewById,
    articleById: state.articleById.filter((_, id) => published.has(id)),
    likeInfosByFeedId: state.likeInfosByFeedId.filter((_, id) => feedById.has(id)),
  });
}

/**
 * Moves unsaved texts to `unsent` when their author signs out, and back when he signs in. Of all other data, only those
 * that everybody may see stay after a sign-out.
 */
export function handleAccountChange(state: FeedState, {previousUser, nextUser}: AccountChange): FeedState {
  const unsent = unsentByAuthor(state);
  const open = (previousUser === undefined ? state.remove('draftById') : publicPart(state)).set('writer', nextUser);
  const own = unsent.get(nextUser ?? '');
  return own && nextUser
    ? open.merge({...join(open, own), unsent: unsent.remove(nextUser)})
    : open.set('unsent', unsent);
}

/** Applies an action to the texts of a user who has signed out: a late response, or his last change. */
export function reduceForAuthor(state: FeedState, writer: string, reduce: (texts: FeedState) => FeedState): FeedState {
  const texts = reduce(new FeedState({...state.unsent.get(writer), writer}));
  const left = unsentByAuthor(texts).get(writer);
  return state.set('unsent', left ? state.unsent.set(writer, left) : state.unsent.remove(writer));
}
