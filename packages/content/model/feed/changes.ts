import {is, isImmutable, List, Map} from 'immutable';
import {Article, ArticleProps} from '../records/feed/Article';
import {Feed, FeedRecordProps} from '../records/feed/Feed';
import type {FeedState, FeedUpdate, StatusItem} from '../records/feed/FeedState';
import {fieldsOf} from '../records/feed/fields';
import {Review, ReviewProps, Reward, RewardProps} from '../records/feed/Review';
import {Status, StatusMetadata, StatusMetadataProps, StatusProps} from '../records/feed/Status';
import {transformObject} from '../utils/listHelpers';
import {unsavedArticleIds} from './drafts';

const tables = {
  statusById: {empty: new Status(), props: StatusProps},
  statusMetadataById: {empty: new StatusMetadata(), props: StatusMetadataProps},
  feedById: {empty: new Feed(), props: FeedRecordProps},
  reviewById: {empty: new Review(), props: ReviewProps},
  rewardById: {empty: new Reward(), props: RewardProps},
  articleById: {empty: new Article(), props: ArticleProps},
};

type Table = keyof typeof tables;
type RecordIn<T extends Table> = (typeof tables)[T]['empty'];
type UpdateOf = object | undefined;

/** Changes a stored record. If there is none, it is created from the defaults. */
export function changeRecord<T extends Table>(
  state: FeedState,
  table: T,
  id: string | undefined,
  change: (record: RecordIn<T>) => RecordIn<T>,
): FeedState {
  if (!id) return state;
  const records = state[table] as unknown as Map<string, RecordIn<T>>;
  const stored = records.get(id) ?? tables[table].empty;
  const next = change(stored);
  return next === stored ? state : state.set(table, records.set(id, next) as any);
}

/** New values for fields of a record. Other fields are a compile error; the types of the values aren't checked. */
export type FieldValues<F> = {readonly [field in keyof F]?: unknown};

/** Sets fields. Returns the same record if nothing has changed. */
export const setFields = <R>(record: R, fields: FieldValues<R>): R =>
  Object.entries(fields).reduce((before: any, [key, value]) => {
    const after = before.set(key, value);
    return isSame(before.get(key), after.get(key)) ? before : after;
  }, record);

function isSame(a: any, b: any): boolean {
  if (is(a, b)) return true;
  if (!a || !b || typeof a !== 'object' || typeof b !== 'object') return false;
  if (List.isList(a) && List.isList(b)) return a.size === b.size && a.every((value, at) => isSame(value, b.get(at)));
  if (isImmutable(a) || isImmutable(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every(key => isSame(a[key], b[key]));
}

/** Whether a text has local changes that aren't saved yet. No response may overwrite these. */
const isUnsaved = (state: FeedState, table: Table, id: string) =>
  table === 'articleById' && state.articleById.has(id) && unsavedArticleIds(state.draftById).has(id);

function mergeFields(state: FeedState, table: Table, fields: {id?: string}): FeedState {
  const {id} = fields;
  if (!id || isUnsaved(state, table, id)) return state;
  return changeRecord(state, table, id, record => setFields(record, fields));
}

/** Overwrites all fields that the update has, even with undefined. */
export const overwriteFields = (state: FeedState, table: Table, update: UpdateOf) =>
  update ? mergeFields(state, table, fieldsOf(update, tables[table].props)) : state;

/** Overwrites only the fields that have a value in the update. */
export const patchRecord = (state: FeedState, table: Table, update: UpdateOf) =>
  update ? mergeFields(state, table, transformObject(update, tables[table].props)) : state;

/** Adds many entries at once. Entries that are already stored are changed with `patchRecord`. */
export function addRecords(state: FeedState, table: Table, entries: {id?: string}[]): FeedState {
  const records = state[table] as Map<string, any>;
  const isStored = ({id = ''}) => records.has(id);
  const empty: any = tables[table].empty;
  const filled = records.withMutations(next => {
    for (const entry of entries) if (entry.id && !isStored(entry)) next.set(entry.id, empty.merge(entry));
  });
  return entries
    .filter(isStored)
    .reduce((before, entry) => patchRecord(before, table, entry), state.set(table, filled as any));
}

/** Removes `reviews` and `contributeRecords`: they come from other responses, and the stored values must stay. */
export function withoutReviewsAndContributions(feed: FeedUpdate | undefined): UpdateOf {
  if (!feed) return undefined;
  const {reviews: _reviews, contributeRecords: _records, ...fields} = fieldsOf(feed, FeedRecordProps);
  return fields;
}

export function mergeStatusItem(state: FeedState, item: StatusItem): FeedState {
  const withStatus = patchRecord(state, 'statusById', item.status);
  const withMetadata = patchRecord(withStatus, 'statusMetadataById', item.statusMetadata);
  const withFeed = patchRecord(withMetadata, 'feedById', withoutReviewsAndContributions(item.feed));
  return patchRecord(patchRecord(withFeed, 'reviewById', item.review), 'articleById', item.article);
}

export const removeRecord = (state: FeedState, table: Table, id: string | undefined): FeedState =>
  id && state[table].has(id) ? state.set(table, (state[table] as Map<string, any>).delete(id) as any) : state;

/** The values as an array, without empty ones; [] if `values` is no list. */
export const compact = <T>(values: readonly (T | null | undefined)[] | undefined): T[] =>
  (List.isList(values) ? values.toArray() : Array.isArray(values) ? values : []).filter(Boolean) as T[];
