import type {Database, Row} from '../database';
import {sortHighestFirst} from '../paging';
import {isPerson} from './accounts';
import {pointsThisMonth} from './points';

export interface RankedUser {
  userId: string;
  rankValue: number;
}

interface RankingFilter {
  userType?: string;
  /** The code of a province, city or district. */
  areaCode?: string;
}

/** The users who earned points this month, highest first. */
export function pointRanking(db: Database, {userType, areaCode}: RankingFilter = {}): RankedUser[] {
  const rows = db
    .find('_User', user => isPerson(user) && (!userType || user.type === userType))
    .filter(user => !areaCode || isSchoolIn(db, user, areaCode))
    .map(({objectId}) => ({userId: objectId, rankValue: pointsThisMonth(db, objectId)}));
  return sortHighestFirst(
    rows.filter(({rankValue}) => rankValue > 0),
    ({rankValue}) => rankValue,
  );
}

function isSchoolIn(db: Database, {detail}: Row<'_User'>, area: string): boolean {
  const code = db.get('UserDetail', detail)?.schoolCode;
  const school = code ? db.first('School', {code}) : undefined;
  return school !== undefined && [school.province, school.city, school.district].includes(area);
}

/** The user's rank, from 1; 0 for users who aren't in the ranking. */
export const rankOf = (ranking: RankedUser[], userId: string) => ranking.findIndex(row => row.userId === userId) + 1;
