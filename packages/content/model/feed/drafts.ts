import {Map} from 'immutable';
import {Draft} from '../records/feed/Draft';
import type {FeedFields} from '../records/feed/Feed';
import type {FeedState, RemoteDraft, Texts} from '../records/feed/FeedState';
import type {TextHere} from './nextStep';

type Drafts = FeedState['draftById'];

/** By which two versions of a text are compared. A cover alone is none. */
export function wordsOf({title, content, cover}: {title?: string; content?: string; cover?: string}) {
  const words = `${title?.trim() ?? ''}\n${content ?? ''}`;
  return cover && words.trim() ? `${words}\n${cover}` : words;
}

/** How the address begins under which a picture stands in a text until it is uploaded. */
export const PICKED = 'picked:';

/** Whether a text is to go elsewhere. */
export const isMoved = (one: Partial<FeedFields> = {}, {tags, ctrbTags}: Partial<FeedFields> = {}) =>
  JSON.stringify([one.tags, one.ctrbTags]) !== JSON.stringify([tags, ctrbTags]);

/** By which all devices know the text of a draft. */
export const nameOf = ({name, textId}: Draft) => name ?? textId;

/** Among the drafts, the key of the backend's copies of those that were changed here too. */
export const REMOTE = 'remote';

export function draftOf(drafts: Drafts, id: string | undefined): Draft | undefined {
  const draft = id && id !== REMOTE ? drafts.get(id) : undefined;
  return draft instanceof Draft ? draft : undefined;
}

export const draftsIn = (drafts: Drafts) =>
  drafts.toSeq().filter((draft, key): draft is Draft => key !== REMOTE && draft instanceof Draft);

/** By what the backend calls it now, or by its id for life. */
export const findDraft = (drafts: Drafts, id: string | undefined): Draft | undefined =>
  draftOf(drafts, id) ?? (id ? draftsIn(drafts).find(({textId}) => textId === id) : undefined);

const remoteCopies = (drafts: Drafts) => (drafts.get(REMOTE) ?? Map()) as Map<string, RemoteDraft>;

export const remoteCopyOf = (drafts: Drafts, id: string | undefined): RemoteDraft | undefined =>
  id ? remoteCopies(drafts).get(id) : undefined;

export const keepRemoteCopy = (state: FeedState, id: string, copy: RemoteDraft): FeedState =>
  state.set('draftById', state.draftById.set(REMOTE, remoteCopies(state.draftById).set(id, copy)));

export function dropRemoteCopy(state: FeedState, id: string): FeedState {
  const copies = remoteCopies(state.draftById);
  if (!copies.has(id)) return state;
  const left = copies.delete(id);
  return state.set('draftById', left.size ? state.draftById.set(REMOTE, left) : state.draftById.delete(REMOTE));
}

/** What is known here of the text of a draft. */
export function hereOf({draftById, articleById}: Pick<Texts, 'draftById' | 'articleById'>, draft: Draft): TextHere {
  const {draftId, articleId, syncFlag, isLocalFeed, parentOperType, savedAt, publishedId, sent} = draft;
  return {
    words: wordsOf(articleById.get(articleId ?? '') ?? {}),
    isSaved: syncFlag,
    isNew: isLocalFeed && parentOperType === 'create',
    savedAt,
    publishedId,
    sent,
    hasRival: remoteCopyOf(draftById, draftId) !== undefined,
  };
}

/** Whether the backend may hold a text that it hasn't named here: the answer to its first save was lost. */
export const isInDoubt = ({isLocalFeed, parentOperType, sent}: Partial<Draft>) =>
  Boolean(isLocalFeed && parentOperType === 'create' && sent);

/**
 * Stores a draft under its id. It keeps the entry on the backend that was known, or it could never be deleted there;
 * one that the backend has is in no conflict any more.
 */
export function storeDraft(state: FeedState, draft: Draft): FeedState {
  const {draftId, syncFlag} = draft;
  if (!draftId || draftId === REMOTE) return state;
  const held = draftOf(state.draftById, draftId);
  const known = {
    statusId: draft.statusId ?? held?.statusId,
    textId: draft.textId ?? held?.textId ?? draftId,
    name: draft.name ?? held?.name,
    publishedId: draft.publishedId ?? held?.publishedId,
    awaits: draft.awaits ?? held?.awaits,
    knownTags: draft.knownTags ?? held?.knownTags,
    knownWords: draft.knownWords ?? held?.knownWords,
  };
  const next = state.set('draftById', state.draftById.set(draftId, draft.merge(known)));
  return syncFlag ? dropRemoteCopy(next, draftId) : next;
}

export function deleteDraft(state: FeedState, id: string | undefined): FeedState {
  if (!id || id === REMOTE || !state.draftById.has(id)) return state;
  return state.set('draftById', state.draftById.delete(id));
}

const unsaved = new WeakMap<Drafts, Set<string | undefined>>();

/** The articles that hold changes which the backend doesn't have. */
export function unsavedTexts(drafts: Drafts): Set<string | undefined> {
  let ids = unsaved.get(drafts);
  if (!ids) {
    ids = new Set(
      draftsIn(drafts)
        .filter(draft => !draft.syncFlag)
        .map(draft => draft.articleId)
        .values(),
    );
    unsaved.set(drafts, ids);
  }
  return ids;
}
