import {type List, Map, Record, Set} from 'immutable';
import type {TimelineFilter} from '@/packages/common/contract/timelines';
import {props} from '@/packages/common/fields';
import {array, count, flag, id, number, text, time} from '@/packages/common/kinds';
import {mention} from './feed/fields';

export const TimelineRecordProps = props({
  id,
  groupId: id,
  feedId: id,
  inboxType: text,
  /** "postFeed", "repostFeed", "reviewAndRepostFeed", "commentAndRepostFeed", "recommendAndRepostFeed", "contributeAndRepostFeed". */
  type: text,
  /** The user who made the entry. */
  sourceId: id,
  message: text,
  createdAt: time,
  metadataId: id,
  /** Where it stands in the user's timeline; the next page begins below it. */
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
  timelineDatasByUserId: Map<string, List<string>>(),
  /** Those that hold what came from somebody whom the user no longer follows. */
  outdatedTimelines: Set<string>(),
  personalTimelineDatasByUserId: Map<string, List<string>>(),
  commentIdsByTimeline: Map<string, List<string>>(),
  /** Entries that forward a feed. */
  feedRepostRecords: Map<string, List<string>>(),
};

export class TimelineState extends Record(TimelineStateProps, 'timelineStateRecord') {}

export const TimelineStateRecord = TimelineState;

/** Each part that may be asked for has a list of its own, so that none shows under the name of another. */
export const timelineKey = (userId: string, filterType: TimelineFilter = 'all') =>
  filterType === 'all' ? userId : `${userId} ${filterType}`;
