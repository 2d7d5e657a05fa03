import {List} from 'immutable';
import type {TimelineFilter} from '@/packages/common/contract/timelines';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userInfoById} from '@/packages/user/selectors/session';
import {commentById} from '../comment/selectors';
import {feedById} from '../feed/selectors';
import type {PlainFeed} from '../feed/views';
import {getGroupById} from '../group/selectors/groups';
import {isFeedAvailable} from '../lists/keys/rows';
import type {PlainComment} from '../records/comment';
import {Timeline, type TimelineFields, timelineKey} from '../records/timeline';

export const TIMELINE_REDUCER_KEY = 'timeline';

const NO_ENTRY = new Timeline();
const NO_IDS = List<string>();

export const timelineById = (state: RootState, id: string | undefined): Timeline =>
  (id && state[TIMELINE_REDUCER_KEY]?.timelineById.get(id)) || NO_ENTRY;

/** A timeline entry with its feed and its users. */
export interface TimelineRow {
  status: TimelineFields;
  feed: PlainFeed;
  feedCreator: UserInfoFields;
  /** The user who made the entry. */
  source: UserInfoFields;
  group?: any;
}

export type RepostRow = Omit<TimelineRow, 'feed'>;

export const getTimelineDetail = memoized((state, id: string): TimelineRow => {
  const status = timelineById(state, id);
  const feed = feedById(state, status.feedId);
  const group = getGroupById(state, status.groupId);
  return {
    status: plain(status),
    feed: plain(feed),
    feedCreator: plain(userInfoById(state, feed.creatorId)),
    source: plain(userInfoById(state, status.sourceId)),
    ...(group.id && {group: plain(group)}),
  };
});

/** A page may have been loaded twice, so duplicates are skipped. */
const entriesOf = (state: RootState, ids: List<string> = NO_IDS): readonly TimelineRow[] =>
  [...new Set(ids)]
    .filter(id => isFeedAvailable(state, timelineById(state, id).feedId))
    .map(id => getTimelineDetail(state, id));

/**
 * The timeline of a user: entries by those whom he follows, and his own. `filterType` can select only the entries by
 * users or those of columns.
 */
export const getUserTimelineDatas = memoized((state, userId: string, filterType?: TimelineFilter) =>
  entriesOf(state, state[TIMELINE_REDUCER_KEY]?.timelineDatasByUserId.get(timelineKey(userId, filterType))),
);

/** What the user himself has published or forwarded. */
export const getUserPersonalTimelineDatas = memoized((state, userId: string) =>
  entriesOf(state, state[TIMELINE_REDUCER_KEY]?.personalTimelineDatasByUserId.get(userId)),
);

/** The oldest stored entry of a timeline. It may be one that isn't shown because its feed was deleted. */
export const oldestTimelineEntry = (
  state: RootState,
  userId: string | undefined,
  filterType?: TimelineFilter,
): Timeline | undefined => {
  if (!userId) return undefined;
  const ids = state[TIMELINE_REDUCER_KEY]?.timelineDatasByUserId.get(timelineKey(userId, filterType));
  return ids?.size ? timelineById(state, ids.last()) : undefined;
};

export const isFetchedTimeLine = (state: RootState, userId: string, filterType?: TimelineFilter): boolean =>
  Boolean(state[TIMELINE_REDUCER_KEY]?.timelineDatasByUserId.has(timelineKey(userId, filterType)));

export interface TimelineComment {
  comment: PlainComment;
  creator: UserInfoFields;
  replyToUser?: UserInfoFields;
}

const timelineComment = memoized((state, commentId: string): TimelineComment => {
  const comment = commentById(state, commentId);
  return {
    comment: plain(comment),
    creator: plain(userInfoById(state, comment.creatorId)),
    ...(comment.replyTo && {replyToUser: plain(userInfoById(state, comment.replyTo))}),
  };
});

export const getTimelineComments = memoized((state, id: string): readonly TimelineComment[] =>
  (state[TIMELINE_REDUCER_KEY]?.commentIdsByTimeline.get(id) ?? NO_IDS)
    .toArray()
    .map(commentId => timelineComment(state, commentId)),
);

const repostRow = memoized((state, id: string): RepostRow => {
  const {feed: _feed, ...others} = getTimelineDetail(state, id);
  return others;
});

/** The entries that forward a feed. */
export const getFeedRepostRecords = memoized((state, feedId: string): readonly RepostRow[] =>
  isFeedAvailable(state, feedId)
    ? (state[TIMELINE_REDUCER_KEY]?.feedRepostRecords.get(feedId) ?? NO_IDS).toArray().map(id => repostRow(state, id))
    : [],
);
