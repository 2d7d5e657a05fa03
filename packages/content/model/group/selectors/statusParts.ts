import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {feedById, statusById, statusMetadataById} from '../../feed/selectors';
import type {Feed} from '../../records/feed/Feed';
import type {Status, StatusMetadataFields} from '../../records/feed/Status';
import {type GroupInfo, getGroupInfoById} from './groups';

/** Returns each status with its feed. Statuses whose feed is deleted or not loaded are left out. */
export const statusesWithFeeds = (state: RootState, statusIds: Iterable<string>): {status: Status; feed: Feed}[] =>
  [...statusIds].flatMap(statusId => {
    const status = statusById(state, statusId);
    const feed = feedById(state, status.content);
    return status.id && feed.id && feed.active !== 0 ? {status, feed} : [];
  });

export const metadataOfStatus = (state: RootState, {metadataId}: Status): StatusMetadataFields | undefined =>
  metadataId ? plain(statusMetadataById(state, metadataId)) : undefined;

export const groupOfStatus = (state: RootState, {group}: Status): GroupInfo | undefined =>
  group ? plain(getGroupInfoById(state, group)) : undefined;
