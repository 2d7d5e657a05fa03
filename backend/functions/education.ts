import type {Education} from '@/packages/common/contract/education';
import {type Context, requireSelf} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {rawEducation, schoolFields, setDefaultSchool} from '../groups/education';
import {campusOf, groupSummary} from '../groups/schools';
import {STAGES, stageOf} from '../groups/stages';
import {sortNewestFirst} from '../paging';
import {followStatus} from '../people/follows';
import {pick} from '../pick';
import {rawUserDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

const FIELDS = ['schoolCode', 'schoolName', 'classNo', 'beginTime', 'endTime', 'period'] as const;

function requireOwnRecord(context: Context, userId: string, educationId: string): Row<'Education'> {
  const me = requireSelf(context, userId);
  const record = context.db.getOrThrow('Education', educationId);
  return record.user === me.objectId ? record : fail(403);
}

/** Users see all their own schools and those of mutual followers, but only the default school of others. */
const seesAll = ({db, me}: Context, userId: string) =>
  me?.objectId === userId || followStatus(db, me?.objectId, userId) === 'followedEach';

const isOver = ([year, month]: number[]) => {
  const now = new Date();
  return 12 * year + month <= 12 * now.getFullYear() + now.getMonth();
};

/**
 * The school chosen at registration is only stored in `UserDetail`. It gets a record before another school is added, so
 * that it stays the default.
 */
function recordCurrentSchool(
  db: Database,
  {objectId: user, detail}: Row<'_User'>,
  added: Pick<Education, 'schoolCode' | 'period'> & {endTime: number[]},
) {
  const {school: schoolName, schoolCode, grade, classNo} = db.getOrThrow('UserDetail', detail);
  const period = stageOf(grade);
  // a student of 高中 has finished 初中, even if the record that is added for 初中 ends with 至今 (until now)
  const isCurrentStage = period === added.period || (period !== '高中' && !isOver(added.endTime));
  const isCurrent = schoolCode === added.schoolCode && isCurrentStage;
  if (!schoolName || !schoolCode || isCurrent || db.count('Education', {user})) return;
  db.create('Education', {user, schoolName, schoolCode, period, grade, classNo, isDefault: true});
}

export const educationFunctions = {
  wexaFetchUserEducationHistoryList({userId}, context) {
    const records = sortNewestFirst(context.db.find('Education', {user: userId}));
    const shown = seesAll(context, userId) ? records : records.filter(({isDefault}) => isDefault);
    return {data: shown.map(rawEducation)};
  },

  wexaAddEducationRecord({userId, educationId, ...params}, context) {
    const {db} = context;
    const me = requireSelf(context, userId);
    const fields = pick(params, FIELDS);
    if (!fields.schoolCode || !fields.schoolName) fail(403, '请选择学校');
    if (!educationId) recordCurrentSchool(db, me, fields);
    const isFirst = !db.count('Education', {user: userId});
    const {schoolCode, grade, classNo} = db.getOrThrow('UserDetail', me.detail);
    // the first record takes grade and class from `UserDetail` if it is for the school chosen at registration
    const isCurrent = isFirst && schoolCode === fields.schoolCode && stageOf(grade) === fields.period;
    const existing = educationId ? requireOwnRecord(context, userId, educationId) : undefined;
    const record = existing
      ? db.update('Education', existing.objectId, {
          classNo: undefined,
          // the request contains only the stage: keep the year (like 初二) unless the stage has changed
          grade: stageOf(existing.grade) === fields.period ? existing.grade : undefined,
          ...fields,
        })
      : db.create('Education', {
          ...fields,
          ...(isCurrent && {grade, classNo: fields.classNo || classNo}),
          user: userId,
          isDefault: isFirst,
        });
    if (!record.isDefault) return {data: rawEducation(record)};
    setDefaultSchool(db, me, record);
    const campus = isFirst ? campusOf(db, record.schoolCode) : undefined;
    return {
      data: rawEducation(record),
      groupInfo: campus && groupSummary(context, campus),
      detail: rawUserDetail(context, me.detail),
    };
  },

  wexaSetDefaultSchool({userId, educationId}, context) {
    const record = requireOwnRecord(context, userId, educationId);
    setDefaultSchool(context.db, context.requireMe(), record);
    return {data: schoolFields(context.db, record)};
  },

  wexaDeleteEducationRecord({userId, educationId}, context) {
    const {objectId, isDefault} = requireOwnRecord(context, userId, educationId);
    if (isDefault) fail(403, '默认学校不能删除');
    context.db.remove('Education', objectId);
    return {};
  },

  wexaFetchGrades: () => [...STAGES],
} satisfies Handlers;
