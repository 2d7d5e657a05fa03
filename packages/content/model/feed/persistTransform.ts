import {Map, OrderedMap} from 'immutable';
import {fieldsOf} from '@/packages/common/fields';
import type {PersistTransform} from '@/packages/common/persist';
import {anything, dictionary, isObject, parse} from '@/packages/common/schemas';
import {ArticleProps} from '../records/feed/Article';
import {DraftProps} from '../records/feed/Draft';
import {FeedRecordProps} from '../records/feed/Feed';
import type {FeedState} from '../records/feed/FeedState';
import {ReviewProps, RewardProps} from '../records/feed/Review';
import {StatusProps} from '../records/feed/Status';
import {REMOTE_DRAFTS_KEY} from './drafts';
import {FEED_REDUCER_KEY} from './key';

const MOST_ROWS = 100;

type Entry = {[field: string]: any};
type Entries = {[id: string]: Entry};

interface SavedFeeds {
  feedById: Entries;
  reviewById: Entries;
  draftById: Entries;
  articleById: Entries;
  statusById?: unknown;
  rewardById?: unknown;
  /** The unsaved texts of users who have signed out, by user id. */
  unsent?: {[writer: string]: SavedFeeds};
}

/** The slice, or its saved data. */
type Source = {[K in keyof SavedFeeds]?: Entries | Map<string, any>};

interface FeedPersistOptions {
  inbound?: (state: FeedState, lean?: boolean) => unknown;
  outbound?: PersistTransform['restore'];
  config?: {whitelist: string};
}

/** Saves the drafts with their articles, feeds and reviews, and the first `MOST_ROWS` of all feeds and reviews. */
export const feedTransformer = ({
  inbound = selectFeeds,
  outbound = saved => selectFeeds(readFeeds(saved)),
  config = {whitelist: FEED_REDUCER_KEY},
}: FeedPersistOptions = {}): PersistTransform<FeedState> => ({
  key: config.whitelist,
  save: inbound,
  restore: saved => outbound(saved),
});

const tables = {
  feedById: FeedRecordProps,
  reviewById: ReviewProps,
  draftById: DraftProps,
  articleById: ArticleProps,
  statusById: StatusProps,
  rewardById: RewardProps,
};

/** Reads each entry separately, so that a damaged one doesn't affect the others. */
function readTable(name: keyof typeof tables, saved: unknown): Entries {
  const entries: Entries = {};
  if (!isObject(saved)) return entries;
  for (const id of Object.keys(saved)) {
    if (!isObject(saved[id])) continue;
    entries[id] = fieldsOf(saved[id], tables[name]);
    entries[id][name === 'draftById' ? 'draftId' : 'id'] = id;
  }
  return entries;
}

function readFeeds(saved: unknown): Source {
  const source = parse(dictionary(anything), saved);
  const names = Object.keys(tables) as (keyof typeof tables)[];
  return {
    ...Object.fromEntries(names.map(name => [name, readTable(name, source[name])])),
    unsent: dictionary({read: readFeeds, defaultValue: {}}).read(source.unsent),
  };
}

const entriesIn = (source: unknown): Map<string, Entry> =>
  (Map.isMap(source) ? source : OrderedMap(Object.entries(source ?? {}))) as Map<string, Entry>;

/** With `lean`, for instance because the storage is full, only drafts and what belongs to them are saved. */
function selectFeeds(source: Source, lean?: boolean): SavedFeeds {
  const drafts = entriesIn(source.draftById);
  const own = [...drafts.filter((_, key) => key !== REMOTE_DRAFTS_KEY).values()].filter(Boolean);
  const most = lean ? 0 : MOST_ROWS;
  const feedById = pick(
    source.feedById,
    most,
    own.map(draft => draft.feedId),
  );
  const reviewById = pick(
    source.reviewById,
    most,
    own.map(draft => draft.draftId),
  );
  const cached = lean ? [] : [...Object.values(feedById), ...Object.values(reviewById)];
  return {
    feedById,
    reviewById,
    draftById: drafts.toObject(),
    articleById: pick(
      source.articleById,
      0,
      [...cached, ...own].map(entry => entry?.articleId),
    ),
    ...(source.statusById && !lean && {statusById: source.statusById}),
    ...(source.rewardById && {rewardById: source.rewardById}),
    ...(source.unsent && {
      unsent: entriesIn(source.unsent)
        .map(texts => selectFeeds(texts, true))
        .toObject(),
    }),
  };
}

/** The first `most` entries, and those with the given ids. */
function pick(source: unknown, most: number, ids: (string | undefined)[]): Entries {
  const entries = entriesIn(source);
  const picked = Object.fromEntries(entries.toSeq().take(most));
  for (const id of ids) {
    const entry = id && entries.get(id);
    if (entry) picked[id] = entry;
  }
  return picked;
}
