import {Draft, DraftProps} from '../records/feed/Draft';
import {FeedState} from '../records/feed/FeedState';
import {transformObject} from '../utils/listHelpers';
import {addRecords, compact} from './changes';
import {draftWithId, REMOTE_DRAFTS_KEY, storeDraft} from './drafts';

const TABLES = ['statusById', 'feedById', 'reviewById', 'rewardById', 'articleById'] as const;

type Entries = {[id: string]: {id?: string; draftId?: string} | undefined};

const entriesOf = (saved: Entries | undefined) =>
  compact(Object.entries(saved ?? {}).map(([id, entry]) => (id === REMOTE_DRAFTS_KEY ? undefined : entry)));

/**
 * Restores saved feeds. Conflicts aren't restored, because the next list of drafts from the backend shows them again.
 */
export function restoreFeeds(state: FeedState, saved: {[table: string]: Entries} | undefined): FeedState {
  if (!saved) return state;
  let restored = state;
  try {
    for (const table of TABLES) restored = addRecords(restored, table, entriesOf(saved[table]));
    for (const entry of entriesOf(saved.draftById)) restored = restoreDraft(restored, entry);
    for (const [writer, texts] of Object.entries(saved.unsent ?? {})) {
      const {draftById, feedById, reviewById, articleById} = restoreFeeds(new FeedState(), texts as any);
      restored = restored.setIn(['unsent', writer], {draftById, feedById, reviewById, articleById});
    }
  } catch (error) {
    console.error('feedReducer rehydrate error:', error);
  }
  return restored;
}

/** Restores a draft. A version in the store is newer and stays, unless only the restored one has unsaved changes. */
function restoreDraft(state: FeedState, entry: object): FeedState {
  const draft = new Draft(transformObject(entry, DraftProps));
  const current = draftWithId(state.draftById, draft.draftId);
  return current && (draft.syncFlag || !current.syncFlag) ? state : storeDraft(state, draft);
}
