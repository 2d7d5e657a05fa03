import type {SchoolRow} from '@/packages/common/contract/schools';
import type {Database, Row} from '../database';
import {membership, requireGroup} from '../groups/members';
import {rawFoundGroup} from '../groups/responses';
import {campusOf} from '../groups/schools';
import {stageOf} from '../groups/stages';
import {pageOf, pageWithMinSize, sortHighestFirst} from '../paging';
import {isPerson} from '../people/accounts';
import {exactlyDaysAgo} from '../times';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type School = Row<'School'>;

const area = ({code, name}: Row<'Area'>) => ({code, name});

/** Leaves out schools that have no group: the group's id becomes the `campus` of users who choose the school. */
const rowsOf = (db: Database, schools: School[]): SchoolRow[] =>
  schools.flatMap(({name, code}) => {
    const campus = campusOf(db, code);
    return campus ? {name, code, campus: campus.objectId} : [];
  });

const hottest = (schools: School[]) => sortHighestFirst(schools, ({hot = 0}) => hot);

const areasOf = ({province, city, district}: School) => [province, city, district];

export const schoolFunctions = {
  wexaGetSchoolByParentCode({parentCodes: [parent] = []}, {db}) {
    return db.find('Area', {parent: parent ?? ''}).map(area);
  },

  wexaGetParentByMyCode: ({code}, {db}) => area(db.getOrThrow('Area', db.getOrThrow('Area', code).parent)),

  wexaGetSchoolDetailByCode: ({code}, {db}) => {
    const [row] = rowsOf(db, db.find('School', {code}));
    return row ?? db.getOrThrow('School', undefined);
  },

  wexaGetHotSchool: ({pageSize, pageIndex}, {db}) =>
    pageOf(rowsOf(db, hottest(db.find('School'))), {page: pageIndex, pageSize}),

  /** With `parentCode`, an area that the user has chosen, the device's `province`, `city` and `country` are ignored. */
  wexaSearchSchoolWithArea({pageSize, pageIndex, searchKey = '', parentCode, province, city, country}, {db}) {
    const nearby = [province, city, country].filter(Boolean) as string[];
    const nameOf = (code: string) => db.get('Area', code)?.name ?? '';
    const wanted = searchKey.trim().toLowerCase();
    const found = db.find('School', school => {
      if (!school.name.toLowerCase().includes(wanted)) return false;
      if (parentCode) return areasOf(school).includes(parentCode);
      const names = areasOf(school).map(nameOf);
      return nearby.every(name => names.includes(name));
    });
    return pageOf(rowsOf(db, hottest(found)), {page: pageIndex, pageSize});
  },

  wexaGetRecommendClassSiteBySchool({schoolCode, classNo, page}, context) {
    if (!schoolCode && !classNo) return [];
    const classes = context.db.find('Group', {subType: 'classSite', ...(schoolCode && {schoolCode})});
    const likely = sortHighestFirst(classes, group => Number(group.classNo === classNo));
    return pageWithMinSize(likely, {page}).map(group => rawFoundGroup(context, group));
  },

  wexaFetchRecommendUserForClassSite({groupId, page}, context) {
    const {db, me} = context;
    const {schoolCode, grade, classNo} = requireGroup(db, groupId);
    const details = schoolCode ? db.find('UserDetail', {schoolCode}) : [];
    const anHourAgo = exactlyDaysAgo(1 / 24);
    const others = details.filter(({userId}) => {
      const user = db.get('_User', userId);
      const member = membership(db, user, groupId);
      // users who were added during the last hour stay in the list: without them, the next page would skip others
      const isFree = !member || (!member.isOwner && member.createdAt > anHourAgo);
      return user && isPerson(user) && isFree && userId !== me?.objectId;
    });
    const stage = stageOf(grade);
    const isOfStage = (detail: Row<'UserDetail'>) => stage !== undefined && stageOf(detail.grade) === stage;
    const likely = sortHighestFirst(others, detail => (isOfStage(detail) ? 1 + Number(detail.classNo === classNo) : 0));
    return pageWithMinSize(likely, {page}).map(({userId = ''}) => userWithDetail(context, userId));
  },
} satisfies Handlers;
