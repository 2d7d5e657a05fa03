import {Map} from 'immutable';
import {Draft} from '../records/feed/Draft';
import type {FeedFields} from '../records/feed/Feed';
import type {AuthorTexts, FeedState, RemoteDraft} from '../records/feed/FeedState';
import type {LocalVersion} from './nextStep';

type Drafts = FeedState['draftById'];

/**
 * The title, the content and the cover as one string, to compare versions of a text. Blank if there is only a cover.
 */
export function comparableText({title, content, cover}: {title?: string; content?: string; cover?: string}) {
  const words = `${title?.trim() ?? ''}\n${content ?? ''}`;
  return cover && words.trim() ? `${words}\n${cover}` : words;
}

/** The prefix of a picture's URL in a text until the picture is uploaded. */
export const PICKED_PICTURE_PREFIX = 'picked:';

/** The tags and target groups of a feed as one string, to compare versions. */
export const comparableTargets = ({tags, ctrbTags}: Partial<Pick<FeedFields, 'tags' | 'ctrbTags'>> = {}) =>
  JSON.stringify([tags, ctrbTags]);

/** The name of a draft's text on all devices, see `textNames.ts`. */
export const sharedNameOf = ({name, textId}: Draft) => name ?? textId;

/** The key in `draftById` under which the backend's versions of drafts in conflict are stored. */
export const REMOTE_DRAFTS_KEY = 'remote';

export function draftWithId(drafts: Drafts, id: string | undefined): Draft | undefined {
  const draft = id && id !== REMOTE_DRAFTS_KEY ? drafts.get(id) : undefined;
  return draft instanceof Draft ? draft : undefined;
}

export const draftsIn = (drafts: Drafts) =>
  drafts.toSeq().filter((draft, key): draft is Draft => key !== REMOTE_DRAFTS_KEY && draft instanceof Draft);

/** Finds a draft by its current id, or by its `textId`, which never changes. */
export const findDraft = (drafts: Drafts, id: string | undefined): Draft | undefined =>
  draftWithId(drafts, id) ?? (id ? draftsIn(drafts).find(({textId}) => textId === id) : undefined);

const remoteCopies = (drafts: Drafts) => (drafts.get(REMOTE_DRAFTS_KEY) ?? Map()) as Map<string, RemoteDraft>;

export const remoteCopyOf = (drafts: Drafts, id: string | undefined): RemoteDraft | undefined =>
  id ? remoteCopies(drafts).get(id) : undefined;

export const storeRemoteCopy = (state: FeedState, id: string, copy: RemoteDraft): FeedState =>
  state.set('draftById', state.draftById.set(REMOTE_DRAFTS_KEY, remoteCopies(state.draftById).set(id, copy)));

export function deleteRemoteCopy(state: FeedState, id: string): FeedState {
  const copies = remoteCopies(state.draftById);
  if (!copies.has(id)) return state;
  const left = copies.delete(id);
  return state.set(
    'draftById',
    left.size ? state.draftById.set(REMOTE_DRAFTS_KEY, left) : state.draftById.delete(REMOTE_DRAFTS_KEY),
  );
}

/** A draft's text and state, for `nextStep`. */
export function localVersionOf(
  {draftById, articleById}: Pick<AuthorTexts, 'draftById' | 'articleById'>,
  draft: Draft,
): LocalVersion {
  const {draftId, articleId, syncFlag, isLocalFeed, parentOperType, savedAt, publishedId, sent} = draft;
  return {
    words: comparableText(articleById.get(articleId ?? '') ?? {}),
    isSaved: syncFlag,
    isNew: isLocalFeed && parentOperType === 'create',
    savedAt,
    publishedId,
    sent,
    hasConflict: remoteCopyOf(draftById, draftId) !== undefined,
  };
}

/**
 * Whether a new text may be at the backend although this device knows no id for it: the text was sent, but the response
 * was lost.
 */
export const mayHaveReachedBackend = ({isLocalFeed, parentOperType, sent}: Partial<Draft>) =>
  Boolean(isLocalFeed && parentOperType === 'create' && sent);

/**
 * Stores a draft. Some fields keep their stored values if they are missing in it: without `statusId`, for instance, the
 * draft could never be deleted at the backend. A draft that the backend has saved is no longer in conflict.
 */
export function storeDraft(state: FeedState, draft: Draft): FeedState {
  const {draftId, syncFlag} = draft;
  if (!draftId || draftId === REMOTE_DRAFTS_KEY) return state;
  const stored = draftWithId(state.draftById, draftId);
  const kept = {
    statusId: draft.statusId ?? stored?.statusId,
    textId: draft.textId ?? stored?.textId ?? draftId,
    name: draft.name ?? stored?.name,
    publishedId: draft.publishedId ?? stored?.publishedId,
    awaits: draft.awaits ?? stored?.awaits,
    knownTags: draft.knownTags ?? stored?.knownTags,
    knownTargets: draft.knownTargets ?? stored?.knownTargets,
    knownWords: draft.knownWords ?? stored?.knownWords,
  };
  const next = state.set('draftById', state.draftById.set(draftId, draft.merge(kept)));
  return syncFlag ? deleteRemoteCopy(next, draftId) : next;
}

export function removeStoredDraft(state: FeedState, id: string | undefined): FeedState {
  if (!id || id === REMOTE_DRAFTS_KEY || !state.draftById.has(id)) return state;
  return state.set('draftById', state.draftById.delete(id));
}

const unsaved = new WeakMap<Drafts, Set<string | undefined>>();

/** The ids of the articles with changes that the backend doesn't have. */
export function unsavedArticleIds(drafts: Drafts): Set<string | undefined> {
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
