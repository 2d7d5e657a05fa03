import {List} from 'immutable';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {memoized} from '@/packages/user/selectors/memoized';
import {userDetailById, userInfoById} from '@/packages/user/selectors/session';
import {feedById} from '../../feed/selectors';
import {Group, type GroupFields} from '../../records/group/Group';
import type {PlainForm} from '../../utils/plainForm';
import {remembered} from '../../utils/remembered';
import {getGroupMemberById} from './memberById';
import {newestFirst} from './newestFirst';
import {NO_IDS, slice, sources} from './slice';

const NO_GROUP = new Group();
const NOTHING = {};
const LATEST_CONTRIBUTIONS = 5;

/** A group as views get it. */
export type GroupInfo = PlainForm<GroupFields> & {creator?: UserInfoFields};

export const getGroupById = (state: RootState, groupId?: string): Group =>
  (groupId && slice(state).groupById.get(groupId)) || NO_GROUP;

const baseInfos = remembered<GroupInfo>();

export function groupBaseInfoById(state: RootState, groupId?: string): GroupInfo {
  const group = getGroupById(state, groupId);
  if (!group.id) return plain(group);
  const creator = userInfoById(state, group.creatorId);
  return baseInfos(group, [creator], () => ({...plain<GroupInfo>(group), creator: plain(creator)}));
}

const withNoticeFeeds = remembered<Group>();

/** The group with its notice articles in place of their ids. */
export function getGroupInfoById(state: RootState, groupId?: string): Group {
  const group = getGroupById(state, groupId);
  if (group.groupNoticeFeeds.isEmpty()) return group;
  const rows = group.groupNoticeFeeds.map(feedId => {
    const feed = feedById(state, feedId);
    const creator = userInfoById(state, feed.creatorId);
    return {feed, creator, member: getGroupMemberById(state, groupId, feed.creatorId)};
  });
  const from = rows.toArray().flatMap(row => Object.values(row));
  return withNoticeFeeds(group, from, () =>
    group.set(
      'groupNoticeFeeds',
      rows.map(({feed, creator, member}) => ({
        feed: plain(feed),
        creator: plain(creator),
        member: plain(member),
      })) as List<any>,
    ),
  );
}

/** Groups that were never loaded are left out. */
export const getGroupsByIdList = memoized(
  (state, _groupIds?: readonly string[]) => sources(state),
  (state, groupIds?: readonly string[]): GroupInfo[] =>
    (groupIds ?? []).map(groupId => groupBaseInfoById(state, groupId)).filter(({id}) => id),
);

type ListField = 'taggedGroups' | 'userGroups' | 'userClassGroups' | 'toppedGroups';

const idsIn =
  (field: ListField) =>
  (state: RootState, key?: string): List<string> => {
    const ids = key && slice(state)[field].get(key);
    return List.isList(ids) ? (ids as List<string>) : NO_IDS;
  };

const groupsIn = (idsOf: (state: RootState, key?: string) => List<string>) =>
  memoized(
    (state, key?: string) => [idsOf(state, key), ...sources(state)],
    (state, key?: string): List<Group> => idsOf(state, key).map(groupId => getGroupInfoById(state, groupId)),
  );

export const getTaggedGroupIds = idsIn('taggedGroups');
export const getTaggedGroups = groupsIn(getTaggedGroupIds);
export const getUserGroupIds = idsIn('userGroups');
export const getUserClassGroupIds = idsIn('userClassGroups');
export const getUserClassGroups = groupsIn(getUserClassGroupIds);
export const getToppedGroupIds = idsIn('toppedGroups');
export const getToppedGroups = groupsIn(getToppedGroupIds);

export const getColumnGroupIds = (state: RootState): List<string> => slice(state).columnGroups;

/** For a one-line post the column of that name, for an article all the others. */
export const getColumnGroupByName = memoized(
  (state, _feedId: string, _name: string) => [getColumnGroupIds(state), ...sources(state)],
  (state, feedId, name): List<Group> => {
    const columns = getColumnGroupIds(state).map(groupId => getGroupInfoById(state, groupId));
    return feedById(state, feedId).feedType === 'sentence'
      ? columns.filter(column => column.name === name).take(1)
      : columns.filter(column => column.name !== name);
  },
);

/** A list of ids, or of rows that name a group, at a path below the slice. */
export function getGroupIdsByPath<T = string>(state: RootState, path: readonly (string | undefined)[]): readonly T[] {
  const ids = slice(state).getIn(path as string[]);
  return plain(List.isList(ids) ? ids : NO_IDS);
}

export const getFollowedGroupIdsByType = (state: RootState, userId?: string, groupType?: string): readonly string[] =>
  getGroupIdsByPath(state, ['userGroupRelation', 'user', userId, 'followed', groupType]);

export const getFollowedGroupByType = memoized(
  (state, userId?: string, groupType?: string) => [
    getFollowedGroupIdsByType(state, userId, groupType),
    slice(state).groupById,
  ],
  (state, userId?: string, groupType?: string): Group[] =>
    getFollowedGroupIdsByType(state, userId, groupType).map(groupId => getGroupById(state, groupId)),
);

export const hasFollowed = (state: RootState, userId?: string, groupId?: string, groupType?: string): boolean =>
  groupId !== undefined && getFollowedGroupIdsByType(state, userId, groupType).includes(groupId);

export const getGroupTags = (state: RootState, groupId: string) => slice(state).groupTagsById.get(groupId);

export const getGroupBanners = (state: RootState, groupId: string): readonly any[] =>
  plain(slice(state).groupBannerById.get(groupId) ?? NO_IDS);

const latestContributions = remembered<any[]>();

export function getGroupContributeFeeds(state: RootState, groupId: string): readonly any[] {
  const {contributeRecords} = getGroupById(state, groupId);
  return latestContributions(contributeRecords, [], () =>
    contributeRecords
      .toArray()
      .map(record => plain(record))
      .sort(newestFirst(record => record.contributeTime))
      .slice(0, LATEST_CONTRIBUTIONS),
  );
}

export const getSiteClassStarInfo = memoized(
  (state, _groupId: string) => sources(state),
  (state, groupId) => {
    if (!slice(state).groupById.has(groupId)) return NOTHING;
    const {siteStarMem} = getGroupById(state, groupId);
    const {penName} = getGroupMemberById(state, groupId, siteStarMem);
    return {
      userInfo: {...plain<UserInfoFields>(userInfoById(state, siteStarMem)), penName},
      detailInfo: plain(userDetailById(state, siteStarMem)),
    };
  },
);

const NO_NUMBERS = {pubCnt: 0, socialCnt: 0};

export const getGroupSpecialNumber = (state: RootState, groupId: string) =>
  slice(state).groupSpecialNumber.get(groupId) ?? NO_NUMBERS;
