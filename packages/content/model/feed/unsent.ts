import {type List, Map} from 'immutable';
import type {AccountChange} from '@/packages/common/actions';
import type {Draft} from '../records/feed/Draft';
import type {Feed} from '../records/feed/Feed';
import {FeedState, type Texts} from '../records/feed/FeedState';
import {draftsIn, unsavedTexts} from './drafts';

type Ids = (string | undefined)[];

const pick = <T extends Map<string, any>>(table: T, ids: Ids): T => table.filter((_, id) => ids.includes(id)) as T;

/** Drafts with the texts, feeds and reviews that belong to them: without these nobody could go on or publish. */
const withTheirs = (state: Texts, drafts: List<Draft>): Texts => ({
  draftById: Map(drafts.map(draft => [draft.draftId!, draft])),
  feedById: pick(state.feedById, drafts.map(({feedId}) => feedId).toArray()),
  reviewById: pick(state.reviewById, drafts.map(({draftId}) => draftId).toArray()),
  articleById: pick(state.articleById, drafts.map(({articleId}) => articleId).toArray()),
});

const join = (held: Texts, added: Texts): Texts => ({
  draftById: held.draftById.merge(added.draftById),
  feedById: held.feedById.merge(added.feedById),
  reviewById: held.reviewById.merge(added.reviewById),
  articleById: held.articleById.merge(added.articleById),
});

/** Puts the texts that aren't sent where only their writer finds them again. */
const putAway = (state: FeedState): FeedState['unsent'] =>
  draftsIn(state.draftById)
    .filter(draft => !draft.syncFlag)
    .toList()
    .groupBy(draft => draft.userId ?? state.writer ?? '')
    .reduce((unsent, drafts, writer) => {
      const texts = withTheirs(state, drafts);
      return unsent.update(writer, held => (held ? join(held, texts) : texts));
    }, state.unsent);

/** Whether everybody may read a feed, and may know whose it is. */
const isPublic = ({articleId, active, privacy, anonymousFlag, category, subCategory, homeworkOwners}: Feed) =>
  Boolean(articleId) &&
  active === 1 &&
  !privacy &&
  !anonymousFlag &&
  category !== 'noticeFeed' &&
  subCategory !== 'homework' &&
  homeworkOwners.isEmpty();

/** What everybody may read of the slice, as a visitor would have it. */
function publicPart(state: FeedState): FeedState {
  const feedById = state.feedById
    .filter(isPublic)
    .map(feed => feed.remove('draftArticleId').remove('contributeRecords'));
  const reviewById = state.reviewById
    .filter(({parent}, id) => feedById.get(parent ?? '')?.reviews.includes(id))
    .map(review => review.remove('draftArticleId'));
  const published = new Set([...feedById.values(), ...reviewById.values()].map(({articleId}) => articleId));
  for (const id of unsavedTexts(state.draftById)) published.delete(id);
  return new FeedState({
    feedById,
    reviewById,
    articleById: state.articleById.filter((_, id) => published.has(id)),
    likeInfosByFeedId: state.likeInfosByFeedId.filter((_, id) => feedById.has(id)),
  });
}

/** Unsent texts wait for their writer; of what else he read, that stays which everybody may read. */
export function changeAccount(state: FeedState, {left, came}: AccountChange): FeedState {
  const unsent = putAway(state);
  const open = (left === undefined ? state.remove('draftById') : publicPart(state)).set('writer', came);
  const own = unsent.get(came ?? '');
  return own && came ? open.merge({...join(open, own), unsent: unsent.remove(came)}) : open.set('unsent', unsent);
}

/** Lets a writer's texts have an answer that comes, or a last change that he made, after he has left. */
export function reduceElsewhere(state: FeedState, writer: string, reduce: (texts: FeedState) => FeedState): FeedState {
  const texts = reduce(new FeedState({...state.unsent.get(writer), writer}));
  const left = putAway(texts).get(writer);
  return state.set('unsent', left ? state.unsent.set(writer, left) : state.unsent.remove(writer));
}
