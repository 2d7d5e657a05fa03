import {Record} from 'immutable';
import type {SchoolStar} from '@/packages/common/contract/discovery';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {count, flag, id, text, textOrEmpty, time, withDefault} from '@/packages/common/schemas';

/** One term of a star school. */
export const StarSchoolRecordProps = props({
  id,
  /** The id of the school's group. */
  starGroupId: id,
  termCnt: count,
  type: withDefault(text, 'starSchool'),
  desc: textOrEmpty,
  /** Whether this is the current term. */
  curStar: flag,
  createdAt: time,
  updatedAt: time,
});

export type StarSchoolFields = typeof StarSchoolRecordProps;

export class StarSchool extends Record(StarSchoolRecordProps, 'StarSchoolRecord') {
  static fromCloudFuncResult(star: PartialResponse<SchoolStar>): StarSchool {
    return recordFrom(StarSchool, star, StarSchoolRecordProps, {objectId: 'id'});
  }
}

export const StarSchoolRecord = StarSchool;
