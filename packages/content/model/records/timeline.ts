import {type List, Map, Record, Set} from 'immutable';
import type {TimelineFilter} from '@/packages/common/contract/timelines';
import {props} from '@/packages/common/fields';
import {array, count, flag, id, number, text, time} from '@/packages/common/schemas';
import {mention} from './feed/fields';

export const TimelineRecordProps = props({
  id,
  groupId: id,
  feedId: id,
  inboxType: text,
  /**
   * "postFeed", "repostFeed", "reviewAndRepostFeed", "commentAndRepostFeed", "recommendAndRepostFeed" or
   * "contributeAndRepostFeed".
   */
  type: text,
  /** The id of the user who made the entry. */
  sourceId: id,
  message: text,
  createdAt: time,
  metadataId: id,
  /** Higher for newer entries. The next page begins below the `messageId` of the last stored entry. */
  messageId: number,
  likeCount: count,
  commentCount: count,
  totalCommentCount: count,
  likeFlag: flag,
  timelineTypeText: text,
  atUsers: array(mention),
});

export type TimelineFields = typeof TimelineRecordProps;

/** An entry of a timeline: somebody published, forwarded or recommended a feed. */
export class Timeline extends Record(TimelineRecordProps, 'timelineRecord') {}

export const TimelineRecord = Timeline;

const TimelineStateProps = {
  timelineById: Map<string, Timeline>(),
  /** By `timelineKey`: the ids of the entries, newest first. */
  timelineDatasByUserId: Map<string, List<string>>(),
  /** The keys of timelines that may still contain entries of users whom the current user has unfollowed. */
  outdatedTimelines: Set<string>(),
  personalTimelineDatasByUserId: Map<string, List<string>>(),
  commentIdsByTimeline: Map<string, List<string>>(),
  /** By feed id: the entries that forward the feed. */
  feedRepostRecords: Map<string, List<string>>(),
};

export class TimelineState extends Record(TimelineStateProps, 'timelineStateRecord') {}

export const TimelineStateRecord = TimelineState;

/** The key of a user's timeline. Each filter has its own list. */
export const timelineKey = (userId: string, filterType: TimelineFilter = 'all') =>
  filterType === 'all' ? userId : `${userId} ${filterType}`;
