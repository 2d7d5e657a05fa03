import type {FeedRecordForm, Paging, RawFeed} from './feedShapes';
import type {RawActivity, RawGroup} from './groupShapes';
import type {Unread, UserWithDetail} from './shapes';

/** Groups, and in which order they are listed. */
export interface PlatesOrActivities {
  plateList: {groupId: string}[];
  groupList: RawGroup[];
}

interface PlateCategory {
  name: string;
  datas: {groupId: string; plateName: string}[];
}

export type ActivityFeed = Omit<RawFeed, 'creator'> & {creator: UserWithDetail; contributedAt: string};

/** What somebody contributed to an activity; read as it comes. */
export type ContributedFeed = FeedRecordForm & {contributedAt: string};

/** Plates, and activities: groups that collect articles until a day. */
export interface ActivityFunctions {
  wexaFetchPlateList_v3_0: {
    params: {};
    answer: {groupList: RawGroup[]; plateList: {[category: string]: PlateCategory}};
  };
  wexaGetRecommendPlates: {
    params: {expiredFlag?: boolean; includeNewProps0924?: boolean};
    answer: PlatesOrActivities;
  };
  /** Those that run. */
  wexaFetchActivityList: {params: {}; answer: PlatesOrActivities};
  /** With the flag only those that ended; without it they follow behind those that run. */
  wexaFetchActivityList_v3_3: {
    params: Paging & {expiredFlag?: boolean; includeNewProps0924?: boolean};
    answer: PlatesOrActivities & {totalCnt: number};
  };
  /** Error 2: the activity is gone. */
  wexaFetchActivityInfo: {
    params: {groupId: string; userId?: string; includeMyContributeCnt?: boolean};
    answer: {baseInfo: RawGroup; detailInfo: RawActivity};
  };
  wexaFetchActivityFeeds: {
    params: Paging & {
      groupId: string;
      /** With or without reviews. */
      reviewStatus?: 'all' | 'done' | 'none';
      sortBy?: 'comprehensiveScore' | 'contributedAt';
      sortOrder?: 'asc' | 'desc';
    };
    answer: {datas: ActivityFeed[]; totalCnt: number; ctrbUserCnt: number};
  };
  /** The caller's. */
  wexaFetchMyContributeList: {
    params: Paging & {groupId: string; userId?: string; queryType?: string};
    answer: {feedList: ContributedFeed[]; totalCnt: number};
  };
  /** Those that the user takes part in. */
  wexaFetchUserActivities: {params: Paging & {userId: string}; answer: {data: RawGroup[]; totalCnt: number}};
  /** Its announcement goes with it. */
  wexaDeleteActivity: {
    params: {groupId: string; feedId?: string; userId?: string; deleteTimelineFlag?: boolean};
    answer: Unread;
  };
  wexaUpdateGroupActivityInfo: {
    params: {groupId: string; groupInfo: {name?: string; desc?: string; coverImage?: string; endTime?: string}};
    answer: RawGroup;
  };
}
