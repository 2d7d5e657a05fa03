import {calling, reading} from '@/packages/common/cloud/calls';
import type {RawGroup} from '@/packages/common/contract/groupShapes';
import {need, rowsOf, take, texts} from '@/packages/common/kinds';
import {Group, type GroupRow} from '../model/records/group/Group';
import {distinctUsers} from './parts';

type Answered = readonly RawGroup[] | undefined;

const idsOf = (groups: {id?: string}[]) =>
  take(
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

/** A group whose latest articles and notices aren't told, so that those that are held stay. */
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
/** For a plate of teachers the answer holds people instead. */
export const parseIncomingHotGroups = (answer: RawGroup[] | {datas: object[]}) =>
  strippedOf('datas' in answer ? [] : answer);

export const fetchTaggedGroups = reading('wexaFetchTaggedGroups', strippedOf);
export const fetchCampusList = reading('wexaFetchCampusList', strippedOf);
export const fetchRecommendGroupsByType = reading('wexaFetchRecommendGroupsByType');
export const fetchPlateGroupsByTag = reading('wexaFetchPlateGroupsByTag', plainOf);
export const fetchHotGroupsByType = reading('wexaFetchHotGroupsByType');
export const fetchRelatedGroupsForPlate = reading('wexaFetchRelatedGroupsForPlate', recordsOf);
export const fetchGroupsByIdList = reading('wexaFetchGroupsByIdList', groups => ({
  groupInfos: plainOf(groups).groupInfos,
}));
export const fetchUserGroupsByType = reading('wexaFetchUserGroupsByType');
export const fetchFollowedGroupsByType = reading('wexaFetchFollowedGroupsByType', recordsOf);
export const fetchFollowedGroupIdsByType = reading('wexaFetchFollowedGroupIdsByType', ids => take(texts, ids));
export const fetchPlateGroupIdsByTags = calling('wexaGetPlateGroupIdsByTags', ids => need(texts, ids));

export const fetchLatestGroupsByType = reading('wexaFetchLatestGroupsByType', groups => ({
  ...strippedOf(groups),
  userList: distinctUsers(rowsOf(groups).map(({creator}) => creator)),
}));

export const fetchUserClassGroups = reading('wexaFetchUserClassGroups', answer => {
  const classes = recordsOf(rowsOf(answer?.groupInfos).map(({group}) => group));
  return {
    ...classes,
    userClassGroups: classes.groupInfos.map(({id, abstUser}) => ({groupId: id!, groupUserId: abstUser!})),
  };
});
