import {List} from 'immutable';
import {timeOf} from '@/packages/common/dateFormat';
import {lookupSelector} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {Article} from '../records/feed/Article';
import {Draft} from '../records/feed/Draft';
import {Feed} from '../records/feed/Feed';
import {LikeInfos} from '../records/feed/FeedState';
import {Review} from '../records/feed/Review';
import {Status, StatusMetadata} from '../records/feed/Status';
import {draftWithId} from './drafts';

const noStatus = new Status();
const noMetadata = new StatusMetadata();
const noFeed = new Feed();
const noArticle = new Article();
const noReview = new Review();
const noDraft = new Draft();
const noLikes = new LikeInfos();

export const statusById = lookupSelector(({feed}, id?: string): Status => feed.statusById.get(id ?? '') ?? noStatus);
export const statusMetadataById = lookupSelector(
  ({feed}, id?: string): StatusMetadata => feed.statusMetadataById.get(id ?? '') ?? noMetadata,
);
export const feedById = lookupSelector(({feed}, id?: string): Feed => feed.feedById.get(id ?? '') ?? noFeed);
export const articleById = lookupSelector(
  ({feed}, id?: string): Article => feed.articleById.get(id ?? '') ?? noArticle,
);
export const reviewById = lookupSelector(({feed}, id?: string): Review => feed.reviewById.get(id ?? '') ?? noReview);
export const draftById = lookupSelector(({feed}, id?: string): Draft => draftWithId(feed.draftById, id) ?? noDraft);
/** The gifts and tips that a feed has received. */
export const likeInfosByFeedId = lookupSelector(
  ({feed}, id?: string): LikeInfos => feed.likeInfosByFeedId.get(id ?? '') ?? noLikes,
);

export function statusMetadataByStatusId(state: RootState, statusId: string | undefined): StatusMetadata | undefined {
  const {metadataId} = statusById(state, statusId);
  return metadataId ? statusMetadataById(state, metadataId) : undefined;
}

/** The time of the oldest loaded gift, or the current time if no gift is loaded. */
export const likeListMinTime = (state: RootState, feedId: string): string =>
  likeInfosByFeedId(state, feedId).likeList?.last()?.createdAt ?? new Date().toISOString();

export const getPostedGroupsByFeedId = (state: RootState, feedId: string): readonly string[] =>
  plain(feedById(state, feedId).postedGroups);

const includesUser = (users: List<string> | undefined, userId?: string) => Boolean(userId && users?.includes(userId));

/** Whether the user may review the feed, as an editor of a group to which it was contributed. */
export const isFeedRelaGroupEditor = ({feed}: RootState, feedId: string, userId?: string): boolean =>
  includesUser(feed.feedRelaGroupEditors.get(feedId), userId);
/** Whether the user may manage the feed's contributions to groups. */
export const hasGroupRecordPermission = ({feed}: RootState, feedId: string, userId?: string): boolean =>
  includesUser(feed.feedRelaGroupRecords.get(feedId), userId);

/** Sorts newest first, or oldest first with `ascending`. */
export function getSortedReviewIds(state: RootState, ids?: Iterable<string>, ascending = false): string[] {
  const published = (id: string) => {
    const {pubTime, createdAt} = reviewById(state, id);
    return timeOf(pubTime || createdAt) || 0;
  };
  const order = ascending ? 1 : -1;
  return [...(ids ?? [])]
    .map(id => ({id, time: published(id)}))
    .sort((one, other) => order * (one.time - other.time))
    .map(({id}) => id);
}
