import type {StatData} from '@/packages/common/contract/groupShapes';
import type {Database, Row} from '../database';
import {sortHighestFirst, sum} from '../paging';
import {pointsThisMonth} from '../people/points';
import {monthOf} from '../times';
import {memberIdsOf} from './members';
import {listedPlacements} from './placements';

type Group = Row<'Group'>;

export interface Ranked<T> {
  row: T;
  rankValue: number;
}

const ranked = <T>(rows: T[], valueOf: (row: T) => number): Ranked<T>[] =>
  sortHighestFirst(
    rows.map(row => ({row, rankValue: valueOf(row)})),
    ({rankValue}) => rankValue,
  );

const hasPoints = ({rankValue}: Ranked<unknown>) => rankValue > 0;

/** All these schools or classes, ranked by the points that their members earned this month. */
export const groupsByPoints = (db: Database, groups: Group[]): Ranked<Group>[] =>
  ranked(groups, group => sum(memberIdsOf(db, group).map(user => pointsThisMonth(db, user))));

/** Like `groupsByPoints`, without groups that have no points. */
export const mostActiveGroups = (db: Database, groups: Group[]): Ranked<Group>[] =>
  groupsByPoints(db, groups).filter(hasPoints);

/** This month's statistics of a school or class, with its rank among all groups of its type (0 without points). */
export function monthlyStatsOf(db: Database, group: Group): StatData['monthly'] {
  const ranking = mostActiveGroups(db, db.find('Group', {subType: group.subType}));
  const rank = ranking.findIndex(({row}) => row.objectId === group.objectId);
  const isRecent = ({createdAt}: {createdAt: string}) => monthOf(createdAt) === monthOf(Date.now());
  return {
    liveness: ranking[rank]?.rankValue ?? 0,
    livenessRank: rank + 1,
    articCnt: listedPlacements(db, group).filter(isRecent).length,
    activeMembCnt: activeMembers(db, group).length,
  };
}

export const activeMembers = (db: Database, group: Group): Ranked<string>[] =>
  ranked(memberIdsOf(db, group), user => pointsThisMonth(db, user)).filter(hasPoints);
