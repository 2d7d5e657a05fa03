import type {RawGroup} from '@/packages/common/contract/groupShapes';
import type {RawUser} from '@/packages/common/contract/shapes';
import {hasObjectId} from '@/packages/common/objectIds';
import {plain} from '@/packages/common/plain';
import {Group, type GroupFields} from '../model/records/group/Group';
import {itemsOf} from '../model/utils/listHelpers';
import {calling, reading} from './calls';

type Answered = readonly RawGroup[] | undefined;

const idsOf = (groups: Answered) => itemsOf<RawGroup>(groups).map(group => hasObjectId(group)!);

const recordsOf = (groups: Answered) => {
  const groupInfos = itemsOf<RawGroup>(groups).map(Group.fromCloudFuncResult);
  return {groupInfos, groupIds: groupInfos.map(({id}) => id!)};
};

const plainOf = (groups: Answered) => ({
  groupIds: idsOf(groups),
  groupInfos: itemsOf<RawGroup>(groups).map(Group.parseGroupPureObject),
});

/** A group whose latest articles and notices aren't told, so that those that are held stay. */
export function parseStrippedGroup(group: RawGroup): Omit<GroupFields, 'abstFeeds' | 'groupNotices'> {
  const {abstFeeds: _feeds, groupNotices: _notices, ...fields} = plain<GroupFields>(Group.fromCloudFuncResult(group));
  return fields;
}

const strippedOf = (groups: Answered) => ({
  groupIds: idsOf(groups),
  groupInfos: itemsOf<RawGroup>(groups).map(parseStrippedGroup),
});

export const parseIncomingUserGroupsByType = recordsOf;
export const parseIncomingRecommendGroups = ({groupList}: {groupList?: RawGroup[]}) => plainOf(groupList);
/** For a plate of teachers the answer holds people instead. */
export const parseIncomingHotGroups = (answer: RawGroup[] | {datas: object[]}) =>
  strippedOf(Array.isArray(answer) ? answer : undefined);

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
export const fetchFollowedGroupIdsByType = reading('wexaFetchFollowedGroupIdsByType');
export const fetchPlateGroupIdsByTags = calling('wexaGetPlateGroupIdsByTags');

export const fetchLatestGroupsByType = reading('wexaFetchLatestGroupsByType', groups => {
  const creators = new Map<string, RawUser>();
  for (const {creator} of itemsOf<RawGroup>(groups)) {
    if (creator && !creators.has(creator.objectId)) creators.set(creator.objectId, creator);
  }
  return {...strippedOf(groups), userList: [...creators.values()]};
});

export const fetchUserClassGroups = reading('wexaFetchUserClassGroups', answer => {
  const classes = recordsOf(itemsOf(answer?.groupInfos).map(({group}) => group));
  return {
    ...classes,
    userClassGroups: classes.groupInfos.map(({id, abstUser}) => ({groupId: id!, groupUserId: abstUser!})),
  };
});
