import {timeOf} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userInfoById} from '@/packages/user/selectors/session';
import {feedBaseInfoById, statusById} from '../../feed/selectors';
import type {FeedBaseInfo, PlainFeed} from '../../feed/views';
import type {Feed} from '../../records/feed/Feed';
import type {Status, StatusMetadataFields} from '../../records/feed/Status';
import {formatDateTime} from '../../utils/dateFormat';
import {isContained, sortStatusList} from '../../utils/statusListSort';
import {filteredStatusKey, socialStatusKey} from '../keys';
import {type GroupInfo, groupBaseInfoById, isLoadedGroup, type LoadedGroup} from './groups';
import {getGroupMemberById} from './memberById';
import {newestFirst} from './newestFirst';
import {groupSlice, NO_IDS} from './slice';
import {groupOfStatus, metadataOfStatus, statusesWithFeeds} from './statusParts';

export const getSocialStatusIds = (
  state: RootState,
  feedType: string | undefined,
  userId: string,
  inboxType: string,
  searchKey?: string,
) => groupSlice(state).socialStatus.get(socialStatusKey({userId, inboxType, feedType, searchKey})) ?? NO_IDS;

export const getSocialFilterGroupStatusIds = (
  state: RootState,
  feedType: string | undefined,
  userId: string,
  inboxType: string,
  searchKey?: string,
  groupId?: string,
) => groupSlice(state).socialStatus.get(filteredStatusKey({userId, inboxType, feedType, searchKey, groupId})) ?? NO_IDS;

/** Returns the status's `updatedAt`: the next page of an inbox begins before that time. */
export const getStatusCreatedAt = (state: RootState, statusId?: string): string =>
  statusById(state, statusId).updatedAt ?? new Date().toISOString();

export interface InboxRow {
  statusId?: string;
  createdAt?: string;
  contributor?: string;
  contributorInfo: UserInfoFields;
  creator: UserInfoFields;
  group?: GroupInfo;
  /** The author's pen name in `group`. */
  penName?: string;
  metadata?: StatusMetadataFields;
  feed: PlainFeed;
}

const penNameIn = (state: RootState, {group}: Status, {creatorId}: Feed) =>
  group ? getGroupMemberById(state, group, creatorId).penName : undefined;

const inboxRow = (state: RootState, status: Status, feed: Feed): InboxRow => ({
  statusId: status.id,
  createdAt: status.createdAt,
  contributor: status.contributor,
  contributorInfo: plain(userInfoById(state, status.contributor)),
  creator: plain(userInfoById(state, feed.creatorId)),
  group: groupOfStatus(state, status),
  penName: penNameIn(state, status, feed),
  metadata: metadataOfStatus(state, status),
  feed: plain(feed),
});

type InboxArgs = [feedType: string | undefined, userId: string, inboxType: string, searchKey?: string];

/** The entries of an inbox, newest first. */
export const getSocialStatus = memoized((state, ...args: InboxArgs): InboxRow[] =>
  statusesWithFeeds(state, getSocialStatusIds(state, ...args))
    .map(({status, feed}) => inboxRow(state, status, feed))
    .sort(newestFirst()),
);

const DAY = 86_400_000;
const WITHIN: {[date: string]: number | undefined} = {一天内: DAY, 一周内: 7 * DAY, 一月内: 30 * DAY};

export interface FeedFilter {
  label?: string[];
  date?: string;
  markup?: number;
  /** What the entries are sorted by, for instance "readCount": see `sortStatusList`. */
  tab?: string;
}

export interface FilteredRow
  extends Pick<FeedBaseInfo, 'score' | 'readCount' | 'commentCount' | 'wordCount' | 'likeCount' | 'likeDegree'> {
  statusId?: string;
  createdAt?: string;
  contributor?: string;
  group?: GroupInfo;
  metadata?: StatusMetadataFields;
  feed: FeedBaseInfo & {penName?: string};
}

function filteredRow(state: RootState, status: Status, feed: Feed): FilteredRow {
  const info = feedBaseInfoById(state, feed.id);
  const metadata = metadataOfStatus(state, status);
  const {readCount, commentCount, wordCount, likeCount, likeDegree} = info;
  return {
    statusId: status.id,
    createdAt: status.createdAt,
    contributor: status.contributor,
    score: metadata ? metadata.score : info.score,
    readCount,
    commentCount,
    wordCount,
    likeCount,
    likeDegree,
    group: groupOfStatus(state, status),
    metadata,
    feed: {
      ...info,
      pubTime: status.createdAt,
      formatPubTime: formatDateTime(status.createdAt),
      penName: penNameIn(state, status, feed),
    },
  };
}

function passes({createdAt, metadata, feed}: FilteredRow, {label, date, markup}: FeedFilter): boolean {
  const within = WITHIN[date ?? ''];
  return (
    Array.isArray(label) &&
    (!label.length || isContained(feed.tags, label) || isContained(feed.innerTags, label)) &&
    (!within || Date.now() - timeOf(createdAt) <= within) &&
    (markup === 0 || (markup !== undefined && metadata?.markup === markup))
  );
}

type FilterArgs = [
  feedType: string | undefined,
  userId: string,
  inboxType: string,
  searchKey?: string,
  groupId?: string,
  filter?: FeedFilter,
];

const filteredIds = (state: RootState, [feedType, userId, inboxType, searchKey, groupId]: FilterArgs) =>
  getSocialFilterGroupStatusIds(state, feedType, userId, inboxType, searchKey, groupId);

/** The entries of an inbox that pass the filter, sorted by its `tab`. */
export const getFilterGroupStatusSortByFeed = memoized((state, ...args: FilterArgs): FilteredRow[] => {
  const filter = args[5] ?? {};
  const rows = statusesWithFeeds(state, filteredIds(state, args)).map(({status, feed}) =>
    filteredRow(state, status, feed),
  );
  return sortStatusList(
    rows.filter(row => passes(row, filter)),
    filter.tab,
  );
});

export interface RecommendedGroup extends LoadedGroup {
  recTime?: string;
  statusId?: string;
}

type RecommendationArgs = [groupType: string | undefined, userId: string, inboxType: string];

const recommendations = (state: RootState, ...args: RecommendationArgs): Status[] =>
  getSocialStatusIds(state, ...args)
    .toArray()
    .map(statusId => statusById(state, statusId))
    .filter(({id}) => id);

/** The groups recommended in an inbox, each with the time (`recTime`) and `statusId` of its recommendation. */
export const getRecGroupStatusByInbox = memoized((state, ...args: RecommendationArgs): RecommendedGroup[] =>
  recommendations(state, ...args)
    .map(({id, content, createdAt}) => ({
      ...groupBaseInfoById(state, content),
      recTime: createdAt,
      statusId: id,
    }))
    .filter(isLoadedGroup),
);

export const getRecGroupIdsByInbox = memoized((state, ...args: RecommendationArgs): (string | undefined)[] =>
  recommendations(state, ...args).map(({content}) => content),
);
