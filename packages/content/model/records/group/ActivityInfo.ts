import {List, Record} from 'immutable';
import {getObjectId, removeNullTags} from '@/packages/common/objectIds';
import {type Fields, pureFieldsOf} from './parsing';

/** A writing contest. */
export const ActivityInfoRecordProps = {
  groupId: undefined as string | undefined,
  joinCnt: undefined as number | undefined,
  status: undefined as string | undefined,
  introHtml: undefined as string | undefined,
  judges: List<any>(),
  publicStatus: undefined as string | undefined,
  /** The published results. */
  publicFeedId: undefined as string | undefined,
  /** The announcement. */
  relatedFeedId: undefined as string | undefined,
  isGlobal: undefined as boolean | undefined,
  activityType: undefined as any,
  /** Contributions of the active user. */
  myContributeCnt: undefined as number | undefined,
};

export interface PublishGroup {
  subType?: string;
  groupId?: string;
  name: string;
}

export type ActivityInfoFields = typeof ActivityInfoRecordProps & {publishGroups?: PublishGroup[]};

/** A contribution tag: kind, target, flag and name, joined by "_", which the name may hold too. */
function parsePublishGroup(tag: string): PublishGroup {
  const [subType, groupId, , ...name] = tag.split('_');
  return {name: name.join('_'), subType, groupId};
}

export const parsePublishGroups = (ctrbTags: any): PublishGroup[] => removeNullTags(ctrbTags).map(parsePublishGroup);

export class ActivityInfo extends Record(ActivityInfoRecordProps, 'ActivityInfoRecord') {
  static parseAsPureObject(activity?: unknown): Partial<ActivityInfoFields> {
    return pureFieldsOf(activity, ActivityInfoRecordProps, (key, value): Fields | undefined => {
      if (key === 'publicFeed') return {publicFeedId: getObjectId(value)};
      if (key === 'relatedFeed') {
        return value ? {relatedFeedId: getObjectId(value), publishGroups: parsePublishGroups(value.ctrbTags)} : {};
      }
      if (key === 'judges') return {judges: List(Array.isArray(value) ? value : [])};
      return undefined;
    });
  }

  static parseAsImmutable(activity?: unknown): ActivityInfo {
    return new ActivityInfo(ActivityInfo.parseAsPureObject(activity));
  }
}

export const ActivityInfoRecord = ActivityInfo;

/** A feed in the list of an activity. */
export const ActivityFeedRecordProps = {
  cover: undefined as string | undefined,
  title: undefined as string | undefined,
  abstract: undefined as string | undefined,
  likeDegree: undefined as number | undefined,
  readCount: undefined as number | undefined,
  creator: undefined as any,
  creatorId: undefined as string | undefined,
  id: undefined as string | undefined,
  active: undefined as number | undefined,
  pubTime: undefined as string | undefined,
  feedType: undefined as string | undefined,
  reviewCount: undefined as number | undefined,
  contributeAt: undefined as string | undefined,
  totalCommentCount: undefined as number | undefined,
};

export const ActivityFeedRecord = Record(ActivityFeedRecordProps, 'ActivityFeedRecord');
