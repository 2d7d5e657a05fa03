import {Record} from 'immutable';
import {fieldsOf} from '../feed/fields';

/** One term of a star school. */
export const StarSchoolRecordProps = {
  id: undefined as string | undefined,
  /** The school's group. */
  starGroupId: undefined as string | undefined,
  termCnt: 0,
  type: 'starSchool',
  desc: '',
  /** The term that runs now. */
  curStar: false,
  createdAt: undefined as string | undefined,
  updatedAt: undefined as string | undefined,
};

export type StarSchoolFields = typeof StarSchoolRecordProps;

export class StarSchool extends Record(StarSchoolRecordProps, 'StarSchoolRecord') {
  static fromCloudFuncResult(star: any): StarSchool {
    return new StarSchool({...fieldsOf(star, StarSchoolRecordProps), id: star?.objectId});
  }
}

export const StarSchoolRecord = StarSchool;
