import {type List, Map, Record} from 'immutable';
import type {MentionedUser} from './comment';

export const TimelineRecordProps = {
  id: undefined as string | undefined,
  groupId: undefined as string | undefined,
  feedId: undefined as string | undefined,
  inboxType: undefined as string | undefined,
  /** "postFeed", "repostFeed", "reviewAndRepostFeed", "commentAndRepostFeed", "recommendAndRepostFeed", "contributeAndRepostFeed". */
  type: undefined as string | undefined,
  /** The user who made the entry. */
  sourceId: undefined as string | undefined,
  message: undefined as string | undefined,
  createdAt: undefined as string | undefined,
  metadataId: undefined as string | undefined,
  /** Where it stands in the user's timeline; the next page begins below it. */
  messageId: undefined as number | undefined,
  likeCount: 0,
  commentCount: 0,
  totalCommentCount: 0,
  likeFlag: false,
  timelineTypeText: undefined as string | undefined,
  atUsers: [] as MentionedUser[],
};

export type TimelineFields = typeof TimelineRecordProps;

/** An entry of a timeline: somebody published, forwarded or recommended a feed. */
export class Timeline extends Record(TimelineRecordProps, 'timelineRecord') {}

export const TimelineRecord = Timeline;

const TimelineStateProps = {
  timelineById: Map<string, Timeline>(),
  timelineDatasByUserId: Map<string, List<string>>(),
  personalTimelineDatasByUserId: Map<string, List<string>>(),
  commentIdsByTimeline: Map<string, List<string>>(),
  /** Entries that forward a feed. */
  feedRepostRecords: Map<string, List<string>>(),
};

export class TimelineState extends Record(TimelineStateProps, 'timelineStateRecord') {}

export const TimelineStateRecord = TimelineState;
