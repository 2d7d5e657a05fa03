import {action, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {Education} from '@/packages/common/contract/education';
import {deleteOnce, sendOnce} from '@/packages/common/sendOnce';
import {type StateAtStart} from '@/packages/common/slices';
import * as api from '../api/education';
import type {UserDetail} from '../records/UserDetail';
import {activeUserId} from '../selectors/session';

export const fetchUserEducationRecord = asyncAction(
  'fetchUserEducationRecord',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<{userId?: string}>) => {
    const {userId} = params;
    if (!userId) return undefined;
    const answer = await readCached(api.fetchUserEducationRecord, {...params, userId});
    dispatch(action('FETCH_USER_EDUCATION_LIST', {...answer, userId}));
    return answer;
  },
);

/**
 * Makes an action that changes the school records of a user, by default the active user. If a field in `needs` is
 * missing, nothing is sent.
 */
const changeRecords = <P extends {userId: string}, A>(
  name: string,
  needs: (keyof P)[],
  call: (params: P, atStart: StateAtStart) => Promise<A>,
  actionsOf: (answer: A, params: P) => PlainAction[],
) =>
  asyncAction(
    name,
    {reportsBy: 'callbacks', singleFlight: true},
    async (work: ActionContext<Omit<P, 'userId'> & {userId?: string}>): Promise<A | undefined> => {
      const {dispatch, state, params: given} = work;
      const params = {...given, userId: given.userId || activeUserId(state)} as unknown as P;
      if (needs.some(field => !params[field])) return undefined;
      const answer = await call(params, work);
      dispatch(withCacheClear(...actionsOf(answer, params)));
      return answer;
    },
  );

const detailActions = ({detail: userDetail}: {detail?: UserDetail}) =>
  userDetail ? [action('UPDATE_USER_DETAIL_INFO', {userDetail})] : [];

export const setDefaultSchool = changeRecords(
  'setDefaultSchool',
  ['schoolCode', 'educationId'],
  api.setDefaultSchool,
  ({data}, {userId, educationId}) => [action('SET_DEFAULT_EDUCATION_RECORD', {userId, educationId, data})],
);

export const deleteEducationRecord = changeRecords(
  'deleteEducationRecord',
  ['educationId'],
  (params: ParamsOf<'wexaDeleteEducationRecord'>) => deleteOnce(api.deleteEducationRecord(params)),
  (_answer, {userId, educationId}) => [action('DELETE_USER_EDUCATION', {userId, educationId})],
);

type EducationParams = ParamsOf<'wexaAddEducationRecord'>;

const isSame = (old: Education, record: EducationParams) =>
  [old.schoolCode, old.period, old.classNo || '', old.beginTime, old.endTime].join() ===
  [record.schoolCode, record.period, record.classNo || '', record.beginTime, record.endTime].join();

export const addEducationRecord = changeRecords(
  'addEducationRecord',
  ['schoolCode'],
  (params: EducationParams, atStart: StateAtStart) =>
    sendOnce(
      atStart,
      params,
      () => api.addEducationRecord(params),
      async isRecent => {
        const {data} = await api.fetchUserEducationRecord(params);
        const made = data.find(one => isSame(one, params) && isRecent(one.createdAt));
        return made && (() => api.updateEducationRecord({...params, educationId: made.objectId}));
      },
    ),
  (answer, {userId}: EducationParams) => [
    action('ADD_USER_EDUCATION', {data: answer.data, userId, groupInfo: answer.groupInfo}),
    ...detailActions(answer),
  ],
);

export const updateEducationRecord = changeRecords(
  'updateEducationRecord',
  ['schoolCode'],
  api.updateEducationRecord,
  (answer, {userId}: EducationParams) => [
    action('UPDATE_USER_EDUCATION', {data: answer.data, userId}),
    ...detailActions(answer),
  ],
);
