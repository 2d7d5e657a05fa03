import type {SchoolStar} from '@/packages/common/contract/discovery';
import type {AchvGroup} from '@/packages/common/contract/education';
import type {RawSchoolInfo} from '@/packages/common/contract/groupShapes';
import type {Reader} from '../context';
import type {Database, Row} from '../database';
import {dayOf, today} from '../times';
import {rawGroup} from './answers';
import {monthOfGroup} from './liveness';
import {shownIn} from './placing';

declare module '../database' {
  interface Tables {
    /** Province, city and district are codes of areas; the hottest stand first. */
    School: {code: string; name: string; province: string; city: string; district: string; hot?: number};
    /** Kept under its code; provinces have the parent ''. */
    Area: {code: string; parent: string; name: string};
    /** The star school of a term. */
    SchoolStar: {group: string; termCnt: number; desc: string; curStar: boolean};
  }
}

/** The group of a school. */
export const campusOf = (db: Database, schoolCode: string | undefined) =>
  schoolCode ? db.first('Group', {schoolCode, subType: 'campus'}) : undefined;

export const rawSchoolInfo = (reader: Reader, group: Row<'Group'>): RawSchoolInfo => ({
  ...rawGroup(reader, group),
  groupId: group.objectId,
  statData: {monthly: monthOfGroup(reader.db, group)},
});

export const rawSchoolStar = ({group, ...star}: Row<'SchoolStar'>): SchoolStar => ({
  ...star,
  starGroupId: group,
  type: 'starSchool',
});

/** A group on a user's page of achievements. */
export function achvGroup(reader: Reader, group: Row<'Group'>): AchvGroup {
  const {articCnt, memberCnt, coverImage = ''} = rawGroup(reader, group);
  const {objectId, name, subType} = group;
  return {
    groupId: objectId,
    groupName: name,
    subType: subType as AchvGroup['subType'],
    coverImage,
    articCnt,
    memberCnt,
    dailyArticCnt: shownIn(reader.db, group).filter(({createdAt}) => dayOf(createdAt) === today()).length,
  };
}
