import type {Handlers} from '@/packages/common/actions';
import {plain} from '@/packages/common/plain';
import {Article, type ArticleFields, ArticleProps} from '../records/feed/Article';
import {Draft, type DraftFields, DraftProps} from '../records/feed/Draft';
import {Feed, type FeedFields, FeedRecordProps} from '../records/feed/Feed';
import type {FeedState, Texts} from '../records/feed/FeedState';
import type {Review, ReviewFields} from '../records/feed/Review';
import {transformObject} from '../utils/listHelpers';
import {patch} from './changes';
import {draftsIn, findDraft, hereOf, storeDraft} from './drafts';
import {keepUnseen} from './localDrafts';

/** A draft with all that belongs to it, as the device keeps it: in one piece, whatever else is lost. */
export interface KeptText {
  draft: Draft | Partial<DraftFields>;
  article?: Article | Partial<ArticleFields>;
  feed?: Feed | Partial<FeedFields>;
  review?: Review | Partial<ReviewFields>;
}

const textsIn = ({draftById, articleById, feedById, reviewById}: Texts) =>
  [...draftsIn(draftById).values()].map(draft => ({
    draft,
    article: articleById.get(draft.articleId ?? ''),
    feed: feedById.get(draft.feedId ?? ''),
    review: reviewById.get(draft.draftId ?? ''),
  }));

/** What waits for those who wrote it. */
export const unsentTexts = ({unsent}: FeedState) => [...unsent.values()].flatMap(textsIn);

/** Whatever anybody has begun on this device. */
export const keptTexts = (state: FeedState) => [...textsIn(state), ...unsentTexts(state)];

/** What this run holds is newer, unless only the kept one has changes that the backend lacks. */
function restoreText(state: FeedState, {draft: kept, article, feed, review}: KeptText): FeedState {
  const draft = new Draft(transformObject(plain(kept), DraftProps));
  const {draftId, textId = draftId, savedAt, publishedId} = draft;
  const held = findDraft(state.draftById, textId) ?? findDraft(state.draftById, draftId);
  // one without a word never goes out, and would hide the other for ever
  const isUnsaved = held && !held.syncFlag && hereOf(state, held).words.trim();
  if (held && (draft.syncFlag || isUnsaved)) return state;
  let next = keepUnseen(state, held, {basis: {savedAt, publishedId}, article: article ?? {}});
  // what readers know of a published one may be newer here
  if (feed?.id && !next.feedById.get(feed.id)?.articleId) {
    next = next.setIn(['feedById', feed.id], new Feed(transformObject(plain(feed), FeedRecordProps)));
  }
  if (article?.id) {
    next = next.setIn(['articleById', article.id], new Article(transformObject(plain(article), ArticleProps)));
  }
  return storeDraft(patch(next, 'reviewById', review), draft);
}

export const keptTextHandlers: Handlers<FeedState> = {
  RESTORE_DRAFTS: (state, {texts}) => texts.reduce(restoreText, state),
};
