import {Map, Record} from 'immutable';
import {isObject, pureFieldsOf} from './parsing';

export const SchoolInfoRecordProps = {
  name: undefined as string | undefined,
  desc: undefined as string | undefined,
  /** Of the school's group. */
  groupId: undefined as string | undefined,
  articCnt: undefined as number | undefined,
  memberCnt: undefined as number | undefined,
  coverImage: undefined as string | undefined,
  backgroundCover: undefined as string | undefined,
  classSiteCnt: undefined as number | undefined,
  schoolCode: undefined as string | undefined,
  status: undefined as string | undefined,
  statData: Map<string, any>(),
};

export type SchoolInfoFields = typeof SchoolInfoRecordProps;

export class SchoolInfo extends Record(SchoolInfoRecordProps, 'SchoolInfoRecord') {
  static parseAsPureObject(school?: unknown): Partial<SchoolInfoFields> {
    return pureFieldsOf(school, SchoolInfoRecordProps, (key, value) =>
      key === 'statData' ? {statData: Map<string, any>(isObject(value) ? value : {})} : undefined,
    );
  }

  static parseAsImmutable(school?: unknown): SchoolInfo {
    return new SchoolInfo(SchoolInfo.parseAsPureObject(school));
  }
}

export const SchoolInfoRecord = SchoolInfo;

/** Answers about one school hold it as `schoolInfo`; in the rows of lists it stands by itself. */
export function parseIncomingSchoolInfo(answer: any, params?: {groupId?: string}): Partial<SchoolInfoFields> {
  const school = answer?.schoolInfo ?? (answer?.groupId ? answer : undefined);
  return school ? SchoolInfo.parseAsPureObject(school) : {groupId: params?.groupId};
}
