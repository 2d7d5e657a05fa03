import {List} from 'immutable';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userInfoById} from '@/packages/user/selectors/session';
import {commentById} from '../comment/selectors';
import {feedById} from '../feed/selectors';
import type {PlainFeed} from '../feed/views';
import {getGroupById} from '../group/selectors/groups';
import {isShown} from '../lists/keys/rows';
import type {PlainComment} from '../records/comment';
import {Timeline, type TimelineFields} from '../records/timeline';
import {remembered} from '../utils/remembered';

export const TIMELINE_REDUCER_KEY = 'timeline';

const NO_ENTRY = new Timeline();
const NO_IDS = List<string>();

export const timelineById = (state: RootState, id: string | undefined): Timeline =>
  (id && state[TIMELINE_REDUCER_KEY]?.timelineById.get(id)) || NO_ENTRY;

/** An entry with the feed that it is about, and the people. */
export interface TimelineRow {
  status: TimelineFields;
  feed: PlainFeed;
  feedCreator: UserInfoFields;
  /** Who made the entry. */
  source: UserInfoFields;
  group?: any;
}

export type RepostRow = Omit<TimelineRow, 'feed'>;

const rows = remembered<TimelineRow>();
const lists = remembered<TimelineRow[]>();

const sourcesOf = (state: RootState) => [
  state[TIMELINE_REDUCER_KEY]?.timelineById,
  state.feed?.feedById,
  state.user?.profiles,
  state.group,
];

export function getTimelineDetail(state: RootState, id: string): TimelineRow {
  const status = timelineById(state, id);
  return rows(status, sourcesOf(state), () => {
    const feed = feedById(state, status.feedId);
    return {
      status: plain(status),
      feed: plain(feed),
      feedCreator: plain(userInfoById(state, feed.creatorId)),
      source: plain(userInfoById(state, status.sourceId)),
      ...(status.groupId && {group: plain(getGroupById(state, status.groupId))}),
    };
  });
}

const entriesOf = (state: RootState, ids: List<string> = NO_IDS): readonly TimelineRow[] =>
  lists(ids, sourcesOf(state), () =>
    ids
      .toArray()
      .filter(id => isShown(state, timelineById(state, id).feedId))
      .map(id => getTimelineDetail(state, id)),
  );

/** The follow timeline of a user. */
export const getUserTimelineDatas = (state: RootState, userId: string) =>
  entriesOf(state, state[TIMELINE_REDUCER_KEY]?.timelineDatasByUserId.get(userId));

/** What a user did himself. */
export const getUserPersonalTimelineDatas = (state: RootState, userId: string) =>
  entriesOf(state, state[TIMELINE_REDUCER_KEY]?.personalTimelineDatasByUserId.get(userId));

export const isFetchedTimeLine = (state: RootState, userId: string): boolean =>
  Boolean(state[TIMELINE_REDUCER_KEY]?.timelineDatasByUserId.has(userId));

export interface TimelineComment {
  comment: PlainComment;
  creator: UserInfoFields;
  replyToUser?: UserInfoFields;
}

const commentRows = remembered<TimelineComment>();
const commentLists = remembered<TimelineComment[]>();

export function getTimelineComments(state: RootState, id: string): readonly TimelineComment[] {
  const ids = state[TIMELINE_REDUCER_KEY]?.commentIdsByTimeline.get(id) ?? NO_IDS;
  const people = state.user?.profiles;
  return commentLists(ids, [state.comment?.commentById, people], () =>
    ids.toArray().map(commentId => {
      const comment = commentById(state, commentId);
      return commentRows(comment, [people], () => ({
        comment: plain(comment),
        creator: plain(userInfoById(state, comment.creatorId)),
        ...(comment.replyTo && {replyToUser: plain(userInfoById(state, comment.replyTo))}),
      }));
    }),
  );
}

const repostRows = remembered<RepostRow>();
const repostLists = remembered<RepostRow[]>();

/** Who forwarded a feed. */
export function getFeedRepostRecords(state: RootState, feedId: string): readonly RepostRow[] {
  const stored = state[TIMELINE_REDUCER_KEY]?.feedRepostRecords.get(feedId) ?? NO_IDS;
  const ids = isShown(state, feedId) ? stored : NO_IDS;
  return repostLists(ids, sourcesOf(state), () =>
    ids.toArray().map(id => {
      const row = getTimelineDetail(state, id);
      return repostRows(row, [], () => {
        const {feed: _feed, ...others} = row;
        return others;
      });
    }),
  );
}
