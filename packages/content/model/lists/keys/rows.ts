import type {List} from 'immutable';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {ListRow, StoredRow} from '../../actionTypes/lists';
import {feedById, statusMetadataById} from '../../feed/lookups';
import type {PlainFeed} from '../../feed/views';
import type {StatusMetadataFields} from '../../records/feed/Status';

export type StoredRows = List<StoredRow>;

/** Tells a row from the others of its list. */
export type RowId = 'userId' | 'groupId' | 'feedId' | 'reviewId' | 'commentId';

/** A row with what it names. */
export interface FeedListRow extends ListRow {
  feed: PlainFeed;
  metadata?: StatusMetadataFields;
}

export type ListRows = List<ListRow> | FeedListRow[];

/** The rows whose feed is there, each with its feed and, in groups, with what the group says about it. */
export const joinFeeds = (rows: StoredRows, state: RootState, withMetadata: boolean): FeedListRow[] =>
  rows
    .toArray()
    .filter(row => isShown(state, row.feedId))
    .map(row => ({
      ...row,
      feed: plain(feedById(state, row.feedId)),
      ...(withMetadata && row.metadataId && {metadata: plain(statusMetadataById(state, row.metadataId))}),
    }));

/** Whether a feed is held and not deleted. */
export function isShown(state: RootState, feedId: string | undefined): boolean {
  const feed = feedId ? feedById(state, feedId) : undefined;
  return Boolean(feed?.id) && feed?.active !== 0;
}

export const numberOf = (value: unknown): number => Number(value) || 0;

/** A field of the row, else of its feed, by which a list can be told to order its rows. */
export const indexOf = (row: Record<string, any>, field: string) => row[field] || row.feed?.[field];
