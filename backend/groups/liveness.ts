import type {StatData} from '@/packages/common/contract/groupShapes';
import type {Database, Row} from '../database';
import {byHighest} from '../paging';
import {pointsThisMonth} from '../people/points';
import {monthOf} from '../times';
import {belongingTo} from './members';
import {shownIn} from './placing';

type Group = Row<'Group'>;

export interface Ranked<T> {
  row: T;
  rankValue: number;
}

/** Those with points, the best first. */
const ranked = <T>(rows: T[], valueOf: (row: T) => number): Ranked<T>[] =>
  byHighest(
    rows.map(row => ({row, rankValue: valueOf(row)})).filter(({rankValue}) => rankValue > 0),
    ({rankValue}) => rankValue,
  );

/** Schools or classes by what their people earned in this month. */
export const liveliest = (db: Database, groups: Group[]): Ranked<Group>[] =>
  ranked(groups, group => belongingTo(db, group).reduce((total, user) => total + pointsThisMonth(db, user), 0));

/** All of these, the liveliest first. */
export const byLiveness = (db: Database, groups: Group[]): Ranked<Group>[] => {
  const lively = liveliest(db, groups);
  const known = new Set(lively.map(({row}) => row));
  const others = groups.filter(group => !known.has(group));
  return [...lively, ...others.map(row => ({row, rankValue: 0}))];
};

/** How a school or a class does in this month, among all of its kind. */
export function monthOfGroup(db: Database, group: Group): StatData['monthly'] {
  const ranking = liveliest(db, db.find('Group', {subType: group.subType}));
  const place = ranking.findIndex(({row}) => row.objectId === group.objectId);
  const isRecent = ({createdAt}: {createdAt: string}) => monthOf(createdAt) === monthOf(Date.now());
  return {
    liveness: ranking[place]?.rankValue ?? 0,
    livenessRank: place + 1,
    articCnt: shownIn(db, group).filter(isRecent).length,
    activeMembCnt: activeMembers(db, group).length,
  };
}

export const activeMembers = (db: Database, group: Group): Ranked<string>[] =>
  ranked(belongingTo(db, group), user => pointsThisMonth(db, user));
