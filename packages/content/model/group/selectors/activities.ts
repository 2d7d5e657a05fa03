import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userInfoById} from '@/packages/user/selectors/session';
import {feedBaseInfoById, feedDetailById} from '../../feed/selectors';
import {ActivityInfo, type ActivityInfoFields} from '../../records/group/ActivityInfo';
import type {ActivityFeeds, ContributedFeed, PlateCategory} from '../../records/group/GroupState';
import {activityFeedsKey, plateStateKey} from '../keys';
import {type GroupInfo, getGroupById, getGroupIdsByPath, getGroupInfoById} from './groups';
import {groupSlice} from './slice';

const NO_ACTIVITY: ActivityDetail = plain(new ActivityInfo());
const NO_ACTIVITY_FEEDS: ActivityFeeds = {feedInfos: []};
const NO_FEEDS: readonly ContributedFeed[] = [];

export interface PlateRow {
  groupId: string;
  plateName?: string;
  coverImage?: string;
}

const withCover = (state: RootState, row: {groupId: string}): PlateRow => ({
  ...row,
  coverImage: getGroupById(state, row.groupId).coverImage,
});

const platesOf = (state: RootState, plateType: string, expiredFlag?: boolean) =>
  groupSlice(state).plateList.get(plateType)?.get(plateStateKey(expiredFlag));

/** The plates by category. Categories without a list are left out. */
export const getPlateList = memoized(
  (state, plateType: string, expiredFlag?: boolean): {type: string; name?: string; datas: PlateRow[]}[] =>
    Object.entries(plain<{[type: string]: PlateCategory}>(platesOf(state, plateType, expiredFlag)) ?? {}).flatMap(
      ([type, category]) =>
        Array.isArray(category?.datas)
          ? {type, name: category.name, datas: category.datas.filter(Boolean).map(row => withCover(state, row))}
          : [],
    ),
);

const rowsIn = (kind: 'plate' | 'activity') => {
  const rowsOf = (state: RootState, expiredFlag?: boolean) =>
    getGroupIdsByPath<{groupId: string}>(state, ['groupList', kind, plateStateKey(expiredFlag)]);
  return memoized((state, expiredFlag?: boolean): PlateRow[] =>
    rowsOf(state, expiredFlag).map(row => withCover(state, row)),
  );
};

const getPlateRows = rowsIn('plate');
export const getActivityList = rowsIn('activity');

export const getRecommendPlates = (state: RootState, groupType?: string, expiredFlag?: boolean) =>
  groupType === 'plate' ? getPlateRows(state, expiredFlag) : getActivityList(state, expiredFlag);

/** An activity with its announcement, its published results and its group. */
export interface ActivityDetail extends Omit<Partial<ActivityInfoFields>, 'judges'> {
  judges?: any[];
  publicFeed?: ReturnType<typeof feedBaseInfoById>;
  relatedFeed?: ReturnType<typeof feedDetailById>;
  coverImage?: string;
  /** If set, shown instead of `coverImage`. */
  bannerImg?: string;
  name?: string;
  desc?: string;
  repostCount?: number;
  creator?: UserInfoFields;
  articCnt?: number;
  memberCnt?: number;
  endTime?: string;
}

export const activityInfoById = memoized((state, groupId: string): ActivityDetail => {
  const stored = groupSlice(state).activityInfoById.get(groupId);
  if (!stored) return NO_ACTIVITY;
  const group = getGroupById(state, groupId);
  const related = stored.relatedFeedId && feedDetailById(state, stored.relatedFeedId);
  return {
    ...stored,
    judges: plain(stored.judges),
    ...(stored.publicFeedId && {publicFeed: feedBaseInfoById(state, stored.publicFeedId)}),
    ...(related && {
      relatedFeed: related,
      coverImage: related.cover,
      name: related.title,
      desc: related.abstract,
      introHtml: related.content,
      repostCount: related.repostCount ?? 0,
    }),
    creator: plain(userInfoById(state, group.creatorId)),
    articCnt: group.articleCnt,
    memberCnt: group.memberCnt,
    endTime: group.endTime,
    bannerImg: group.bannerImg,
    status: group.status,
  };
});

/** The current user's contributions to an activity. */
export const myContributeList = (state: RootState, groupId: string): readonly ContributedFeed[] =>
  groupSlice(state).contributeListById.get(groupId) ?? NO_FEEDS;

const feedsOf = (state: RootState, groupId: string, reviewStatus?: string, sortKey?: string) =>
  groupSlice(state).activityFeedsById.get(activityFeedsKey(groupId, reviewStatus, sortKey)) ?? NO_ACTIVITY_FEEDS;

type Choice = [groupId: string, sortKey?: string, order?: string, reviewStatus?: string];

export const getActivityFeedListById = memoized((state, ...[groupId, sortKey, order, reviewStatus]: Choice) => {
  const {feedInfos, totalCnt = 0, ctrbUserCnt} = feedsOf(state, groupId, reviewStatus, sortKey);
  const datas = feedInfos
    .map(({feedId, contributedAt}) => ({...feedBaseInfoById(state, feedId), contributedAt}))
    .filter(({id, active}) => id && active !== 0);
  if (sortKey === 'comprehensiveScore') {
    const direction = order === 'desc' ? -1 : 1;
    datas.sort((one, other) => direction * ((one.comprehensiveScore || 0) - (other.comprehensiveScore || 0)));
  }
  return {datas, totalCnt, ctrbUserCnt};
});

/** Reads the activities of a user from the store, without a request. */
export const fetchUserActivityGroups = memoized((state, userId: string): {totalCnt: number; groups: GroupInfo[]} => {
  const {totalCnt = 0, groupList = []} = groupSlice(state).userActivitiyGroups.get(userId) ?? {};
  return {totalCnt, groups: groupList.map(groupId => plain(getGroupInfoById(state, groupId)))};
});
