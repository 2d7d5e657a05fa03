import type {Context} from '../context';
import type {Row} from '../database';
import {classesOf, requireGroup} from '../groups/members';
import {rawGroup} from '../groups/responses';
import {distinct, pageWithMinSize, sortHighestFirst, sortNewestFirst} from '../paging';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type Group = Row<'Group'>;

const MAX_RECOMMENDED = 30;

const rawGroups = (context: Context, groups: Group[]) => groups.map(group => rawGroup(context, group));

const tagged = ({db}: Context, tag: string, type?: Group['subType']) =>
  db.find('Group', type && {subType: type}).filter(({tags}) => tags.includes(tag));

export const groupListFunctions = {
  wexaFetchHotGroupsByType({groupType, tag, ...paging}, context) {
    const {db} = context;
    const plate = tag ? requireGroup(db, tag) : undefined;
    if (plate?.isTeacherPlate) {
      const people = db.find('GroupMember', {group: plate.objectId}).map(({user}) => db.getOrThrow('_User', user));
      return {
        datas: pageWithMinSize(people, paging).map(({objectId}) => userWithDetail(context, objectId)),
        totalCnt: people.length,
      };
    }
    const groups = db.find('Group', {subType: groupType, ...(plate && {relativePlate: plate.objectId})});
    const hottest = sortHighestFirst(groups, ({objectId}) => db.count('GroupFollow', {group: objectId}));
    return rawGroups(context, pageWithMinSize(hottest, paging));
  },

  wexaFetchLatestGroupsByType: ({groupType, ...paging}, context) =>
    rawGroups(context, pageWithMinSize(sortNewestFirst(context.db.find('Group', {subType: groupType})), paging)),

  wexaFetchRecommendGroupsByType({groupType, limit = MAX_RECOMMENDED}, context) {
    const shown = context.db.find('Group', groupType && {subType: groupType}).filter(({bannerImg}) => bannerImg);
    return {groupList: rawGroups(context, shown.slice(0, Math.min(limit, MAX_RECOMMENDED)))};
  },

  wexaFetchRelatedGroupsForPlate: ({groupId, groupType}, context) =>
    rawGroups(context, context.db.find('Group', {relativePlate: groupId, subType: groupType})),

  wexaFetchPlateGroupsByTag: ({tag}, context) => rawGroups(context, tagged(context, tag, 'plate')),

  wexaGetPlateGroupIdsByTags(params, context) {
    const {tagList, plateType} = params;
    const groups =
      plateType === 'campus'
        ? context.db.find('Group', {subType: 'campus'}).filter(({name}) => tagList.includes(name))
        : tagList.flatMap(tag => tagged(context, tag, 'plate'));
    return distinct(groups.map(({objectId}) => objectId));
  },

  wexaFetchTaggedGroups: ({tag}, context) => rawGroups(context, tag ? tagged(context, tag) : context.db.find('Group')),

  wexaFetchCampusList: ({pageIndex, ...paging}, context) =>
    rawGroups(context, pageWithMinSize(context.db.find('Group', {subType: 'campus'}), {...paging, page: pageIndex})),

  wexaFetchUserClassGroups({detailId}, context) {
    const {db} = context;
    const userId = db.getOrThrow('UserDetail', detailId).userId;
    return {groupInfos: classesOf(db, userId).map(group => ({group: rawGroup(context, group)}))};
  },
} satisfies Handlers;
