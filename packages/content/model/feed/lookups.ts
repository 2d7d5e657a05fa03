import {List} from 'immutable';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {timeOf} from '@/packages/user/times';
import {Article} from '../records/feed/Article';
import {Draft} from '../records/feed/Draft';
import {Feed} from '../records/feed/Feed';
import {LikeInfos} from '../records/feed/FeedState';
import {Review} from '../records/feed/Review';
import {Status, StatusMetadata} from '../records/feed/Status';
import {draftOf} from './drafts';

const noStatus = new Status();
const noMetadata = new StatusMetadata();
const noFeed = new Feed();
const noArticle = new Article();
const noReview = new Review();
const noDraft = new Draft();
const noLikes = new LikeInfos();

export const statusById = ({feed}: RootState, id: string | undefined): Status =>
  feed.statusById.get(id ?? '') ?? noStatus;
export const statusMetadataById = ({feed}: RootState, id: string | undefined): StatusMetadata =>
  feed.statusMetadataById.get(id ?? '') ?? noMetadata;
export const feedById = ({feed}: RootState, id: string | undefined): Feed => feed.feedById.get(id ?? '') ?? noFeed;
export const articleById = ({feed}: RootState, id: string | undefined): Article =>
  feed.articleById.get(id ?? '') ?? noArticle;
export const reviewById = ({feed}: RootState, id: string | undefined): Review =>
  feed.reviewById.get(id ?? '') ?? noReview;
export const draftById = ({feed}: RootState, id: string | undefined): Draft => draftOf(feed.draftById, id) ?? noDraft;
export const likeInfosByFeedId = ({feed}: RootState, id: string | undefined): LikeInfos =>
  feed.likeInfosByFeedId.get(id ?? '') ?? noLikes;

export function statusMetadataByStatusId(state: RootState, statusId: string | undefined): StatusMetadata | undefined {
  const {metadataId} = statusById(state, statusId);
  return metadataId ? statusMetadataById(state, metadataId) : undefined;
}

/** Up to when the next page of a feed's likes reaches. */
export const likeListMinTime = (state: RootState, feedId: string): string =>
  likeInfosByFeedId(state, feedId).likeList?.last()?.createdAt ?? new Date().toISOString();

export const getPostedGroupsByFeedId = (state: RootState, feedId: string): readonly string[] =>
  plain(feedById(state, feedId).postedGroups);

const holds = (users: List<string> | undefined, userId?: string) => Boolean(userId && users?.includes(userId));

export const isFeedRelaGroupEditor = ({feed}: RootState, feedId: string, userId?: string): boolean =>
  holds(feed.feedRelaGroupEditors.get(feedId), userId);
export const hasGroupRecordPermission = ({feed}: RootState, feedId: string, userId?: string): boolean =>
  holds(feed.feedRelaGroupRecords.get(feedId), userId);

/** Newest first, or oldest first. */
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
