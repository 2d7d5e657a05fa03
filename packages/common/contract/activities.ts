import type {FeedRecordData, Paging, RawFeed} from './feedShapes';
import type {RawActivity, RawGroup} from './groupShapes';
import type {EmptyResponse, UserWithDetail} from './shapes';

/** `plateList` contains the ids of the plates or activities in display order, `groupList` their data. */
export interface PlatesOrActivities {
  plateList: {groupId: string}[];
  groupList: RawGroup[];
}

interface PlateCategory {
  name: string;
  datas: {groupId: string; plateName: string}[];
}

/** An article in an activity, with its author. */
export type ActivityArticle = Omit<RawFeed, 'creator'> & {creator: UserWithDetail; contributedAt: string};

/** An article that the user has contributed to an activity. */
export type ContributedFeed = FeedRecordData & {contributedAt: string};

/** Plates are the platform's own sections, activities are groups that collect articles until a closing date. */
export interface ActivityFunctions {
  wexaFetchPlateList_v3_0: {
    params: {};
    answer: {groupList: RawGroup[]; plateList: {[category: string]: PlateCategory}};
  };
  wexaGetRecommendPlates: {
    params: {expiredFlag?: boolean; includeNewProps0924?: boolean};
    answer: PlatesOrActivities;
  };
  /** Running activities only. */
  wexaFetchActivityList: {params: {}; answer: PlatesOrActivities};
  /** Returns running activities first, then ended ones; with `expiredFlag` only ended ones. */
  wexaFetchActivityList_v3_3: {
    params: Paging & {expiredFlag?: boolean; includeNewProps0924?: boolean};
    answer: PlatesOrActivities & {totalCnt: number};
  };
  /** Error 2: the activity was deleted. */
  wexaFetchActivityInfo: {
    params: {groupId: string; userId?: string; includeMyContributeCnt?: boolean};
    answer: {baseInfo: RawGroup; detailInfo: RawActivity};
  };
  wexaFetchActivityFeeds: {
    params: Paging & {
      groupId: string;
      /** "done" returns only articles with reviews, "none" only articles without reviews. */
      reviewStatus?: 'all' | 'done' | 'none';
      sortBy?: 'comprehensiveScore' | 'contributedAt';
      sortOrder?: 'asc' | 'desc';
    };
    answer: {datas: ActivityArticle[]; totalCnt: number; ctrbUserCnt: number};
  };
  wexaFetchMyContributeList: {
    params: Paging & {groupId: string; userId?: string; queryType?: string};
    answer: {feedList: ContributedFeed[]; totalCnt: number};
  };
  /** The activities that the user takes part in. */
  wexaFetchUserActivities: {params: Paging & {userId: string}; answer: {data: RawGroup[]; totalCnt: number}};
  /** Also deletes the activity's announcement. */
  wexaDeleteActivity: {
    params: {groupId: string; feedId?: string; userId?: string; deleteTimelineFlag?: boolean};
    answer: EmptyResponse;
  };
  wexaUpdateGroupActivityInfo: {
    params: {groupId: string; groupInfo: {name?: string; desc?: string; coverImage?: string; endTime?: string}};
    answer: RawGroup;
  };
}
