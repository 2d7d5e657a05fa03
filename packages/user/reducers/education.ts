import type {Handlers} from '@/packages/common/actions';
import {isPlainObject} from '@/packages/common/reuseEqual';
import type {EducationRecord, UserState} from '../records/UserState';
import {changeEntry, objectsOf} from './changes';
import {mergeDetailFields} from './profiles';

const onTop = (record: EducationRecord, records: EducationRecord[]) => [
  record,
  ...records.filter(({objectId}) => objectId !== record.objectId),
];

const changeEducation = (state: UserState, userId: string, change: (records: EducationRecord[]) => EducationRecord[]) =>
  changeEntry(state, 'educationInfo', userId, old => change(old ?? []));

export const educationHandlers: Handlers<UserState> = {
  FETCH_USER_EDUCATION_LIST: (state, {userId, data}) =>
    changeEntry(state, 'educationInfo', userId, old => objectsOf(data) ?? old),

  ADD_USER_EDUCATION: (state, {userId, data, groupInfo}) => {
    if (!isPlainObject(data)) return state;
    const added = changeEducation(state, userId, records => onTop(data, records));
    return changeEntry(
      added,
      'achvDatas',
      userId,
      old =>
        old && {...old, hasSchool: true, ...(groupInfo && {groups: [groupInfo, ...(objectsOf(old.groups) ?? [])]})},
    );
  },

  DELETE_USER_EDUCATION: (state, {userId, educationId}) =>
    changeEducation(state, userId, records => records.filter(({objectId}) => objectId !== educationId)),

  UPDATE_USER_EDUCATION: (state, {userId, data}) =>
    isPlainObject(data) ? changeEducation(state, userId, records => onTop(data, records)) : state,

  SET_DEFAULT_EDUCATION_RECORD: (state, {userId, educationId, data}) => {
    const marked = changeEducation(state, userId, records =>
      records.map(record => ({...record, isDefault: record.objectId === educationId})),
    );
    if (!userId || !isPlainObject(data)) return marked;
    const {campus, school, schoolCode, grade, classNo} = data;
    return mergeDetailFields(marked, userId, {campus, school, schoolCode, grade, classNo});
  },

  JOIN_SCHOOL: (state, {userId}) => changeEntry(state, 'achvDatas', userId, old => ({...old, hasSchool: true})),
};
