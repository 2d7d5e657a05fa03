import type {StatData} from '@/packages/common/contract/groupShapes';
import type {Database, Row} from '../database';
import {byHighest, sum} from '../paging';
import {pointsThisMonth} from '../people/points';
import {monthOf} from '../times';
import {belongingTo} from './members';
import {shownIn} from './placing';

type Group = Row<'Group'>;

export interface Ranked<T> {
  row: T;
  rankValue: number;
}

/** The best first. */
const ranked = <T>(rows: T[], valueOf: (row: T) => number): Ranked<T>[] =>
  byHighest(
    rows.map(row => ({row, rankValue: valueOf(row)})),
    ({rankValue}) => rankValue,
  );

const hasPoints = ({rankValue}: Ranked<unknown>) => rankValue > 0;

/** Schools or classes, all of them, by what their people earned in this month. */
export const byLiveness = (db: Database, groups: Group[]): Ranked<Group>[] =>
  ranked(groups, group => sum(belongingTo(db, group).map(user => pointsThisMonth(db, user))));

/** Those with points. */
export const liveliest = (db: Database, groups: Group[]): Ranked<Group>[] => byLiveness(db, groups).filter(hasPoints);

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
  ranked(belongingTo(db, group), user => pointsThisMonth(db, user)).filter(hasPoints);
