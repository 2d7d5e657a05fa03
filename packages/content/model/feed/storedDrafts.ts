import type {Handlers} from '@/packages/common/actions';
import {plain} from '@/packages/common/plain';
import {Article, type ArticleFields, ArticleProps} from '../records/feed/Article';
import {Draft, type DraftFields, DraftProps} from '../records/feed/Draft';
import {Feed, type FeedFields, FeedRecordProps} from '../records/feed/Feed';
import type {AuthorTexts, FeedState} from '../records/feed/FeedState';
import type {Review, ReviewFields} from '../records/feed/Review';
import {transformObject} from '../utils/listHelpers';
import {patchRecord} from './changes';
import {draftsIn, findDraft, localVersionOf, storeDraft} from './drafts';
import {storeConflict} from './localDrafts';

/**
 * A draft with its article, feed and review. The device stores them together, so that the text survives the loss of
 * other data.
 */
export interface StoredDraft {
  draft: Draft | Partial<DraftFields>;
  article?: Article | Partial<ArticleFields>;
  feed?: Feed | Partial<FeedFields>;
  review?: Review | Partial<ReviewFields>;
}

const draftsOf = ({draftById, articleById, feedById, reviewById}: AuthorTexts) =>
  [...draftsIn(draftById).values()].map(draft => ({
    draft,
    article: articleById.get(draft.articleId ?? ''),
    feed: feedById.get(draft.feedId ?? ''),
    review: reviewById.get(draft.draftId ?? ''),
  }));

/** The unsaved texts of users who have signed out. */
export const draftsOfSignedOutUsers = ({unsent}: FeedState) => [...unsent.values()].flatMap(draftsOf);

/** The texts of all users on this device. */
export const storedDrafts = (state: FeedState) => [...draftsOf(state), ...draftsOfSignedOutUsers(state)];

/**
 * Restores a text that was saved on the device. If the store already has this text, that version is newer and stays,
 * unless only the restored version has unsaved changes.
 */
function restoreStoredDraft(state: FeedState, {draft: saved, article, feed, review}: StoredDraft): FeedState {
  const draft = new Draft(transformObject(plain(saved), DraftProps));
  const {draftId, textId = draftId, savedAt, publishedId} = draft;
  const stored = findDraft(state.draftById, textId) ?? findDraft(state.draftById, draftId);
  // an empty text doesn't count as unsaved: it is never sent, and would block the restored text forever
  const isUnsaved = stored && !stored.syncFlag && localVersionOf(state, stored).words.trim();
  if (stored && (draft.syncFlag || isUnsaved)) return state;
  let next = storeConflict(state, stored, {baseVersion: {savedAt, publishedId}, article: article ?? {}});
  // the store may have newer data of a published feed
  if (feed?.id && !next.feedById.get(feed.id)?.articleId) {
    next = next.setIn(['feedById', feed.id], new Feed(transformObject(plain(feed), FeedRecordProps)));
  }
  if (article?.id) {
    next = next.setIn(['articleById', article.id], new Article(transformObject(plain(article), ArticleProps)));
  }
  return storeDraft(patchRecord(next, 'reviewById', review), draft);
}

export const storedDraftHandlers: Handlers<FeedState> = {
  RESTORE_DRAFTS: (state, {texts}) => texts.reduce(restoreStoredDraft, state),
};
