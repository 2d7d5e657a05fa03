import {List} from 'immutable';
import type {Banner} from '@/packages/common/contract/shapes';
import {lookupSelector, memoized} from '@/packages/common/memoized';
import {type Plain, plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {userDetailById, userInfoById} from '@/packages/user/selectors/session';
import {feedById} from '../../feed/selectors';
import {Group, type GroupFields} from '../../records/group/Group';
import {getGroupMemberById} from './memberById';
import {newestFirst} from './newestFirst';
import {groupSlice, NO_IDS} from './slice';

const NO_GROUP = new Group();
const NOTHING = {};
const LATEST_CONTRIBUTIONS = 5;

/** A group as a plain object, with its creator. */
export type GroupInfo = Plain<GroupFields> & {creator?: UserInfoFields};

export type LoadedGroup = GroupInfo & {id: string};

export const isLoadedGroup = <G extends GroupInfo>(group: G): group is G & LoadedGroup => Boolean(group.id);

export const getGroupById = lookupSelector(
  (state, groupId?: string): Group => (groupId && groupSlice(state).groupById.get(groupId)) || NO_GROUP,
);

export const groupBaseInfoById = memoized((state, groupId?: string): GroupInfo => {
  const group = getGroupById(state, groupId);
  return group.id
    ? {...plain<GroupInfo>(group), creator: plain(userInfoById(state, group.creatorId))}
    : plain<GroupInfo>(group);
});

/** A group whose `groupNoticeFeeds` contains articles instead of ids. */
export const getGroupInfoById = memoized((state, groupId?: string): Group => {
  const group = getGroupById(state, groupId);
  if (group.groupNoticeFeeds.isEmpty()) return group;
  const rows = group.groupNoticeFeeds.map(feedId => {
    const feed = feedById(state, feedId);
    return {
      feed: plain(feed),
      creator: plain(userInfoById(state, feed.creatorId)),
      member: plain(getGroupMemberById(state, groupId, feed.creatorId)),
    };
  });
  return group.set('groupNoticeFeeds', rows as List<any>);
});

/** Returns the groups with these ids, without those that were never loaded. */
export const getGroupsByIdList = memoized((state, groupIds?: readonly string[]): LoadedGroup[] =>
  (groupIds ?? []).map(groupId => groupBaseInfoById(state, groupId)).filter(isLoadedGroup),
);

type ListField = 'taggedGroups' | 'userGroups' | 'userClassGroups' | 'toppedGroups';

const idsIn =
  (field: ListField) =>
  (state: RootState, key?: string): List<string> => {
    const ids = key && groupSlice(state)[field].get(key);
    return List.isList(ids) ? (ids as List<string>) : NO_IDS;
  };

const groupsIn = (idsOf: (state: RootState, key?: string) => List<string>) =>
  memoized((state, key?: string): List<Group> => idsOf(state, key).map(groupId => getGroupInfoById(state, groupId)));

export const getTaggedGroupIds = idsIn('taggedGroups');
export const getTaggedGroups = groupsIn(getTaggedGroupIds);
export const getUserGroupIds = idsIn('userGroups');
export const getUserClassGroupIds = idsIn('userClassGroups');
export const getUserClassGroups = groupsIn(getUserClassGroupIds);
export const getToppedGroupIds = idsIn('toppedGroups');
export const getToppedGroups = groupsIn(getToppedGroupIds);

export const getColumnGroupIds = (state: RootState): List<string> => groupSlice(state).columnGroups;

/** For a one-line post, returns only the column with this name; for an article, all columns except that one. */
export const getColumnGroupByName = memoized((state, feedId: string, name: string): List<Group> => {
  const columns = getColumnGroupIds(state).map(groupId => getGroupInfoById(state, groupId));
  return feedById(state, feedId).feedType === 'sentence'
    ? columns.filter(column => column.name === name).take(1)
    : columns.filter(column => column.name !== name);
});

/** The list at a path in the slice: ids of groups, or rows with a `groupId`. */
export function getGroupIdsByPath<T = string>(state: RootState, path: readonly (string | undefined)[]): readonly T[] {
  const ids = groupSlice(state).getIn(path as string[]);
  return plain(List.isList(ids) ? ids : NO_IDS);
}

export const getFollowedGroupIdsByType = (state: RootState, userId?: string, groupType?: string): readonly string[] =>
  getGroupIdsByPath(state, ['userGroupRelation', 'user', userId, 'followed', groupType]);

export const getFollowedGroupByType = memoized((state, userId?: string, groupType?: string): Group[] =>
  getFollowedGroupIdsByType(state, userId, groupType).map(groupId => getGroupById(state, groupId)),
);

export const hasFollowed = (state: RootState, userId?: string, groupId?: string, groupType?: string): boolean =>
  groupId !== undefined && getFollowedGroupIdsByType(state, userId, groupType).includes(groupId);

export const getGroupTags = (state: RootState, groupId: string) => groupSlice(state).groupTagsById.get(groupId);

export const getGroupBanners = (state: RootState, groupId: string): readonly Banner[] =>
  plain(groupSlice(state).groupBannerById.get(groupId) ?? NO_IDS);

/** The latest articles that were contributed to a group. */
export const getGroupContributeFeeds = memoized((state, groupId: string): readonly any[] =>
  getGroupById(state, groupId)
    .contributeRecords.toArray()
    .map(record => plain(record))
    .sort(newestFirst(record => record.contributeTime))
    .slice(0, LATEST_CONTRIBUTIONS),
);

/** The member who is the star of a class. */
export interface ClassStar {
  userInfo?: UserInfoFields & {penName?: string};
  detailInfo?: UserDetailFields;
}

export const getSiteClassStarInfo = memoized((state, groupId: string): ClassStar => {
  if (!groupSlice(state).groupById.has(groupId)) return NOTHING;
  const {siteStarMem} = getGroupById(state, groupId);
  const {penName} = getGroupMemberById(state, groupId, siteStarMem);
  return {
    userInfo: {...plain<UserInfoFields>(userInfoById(state, siteStarMem)), penName},
    detailInfo: plain<UserDetailFields>(userDetailById(state, siteStarMem)),
  };
});

const NO_NUMBERS = {pubCnt: 0, socialCnt: 0};

/** A group's number of articles, and the total of their reviews and comments. */
export const getGroupSpecialNumber = (state: RootState, groupId: string) =>
  groupSlice(state).groupSpecialNumber.get(groupId) ?? NO_NUMBERS;
