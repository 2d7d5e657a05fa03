import {Map, Record} from 'immutable';
import type {RawSchoolInfo, StatData} from '@/packages/common/contract/groupShapes';
import {fieldsFrom, type PartialResponse, props} from '@/packages/common/fields';
import {count, id, number, object, type Schema, text} from '@/packages/common/schemas';
import {statistics} from './parsing';

const numbersOf = object<StatData>({
  monthly: object({liveness: count, livenessRank: count, articCnt: count, activeMembCnt: count}),
});

const statData: Schema<Map<string, any>> = {
  read(value) {
    const numbers = Map.isMap(value) ? value : numbersOf.read(statistics.read(value));
    return numbers && (Map(numbers as object) as Map<string, any>);
  },
  defaultValue: Map(),
};

export const SchoolInfoRecordProps = props({
  name: text,
  desc: text,
  /** The id of the school's group. */
  groupId: id,
  articCnt: number,
  memberCnt: number,
  coverImage: text,
  backgroundCover: text,
  classSiteCnt: number,
  schoolCode: text,
  status: text,
  statData,
});

export type SchoolInfoFields = typeof SchoolInfoRecordProps;

type Shown =
  | ('name' | 'desc' | 'groupId' | 'articCnt' | 'memberCnt' | 'coverImage')
  | ('backgroundCover' | 'classSiteCnt' | 'schoolCode' | 'status' | 'statData');

type Answer = PartialResponse<Pick<RawSchoolInfo, Shown>>;

export class SchoolInfo extends Record(SchoolInfoRecordProps, 'SchoolInfoRecord') {
  static parseAsPureObject(school?: Answer): Partial<SchoolInfoFields> {
    return fieldsFrom(school, SchoolInfoRecordProps, {});
  }

  static parseAsImmutable(school?: Answer): SchoolInfo {
    return new SchoolInfo(SchoolInfo.parseAsPureObject(school));
  }
}

export const SchoolInfoRecord = SchoolInfo;

/** Parses a response that contains `schoolInfo`, or a row of a list that is the school itself. */
export function parseIncomingSchoolInfo(
  answer?: Answer & {schoolInfo?: Answer},
  params?: {groupId?: string},
): Partial<SchoolInfoFields> {
  const school = answer?.schoolInfo ?? (answer?.groupId ? answer : undefined);
  return school ? SchoolInfo.parseAsPureObject(school) : {groupId: params?.groupId};
}
