import type {Row} from '../database';
import {fail} from '../errors';
import {membership, requireGroup, requireManager} from '../groups/members';
import {groupsByPoints, monthlyStatsOf, mostActiveGroups} from '../groups/mostActive';
import {rawGroup} from '../groups/responses';
import {rawSchoolInfo} from '../groups/schools';
import {pageOf, pageWithMinSize} from '../paging';
import {requirePermission} from '../people/roles';
import {pick} from '../pick';
import {userWithDetail} from '../writing/userDetails';
import {groupFunctions} from './groups';
import type {Handlers} from './handlers';

export const schoolPageFunctions = {
  wexaSetClassGroupStar({groupId, userId}, context) {
    const {db} = context;
    const {subType} = requireManager(context, groupId);
    if (subType !== 'classSite' || !membership(db, db.getOrThrow('_User', userId), groupId)) fail(101);
    db.update('Group', groupId, {siteStarMem: userId});
    return {starByGroupId: groupId, starUserId: userId};
  },

  wexaCancelSiteClassStar({groupId}, context) {
    requireManager(context, groupId);
    context.db.update('Group', groupId, {siteStarMem: undefined});
    return {};
  },

  wexaFetchSchoolBasicInfos: ({groupId}, context) => ({
    schoolInfo: rawSchoolInfo(context, requireGroup(context.db, groupId, 'campus')),
  }),

  wexaFetchSchoolFullInfos: ({groupId}, context) => ({
    schoolInfo: rawSchoolInfo(context, requireGroup(context.db, groupId, 'campus')),
    group: groupFunctions.wexaGetGroupInfo_2({groupId}, context),
  }),

  wexaSearchSchoolGroup({searchKey, page}, context) {
    const {db} = context;
    const wanted = searchKey.trim().toLowerCase();
    const found = db.find('Group', {subType: 'campus'}).filter(({name}) => name.toLowerCase().includes(wanted));
    return {
      data: pageOf(found, {page}).map(school => {
        const terms = db.find('SchoolStar', {group: school.objectId});
        return {
          schoolInfo: rawSchoolInfo(context, school),
          starSchoolDetailInfo: {
            isCurrentStar: terms.some(({curStar}) => curStar),
            totalStarCnt: terms.length,
            starHistory: terms.map(({termCnt}) => termCnt).sort((one, other) => one - other),
          },
        };
      }),
    };
  },

  wexaUpdateSchoolBasicInfo({groupId, ...changes}, context) {
    const {db} = context;
    requireGroup(db, groupId, 'campus');
    requireManager(context, groupId);
    db.update('Group', groupId, pick(changes, ['name', 'desc', 'coverImage', 'backgroundCover']));
    return {};
  },

  wexaUpdateSchoolStarDesc({starId, desc}, context) {
    requirePermission(context, 'SET_SUPERSTAR');
    context.db.update('SchoolStar', context.db.getOrThrow('SchoolStar', starId).objectId, {desc});
    return {};
  },

  wexaFetchRecommendTeachers({groupId, ...paging}, context) {
    const teachers = context.db.find('TeacherRecommendation', {group: groupId});
    return {
      data: pageWithMinSize(teachers, paging).map(({user, intro}) => ({
        teacher: userWithDetail(context, user),
        intro,
        userId: user,
      })),
      total: teachers.length,
    };
  },

  wexaFetchGroupStatRankList({groupType, areaCode, ...paging}, context) {
    const {db} = context;
    const liesThere = ({schoolCode}: Row<'Group'>) => {
      if (groupType === 'classSite') return schoolCode === areaCode;
      const school = db.first('School', {code: schoolCode});
      return school !== undefined && [school.province, school.city, school.district].includes(areaCode!);
    };
    const groups = db.find('Group', {subType: groupType}).filter(group => !areaCode || liesThere(group));
    const ranking = (groupType === 'classSite' ? groupsByPoints : mostActiveGroups)(db, groups);
    return {
      rankList: pageWithMinSize(ranking, paging).map(({row, rankValue}) => ({
        groupId: row.objectId,
        rankValue,
        group: rawGroup(context, row),
      })),
      totalCnt: ranking.length,
    };
  },

  wexaFetchStatDataSummary: ({groupId}, {db}) => ({monthly: monthlyStatsOf(db, requireGroup(db, groupId))}),
} satisfies Handlers;
