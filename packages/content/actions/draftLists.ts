import {action, type PlainAction} from '@/packages/common/actions';
import type {ParamsOf} from '@/packages/common/contract';
import {timeOf} from '@/packages/common/dateFormat';
import type {RootState} from '@/packages/common/state';
import {
  comparableTargets,
  comparableText,
  draftsIn,
  draftWithId,
  localVersionOf,
  PICKED_PICTURE_PREFIX,
  sharedNameOf,
} from '../model/feed/drafts';
import type {Draft} from '../model/records/feed/Draft';
import type {ArticleUpdate, DraftItem} from '../model/records/feed/FeedState';
import {draftSavedActions} from './storedFeedTexts';

/**
 * A user's new texts that were sent but got no response: the backend may have stored them under ids that this device
 * doesn't know.
 */
const unansweredTexts = ({feed}: RootState, userId: string) =>
  [...draftsIn(feed.draftById).values()].flatMap(draft => {
    const {words, sent, isNew} = localVersionOf(feed, draft);
    return isNew && sent && draft.userId === userId ? [{draft, words, sent}] : [];
  });

type Unanswered = ReturnType<typeof unansweredTexts>[number];

/**
 * Whether a text from the backend is the one that this device has sent. Without a `name`, title and content must be
 * equal; an equal title alone isn't enough, because many texts share one.
 */
export const isSameText = ({draft, sent}: Pick<Unanswered, 'draft' | 'sent'>, text: ArticleUpdate = {}) =>
  text.name ? text.name === sharedNameOf(draft) : Boolean(text.content) && comparableText(text) === sent.words;

/**
 * Finds the backend's draft of a text whose first save got no response. `other` is a local draft that already has the
 * id of the backend's draft, for example because another window has opened it.
 */
function findBackendDraft(unanswered: Unanswered, drafts: Iterable<DraftItem>, {feed}: RootState) {
  for (const item of drafts) {
    const other = draftWithId(feed.draftById, item.feed?.id);
    const isUnused = !other || (other.syncFlag && other.textId === other.draftId);
    if ((item.article?.name || isUnused) && isSameText(unanswered, item.article)) return {item, other};
  }
  return undefined;
}

/**
 * Copies the tags and target groups of the backend's draft if another device has changed them. A choice on this device
 * that hasn't been sent yet stays.
 */
function copyNewerTargets({feed, article}: DraftItem, userId: string, state: RootState, draft?: Draft): PlainAction[] {
  const {id: draftId, tags, ctrbTags, articleId} = feed ?? {};
  const {knownTargets = [], savedAt, feedId = '', syncFlag} = draft ?? {};
  const there = comparableTargets(feed);
  const isKnown = (!syncFlag && knownTargets.includes(there)) || timeOf(article?.updatedAt) <= timeOf(savedAt);
  if (!draftId || articleId || isKnown) return [];
  const isChosenHere = !knownTargets.includes(comparableTargets(state.feed.feedById.get(feedId)));
  return [
    action('UPDATE_DRAFT', {draftId, userId, fields: {knownTargets: [there]}}),
    ...(isChosenHere ? [] : [action('ADD_FEEDLIST_DATAS', {feeds: [{id: draftId, tags, ctrbTags}]})]),
  ];
}

/**
 * Connects local drafts whose first save got no response with the backend's drafts of the same texts, even if another
 * device has changed the backend's drafts since.
 */
function connectDrafts(drafts: DraftItem[], userId: string, state: RootState): PlainAction[] {
  const unmatched = new Set(drafts);
  return unansweredTexts(state, userId).flatMap(unanswered => {
    const {draft, words, sent} = unanswered;
    const {item, other} = findBackendDraft(unanswered, unmatched, state) ?? {};
    if (!item) return [];
    unmatched.delete(item);
    if (other && !other.syncFlag && localVersionOf(state.feed, other).words.trim()) {
      // if both local drafts have unsaved changes, `other` is saved first: see `findUnsavedDuplicate`
      if (words !== sent.words) return [];
      const {draftId, textId} = draft;
      return [
        action('DELETE_LOCAL_DRAFT', {draftId, userId}),
        action('UPDATE_DRAFT', {draftId: other.draftId!, userId, fields: {textId}}),
      ];
    }
    const there = comparableText(item.article ?? {});
    const isUnchanged = [sent.words, there].includes(words);
    const isKnown = [sent.words, words].includes(there);
    // if the text was changed both here and on another device, store only the backend's ids, so that the backend's text
    // counts as a conflict
    const answer = isUnchanged || isKnown ? item : {...item, article: {id: item.article?.id}};
    // with `isPartial` the draft still counts as unsaved: the backend may lack pictures, or the tags and groups chosen
    // last
    const isPartial =
      isKnown &&
      (words.includes(PICKED_PICTURE_PREFIX) ||
        comparableTargets(state.feed.feedById.get(draft.feedId!)) !== comparableTargets(item.feed));
    return [
      ...draftSavedActions({draft, answer, userId, sentAt: isUnchanged ? draft.updatedAt : Number.NaN, isPartial}),
      ...copyNewerTargets(item, userId, state, draft),
    ];
  });
}

/**
 * Finds another local draft that is the same text and also has unsaved changes. That draft must be saved first; the
 * author then chooses between the two.
 */
export function findUnsavedDuplicate(drafts: DraftItem[], state: RootState, textId: string): string | undefined {
  const unanswered = unansweredTexts(state, state.feed.writer ?? '').find(({draft}) => draft.textId === textId);
  return unanswered && findBackendDraft(unanswered, drafts, state)?.other?.textId;
}

/**
 * Stores a page of the backend's drafts. If it contains all of them, saved local drafts that are missing there were
 * published or deleted elsewhere, and are deleted.
 */
export function draftListActions(
  {datas: drafts, totalCnt}: {datas: DraftItem[]; totalCnt: number},
  {userId, pagingMode}: Pick<ParamsOf<'wexaGetAllDrafts'>, 'userId' | 'pagingMode'>,
  before: RootState,
  now: RootState,
): PlainAction[] {
  const isWhole = pagingMode === 'pageLoad' && drafts.length >= totalCnt;
  const listed = new Set(drafts.map(({feed}) => feed?.id));
  const gone = draftsIn(before.feed.draftById)
    .filter(
      (draft, id) =>
        draft.draftType === 'feed' && draft.syncFlag && !draft.isLocalFeed && now.feed.draftById.get(id) === draft,
    )
    // a draft whose publication got no response stays: its page must still find out whether the article was published
    .filter((draft, id) => draft.userId === userId && !draft.sent && !listed.has(id));
  return [
    ...connectDrafts(drafts, userId, now),
    action('ADD_DRAFTLIST_DATAS', {userId, drafts}),
    ...drafts.flatMap(item => copyNewerTargets(item, userId, now, draftWithId(now.feed.draftById, item.feed?.id))),
    action('ADD_USER_DRAFTS', {drafts, userId, pagingMode}),
    ...(isWhole ? gone.keySeq().map(draftId => action('DELETE_LOCAL_DRAFT', {draftId, userId})) : []),
  ];
}
