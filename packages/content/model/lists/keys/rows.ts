import type {List} from 'immutable';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {ListRow, StoredRow} from '../../actionTypes/lists';
import {feedById, statusMetadataById} from '../../feed/lookups';
import type {PlainFeed} from '../../feed/views';
import type {StatusMetadataFields} from '../../records/feed/Status';

export type StoredRows = List<StoredRow>;

/** The field that identifies a row in its list. */
export type RowIdField = 'userId' | 'groupId' | 'feedId' | 'reviewId' | 'commentId';

export interface FeedListRow extends ListRow {
  feed: PlainFeed;
  metadata?: StatusMetadataFields;
}

export type ListRows = List<ListRow> | FeedListRow[];

/** Adds the feed to each row, and optionally the metadata. Omits rows whose feed is deleted or not loaded. */
export const addFeedsToRows = (rows: StoredRows, state: RootState, withMetadata: boolean): FeedListRow[] =>
  rows
    .toArray()
    .filter(row => isFeedAvailable(state, row.feedId))
    .map(row => ({
      ...row,
      feed: plain(feedById(state, row.feedId)),
      ...(withMetadata && row.metadataId && {metadata: plain(statusMetadataById(state, row.metadataId))}),
    }));

/** Whether a feed is loaded and not deleted. */
export function isFeedAvailable(state: RootState, feedId: string | undefined): boolean {
  const feed = feedId ? feedById(state, feedId) : undefined;
  return Boolean(feed?.id) && feed?.active !== 0;
}

export const numberOrZero = (value: unknown): number => Number(value) || 0;

/** The value by which a row is sorted: the row's own field, or else the field of its feed. */
export const sortValueOf = (row: Record<string, any>, field: string) => row[field] || row.feed?.[field];
