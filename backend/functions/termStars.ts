import type {SchoolStar} from '@/packages/common/contract/discovery';
import type {RawSchoolInfo} from '@/packages/common/contract/groupShapes';
import type {RawStar, StarUserRow} from '@/packages/common/contract/points';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {requireGroup} from '../groups/members';
import {rawSchoolInfo, rawSchoolStar} from '../groups/schools';
import {pageOf, sortHighestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {requirePermission} from '../people/roles';
import {pick} from '../pick';
import {rawUserDetail, userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';
import {findPeople} from './userSearches';

const rawStar = (star: Row<'Star'>): RawStar => ({
  ...pick(star, ['objectId', 'starUserId', 'termCnt', 'curStar', 'createdAt']),
  type: 'user',
});

function userRow(context: Context, star: Row<'Star'>): StarUserRow {
  const userInfo = rawUser(context, star.starUserId);
  return {userInfo, userDetailInfo: rawUserDetail(context, userInfo.detail.objectId), star: rawStar(star)};
}

const schoolRow = (context: Context, star: Row<'SchoolStar'>): {schoolInfo: RawSchoolInfo; star: SchoolStar} => ({
  schoolInfo: rawSchoolInfo(context, requireGroup(context.db, star.group)),
  star: rawSchoolStar(star),
});

/** Ends the term of the current star user or star school. Returns `termCnt` and `curStar` for the next one. */
export function startNextStarTerm(db: Database, className: 'Star' | 'SchoolStar') {
  for (const {objectId} of db.find(className, {curStar: true})) db.update(className, objectId, {curStar: false});
  const last = Math.max(0, ...db.find(className).map(({termCnt}) => termCnt));
  return {termCnt: last + 1, curStar: true};
}

export const termStarFunctions = {
  wexaFetchTermStars({type, page}, context) {
    const {db} = context;
    const latestFirst = <T extends {termCnt: number}>(stars: T[]) => sortHighestFirst(stars, ({termCnt}) => termCnt);
    if (type === 'starSchool') {
      const stars = latestFirst(db.find('SchoolStar'));
      return {starList: pageOf(stars, {page}).map(star => schoolRow(context, star)), totalCnt: stars.length};
    }
    const stars = latestFirst(db.find('Star'));
    return {starList: pageOf(stars, {page}).map(star => userRow(context, star)), totalCnt: stars.length};
  },

  /** Clients use the response in two places: one reads the first entry (school), the other the last (user). */
  wexaGetSuperStar(_, context) {
    const school = context.db.first('SchoolStar', {curStar: true});
    const user = context.db.first('Star', {curStar: true});
    return school && user ? [schoolRow(context, school), userRow(context, user)] : [];
  },

  wexaAddStar({userId, groupId}, context) {
    const {db} = context;
    requirePermission(context, 'SET_SUPERSTAR');
    if (groupId) {
      const {objectId: group, desc} = requireGroup(db, groupId);
      return {star: rawSchoolStar(db.create('SchoolStar', {group, desc, ...startNextStarTerm(db, 'SchoolStar')}))};
    }
    const {objectId: starUserId} = db.getOrThrow('_User', userId);
    const star = rawStar(db.create('Star', {starUserId, ...startNextStarTerm(db, 'Star')}));
    return {star: {...star, termtotalCnt: db.count('Star', {starUserId})}};
  },

  wexaSearchUsersInStar: ({searchKey}, context) =>
    pageOf(findPeople(context, searchKey), {}).map(({objectId}) => {
      const [star] = sortHighestFirst(context.db.find('Star', {starUserId: objectId}), ({termCnt}) => termCnt);
      return {user: userWithDetail(context, objectId), star: star && rawStar(star)};
    }),
} satisfies Handlers;
