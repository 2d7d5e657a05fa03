import type {SchoolStar} from '@/packages/common/contract/discovery';
import type {GroupSummary} from '@/packages/common/contract/education';
import type {RawSchoolInfo} from '@/packages/common/contract/groupShapes';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {dayOf, today} from '../times';
import {monthlyStatsOf} from './mostActive';
import {listedPlacements} from './placements';
import {rawGroup} from './responses';

declare module '../database' {
  interface Tables {
    /** `province`, `city` and `district` are ids of `Area`. Lists begin with the highest `hot`. */
    School: {code: string; name: string; province: string; city: string; district: string; hot?: number};
    /** `code` is also the `objectId`. Provinces have the parent ''. */
    Area: {code: string; parent: string; name: string};
    SchoolStar: {group: string; termCnt: number; desc: string; curStar: boolean};
  }
}

export const campusOf = (db: Database, schoolCode: string | undefined) =>
  schoolCode ? db.first('Group', {schoolCode, subType: 'campus'}) : undefined;

export const rawSchoolInfo = (reader: ReadContext, group: Row<'Group'>): RawSchoolInfo => ({
  ...rawGroup(reader, group),
  groupId: group.objectId,
  statData: {monthly: monthlyStatsOf(reader.db, group)},
});

export const rawSchoolStar = ({group, ...star}: Row<'SchoolStar'>): SchoolStar => ({
  ...star,
  starGroupId: group,
  type: 'starSchool',
});

/** A group as the page of a user's achievements shows it. */
export function groupSummary(reader: ReadContext, group: Row<'Group'>): GroupSummary {
  const {articCnt, memberCnt, coverImage = ''} = rawGroup(reader, group);
  const {objectId, name, subType} = group;
  return {
    groupId: objectId,
    groupName: name,
    subType: subType as GroupSummary['subType'],
    coverImage,
    articCnt,
    memberCnt,
    dailyArticCnt: listedPlacements(reader.db, group).filter(({createdAt}) => dayOf(createdAt) === today()).length,
  };
}
