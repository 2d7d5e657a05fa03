import {Record} from 'immutable';
import type {SchoolStar} from '@/packages/common/contract/discovery';
import {type Incoming, props, recordFrom} from '@/packages/common/fields';
import {count, flag, id, or, text, time, words} from '@/packages/common/kinds';

/** One term of a star school. */
export const StarSchoolRecordProps = props({
  id,
  /** The school's group. */
  starGroupId: id,
  termCnt: count,
  type: or(text, 'starSchool'),
  desc: words,
  /** The term that runs now. */
  curStar: flag,
  createdAt: time,
  updatedAt: time,
});

export type StarSchoolFields = typeof StarSchoolRecordProps;

export class StarSchool extends Record(StarSchoolRecordProps, 'StarSchoolRecord') {
  static fromCloudFuncResult(star: Incoming<SchoolStar>): StarSchool {
    return recordFrom(StarSchool, star, StarSchoolRecordProps, {objectId: 'id'});
  }
}

export const StarSchoolRecord = StarSchool;
