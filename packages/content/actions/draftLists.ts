import {action, type PlainAction} from '@/packages/common/actions';
import type {ParamsOf} from '@/packages/common/contract';
import type {RootState} from '@/packages/common/state';
import type {fetchUserDrafts} from '../api/feedLists';
import {draftOf, draftsIn, hereOf, wordsOf} from '../model/feed/drafts';
import type {DraftItem} from '../model/records/feed/FeedState';
import {savedActions} from './keptFeeds';

const plainOf = (words: string) => words.replace(/<[^>]*>/g, '');

/** Whether a text was written on from another one: all that was there still stands around what is new. */
export function hasGrownFrom(words: string, before: string): boolean {
  const [now, old] = [plainOf(words), plainOf(before)];
  let start = 0;
  while (start < old.length && now[start] === old[start]) start += 1;
  let end = 0;
  while (end < old.length - start && now[now.length - 1 - end] === old[old.length - 1 - end]) end += 1;
  return old.length > 0 && start + end === old.length;
}

/** A text whose first answer was lost goes on as the draft that was made of it, also when another device wrote on that. */
function nameTexts(drafts: DraftItem[], userId: string, {feed}: RootState): PlainAction[] {
  // what came with a list has no name but the backend's
  const isUnnamed = ({feed: other}: DraftItem) => {
    const held = draftOf(feed.draftById, other?.id);
    return !held || (held.syncFlag && held.textId === held.draftId);
  };
  const unnamed = new Set(drafts.filter(isUnnamed));
  const sentWords = [...draftsIn(feed.draftById).values()].map(({sent}) => sent?.words);
  // what says the same as another text of this device belongs to that one
  const isTaken = ({article}: DraftItem) => sentWords.includes(wordsOf(article ?? {}));
  return [...draftsIn(feed.draftById).values()].flatMap(draft => {
    const {words, sent, isNew} = hereOf(feed, draft);
    if (!isNew || !sent || draft.userId !== userId) return [];
    const others = [...unnamed].filter(item => !sent.others.includes(item.feed?.id ?? ''));
    const isSame = ({article}: DraftItem) => [sent.words, words].includes(wordsOf(article ?? {}));
    const found =
      others.find(isSame) ??
      others.find(item => !isTaken(item) && hasGrownFrom(wordsOf(item.article ?? {}), sent.words));
    if (!found) return [];
    unnamed.delete(found);
    const isUnchanged = [sent.words, wordsOf(found.article ?? {})].includes(words);
    // what another device has added isn't what this text goes on from
    const answer = isUnchanged || isSame(found) ? found : {...found, article: {id: found.article?.id}};
    return savedActions({draft, answer, userId, sentAt: isUnchanged ? draft.updatedAt : Number.NaN});
  });
}

/**
 * A page of the drafts that the backend has. When there are no others, those that were saved before the question went out
 * have been published or deleted elsewhere; what the backend lacks stays.
 */
export function storeDrafts(
  {datas: drafts, totalCnt}: Awaited<ReturnType<typeof fetchUserDrafts>>,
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
    .filter((draft, id) => draft.userId === userId && !listed.has(id));
  return [
    ...nameTexts(drafts, userId, now),
    action('ADD_DRAFTLIST_DATAS', {userId, drafts}),
    action('ADD_USER_DRAFTS', {drafts, userId, pagingMode}),
    ...(isWhole ? gone.keySeq().map(draftId => action('DELETE_LOCAL_DRAFT', {draftId, userId})) : []),
  ];
}
