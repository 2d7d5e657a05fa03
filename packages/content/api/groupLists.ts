import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {RawGroup} from '@/packages/common/contract/groupShapes';
import {parse, parseRequired, rowsOf, texts} from '@/packages/common/schemas';
import {Group, type GroupRow} from '../model/records/group/Group';
import {distinctUsers} from './parts';

type Answered = readonly RawGroup[] | undefined;

const idsOf = (groups: {id?: string}[]) =>
  parse(
    texts,
    groups.map(({id}) => id),
  );

const recordsOf = (groups: Answered) => {
  const groupInfos = rowsOf(groups).map(Group.fromCloudFuncResult);
  return {groupInfos, groupIds: idsOf(groupInfos)};
};

const plainOf = (groups: Answered) => {
  const groupInfos = rowsOf(groups).map(Group.parseGroupPureObject);
  return {groupInfos, groupIds: idsOf(groupInfos)};
};

/** Parses a group without its latest articles and notices, so that the stored ones stay. */
export function parseStrippedGroup(group: RawGroup): Omit<GroupRow, 'abstFeeds' | 'groupNotices'> {
  const {abstFeeds: _feeds, groupNotices: _notices, ...fields} = Group.parseGroupPureObject(group);
  return fields;
}

const strippedOf = (groups: Answered) => {
  const groupInfos = rowsOf(groups).map(parseStrippedGroup);
  return {groupInfos, groupIds: idsOf(groupInfos)};
};

export const parseIncomingUserGroupsByType = recordsOf;
export const parseIncomingRecommendGroups = ({groupList}: {groupList?: RawGroup[]}) => plainOf(groupList);
/** For a plate of teachers the response contains users instead of groups. */
export const parseIncomingHotGroups = (answer: RawGroup[] | {datas: object[]}) =>
  strippedOf('datas' in answer ? [] : answer);

export const fetchTaggedGroups = createCacheableCall('wexaFetchTaggedGroups', strippedOf);
export const fetchCampusList = createCacheableCall('wexaFetchCampusList', strippedOf);
export const fetchRecommendGroupsByType = createCacheableCall('wexaFetchRecommendGroupsByType');
export const fetchPlateGroupsByTag = createCacheableCall('wexaFetchPlateGroupsByTag', plainOf);
export const fetchHotGroupsByType = createCacheableCall('wexaFetchHotGroupsByType');
export const fetchRelatedGroupsForPlate = createCacheableCall('wexaFetchRelatedGroupsForPlate', recordsOf);
export const fetchGroupsByIdList = createCacheableCall('wexaFetchGroupsByIdList', groups => ({
  groupInfos: plainOf(groups).groupInfos,
}));
export const fetchUserGroupsByType = createCacheableCall('wexaFetchUserGroupsByType');
export const fetchFollowedGroupsByType = createCacheableCall('wexaFetchFollowedGroupsByType', recordsOf);
export const fetchFollowedGroupIdsByType = createCacheableCall('wexaFetchFollowedGroupIdsByType', ids =>
  parse(texts, ids),
);
export const fetchPlateGroupIdsByTags = createCloudCall('wexaGetPlateGroupIdsByTags', ids => parseRequired(texts, ids));

export const fetchLatestGroupsByType = createCacheableCall('wexaFetchLatestGroupsByType', groups => ({
  ...strippedOf(groups),
  userList: distinctUsers(rowsOf(groups).map(({creator}) => creator)),
}));

export const fetchUserClassGroups = createCacheableCall('wexaFetchUserClassGroups', answer => {
  const classes = recordsOf(rowsOf(answer?.groupInfos).map(({group}) => group));
  return {
    ...classes,
    userClassGroups: classes.groupInfos.map(({id, abstUser}) => ({groupId: id!, groupUserId: abstUser!})),
  };
});
