import {action, type PlainAction} from '@/packages/common/actions';
import type {ParamsOf} from '@/packages/common/contract';
import type {RootState} from '@/packages/common/state';
import {draftOf, draftsIn, hereOf, isMoved, nameOf, PICKED, wordsOf} from '../model/feed/drafts';
import type {ArticleUpdate, DraftItem} from '../model/records/feed/FeedState';
import {savedActions} from './keptFeeds';

/** The texts of a writer that went out, and that the backend never named. */
const waitingTexts = ({feed}: RootState, userId: string) =>
  [...draftsIn(feed.draftById).values()].flatMap(draft => {
    const {words, sent, isNew} = hereOf(feed, draft);
    return isNew && sent && draft.userId === userId ? [{draft, words, sent}] : [];
  });

type Waiting = ReturnType<typeof waitingTexts>[number];

/**
 * Whether a text of the backend is one that waits here. One without a name must say exactly what went out, and more than
 * a title, which many texts share.
 */
export const isSameText = ({draft, sent}: Pick<Waiting, 'draft' | 'sent'>, text: ArticleUpdate = {}) =>
  text.name ? text.name === nameOf(draft) : Boolean(text.content) && wordsOf(text) === sent.words;

/** The draft that was made of a waiting text, and what this device has of it: another window may have opened it. */
function findMade(waiting: Waiting, drafts: Iterable<DraftItem>, {feed}: RootState) {
  for (const item of drafts) {
    const other = draftOf(feed.draftById, item.feed?.id);
    const isFree = !other || (other.syncFlag && other.textId === other.draftId);
    if ((item.article?.name || isFree) && isSameText(waiting, item.article)) return {item, other};
  }
  return undefined;
}

/** A text whose first answer was lost goes on as the draft that was made of it, also when another device wrote on that. */
function nameTexts(drafts: DraftItem[], userId: string, state: RootState): PlainAction[] {
  const left = new Set(drafts);
  return waitingTexts(state, userId).flatMap(waiting => {
    const {draft, words, sent} = waiting;
    const {item, other} = findMade(waiting, left, state) ?? {};
    if (!item) return [];
    left.delete(item);
    if (other && !other.syncFlag && hereOf(state.feed, other).words.trim()) {
      // when both have something new, the other one is saved first: see `unsavedTwin`
      if (words !== sent.words) return [];
      const {draftId, textId} = draft;
      return [
        action('DELETE_LOCAL_DRAFT', {draftId, userId}),
        action('UPDATE_DRAFT', {draftId: other.draftId!, userId, fields: {textId}}),
      ];
    }
    const there = wordsOf(item.article ?? {});
    const isUnchanged = [sent.words, there].includes(words);
    const isKnown = [sent.words, words].includes(there);
    // what another device has added isn't what this text goes on from
    const answer = isUnchanged || isKnown ? item : {...item, article: {id: item.article?.id}};
    // pictures, and where the text is to go, may still have to follow
    const isPartial = isKnown && (words.includes(PICKED) || isMoved(state.feed.feedById.get(draft.feedId!), item.feed));
    return savedActions({draft, answer, userId, sentAt: isUnchanged ? draft.updatedAt : Number.NaN, isPartial});
  });
}

/** The same text as another draft of this device, which has changes too: its writer chooses once that one is saved. */
export function unsavedTwin(drafts: DraftItem[], state: RootState, textId: string): string | undefined {
  const waiting = waitingTexts(state, state.feed.writer ?? '').find(({draft}) => draft.textId === textId);
  return waiting && findMade(waiting, drafts, state)?.other?.textId;
}

/**
 * A page of the drafts that the backend has. When there are no others, those that were saved before the question went out
 * have been published or deleted elsewhere; what the backend lacks stays.
 */
export function storeDrafts(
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
    // of one whose publish wasn't answered its page has yet to hear
    .filter((draft, id) => draft.userId === userId && !draft.sent && !listed.has(id));
  return [
    ...nameTexts(drafts, userId, now),
    action('ADD_DRAFTLIST_DATAS', {userId, drafts}),
    action('ADD_USER_DRAFTS', {drafts, userId, pagingMode}),
    ...(isWhole ? gone.keySeq().map(draftId => action('DELETE_LOCAL_DRAFT', {draftId, userId})) : []),
  ];
}
