import {Record} from 'immutable';
import type {Judge, RawActivity} from '@/packages/common/contract/groupShapes';
import {fieldsFrom, type PartialResponse, props} from '@/packages/common/fields';
import {
  anything,
  flag,
  id,
  list,
  number,
  object,
  optional,
  text,
  textOrEmpty,
  texts,
  time,
} from '@/packages/common/schemas';
import {rawUser} from '@/packages/user/api/rawUsers';

const judge = object<Judge>({
  judgeUser: rawUser,
  judgeUserDetail: object<Judge['judgeUserDetail']>({school: text}),
  judgeIntro: textOrEmpty,
});

/** A writing contest. */
export const ActivityInfoRecordProps = props({
  groupId: id,
  joinCnt: number,
  status: text,
  introHtml: text,
  judges: list(judge),
  publicStatus: text,
  /** The id of the feed with the published results. */
  publicFeedId: id,
  /** The id of the announcement. */
  relatedFeedId: id,
  isGlobal: optional(flag),
  activityType: optional(object<RawActivity['activityType']>({type: textOrEmpty, label: textOrEmpty})),
  /** The number of the current user's contributions. */
  myContributeCnt: number,
});

/** A group in which the announcement of an activity is published. */
export interface PublishGroup {
  subType?: string;
  groupId?: string;
  name: string;
}

export type ActivityInfoFields = typeof ActivityInfoRecordProps & {publishGroups?: PublishGroup[]};

/** Parses a tag `kind_id_flag_name`. The name may contain "_". */
function parsePublishGroup(tag: string): PublishGroup {
  const [subType, groupId, , ...name] = tag.split('_');
  return {name: name.join('_'), subType, groupId};
}

export const parsePublishGroups = (ctrbTags: unknown): PublishGroup[] =>
  (texts.read(ctrbTags) ?? []).map(parsePublishGroup);

type Answer = PartialResponse<RawActivity>;

export class ActivityInfo extends Record(ActivityInfoRecordProps, 'ActivityInfoRecord') {
  static parseAsPureObject(activity?: Answer): Partial<ActivityInfoFields> {
    const fields: Partial<ActivityInfoFields> = fieldsFrom(activity, ActivityInfoRecordProps, {
      publicFeed: 'publicFeedId',
      relatedFeed: 'relatedFeedId',
      article: null,
    });
    if (fields.relatedFeedId) fields.publishGroups = parsePublishGroups(activity?.relatedFeed?.ctrbTags);
    return fields;
  }

  static parseAsImmutable(activity?: Answer): ActivityInfo {
    return new ActivityInfo(ActivityInfo.parseAsPureObject(activity));
  }
}

export const ActivityInfoRecord = ActivityInfo;

export const ActivityFeedRecordProps = props({
  cover: text,
  title: text,
  abstract: text,
  likeDegree: number,
  readCount: number,
  creator: anything,
  creatorId: id,
  id,
  active: number,
  pubTime: time,
  feedType: text,
  reviewCount: number,
  contributeAt: time,
  totalCommentCount: number,
});

export const ActivityFeedRecord = Record(ActivityFeedRecordProps, 'ActivityFeedRecord');
