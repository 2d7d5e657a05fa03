import {action, type PlainAction, type Thunk} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import * as api from '../api/education';
import type {UserDetail} from '../records/UserDetail';
import {activeUserId} from '../selectors/session';
import {changed, invokeFailedCallback, invokeSuccessCallback} from './support';

/** Tells by callbacks how a call ended, and what it answered. */
async function report(params: ActionParams, work: () => Promise<unknown>) {
  let answer: unknown;
  try {
    answer = await work();
  } catch {
    invokeFailedCallback(params);
    return;
  }
  invokeSuccessCallback(params, answer);
}

export const fetchUserEducationRecord =
  (params: ActionParams<{userId?: string}>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const {userId} = params;
    if (!userId) return invokeSuccessCallback(params);
    await report(params, async () => {
      const answer = await Cache.fetchPromise(dispatch, getState, api.fetchUserEducationRecord, {...params, userId});
      dispatch(action('FETCH_USER_EDUCATION_LIST', {...answer, userId}));
      return answer;
    });
  };

/** A change of somebody's records, the active user's unless said otherwise. Without what it needs nothing is sent. */
function changeRecords<P extends {userId: string}, A>(
  needs: (keyof P)[],
  call: (params: P) => Promise<A>,
  actionsOf: (answer: A, params: P) => PlainAction[],
) {
  return (given: ActionParams<Omit<P, 'userId'> & {userId?: string}>): Thunk<Promise<void>> =>
    async (dispatch, getState) => {
      const params = {...given, userId: given.userId || activeUserId(getState())} as unknown as P;
      if (needs.some(name => !params[name])) return invokeSuccessCallback(given);
      await report(given, async () => {
        const answer = await call(params);
        dispatch(changed(...actionsOf(answer, params)));
        return answer;
      });
    };
}

const detailActions = ({detail: userDetail}: {detail?: UserDetail}) =>
  userDetail ? [action('UPDATE_USER_DETAIL_INFO', {userDetail})] : [];

export const setDefaultSchool = changeRecords(
  ['schoolCode', 'educationId'],
  api.setDefaultSchool,
  ({data}, {userId, educationId}) => [action('SET_DEFAULT_EDUCATION_RECORD', {userId, educationId, data})],
);

export const deleteEducationRecord = changeRecords(
  ['educationId'],
  api.deleteEducationRecord,
  (_answer, {userId, educationId}) => [action('DELETE_USER_EDUCATION', {userId, educationId})],
);

type EducationParams = ParamsOf<'wexaAddEducationRecord'>;

export const addEducationRecord = changeRecords(
  ['schoolCode'],
  api.addEducationRecord,
  (answer, {userId}: EducationParams) => [
    action('ADD_USER_EDUCATION', {data: answer.data, userId, groupInfo: answer.groupInfo}),
    ...detailActions(answer),
  ],
);

export const updateEducationRecord = changeRecords(
  ['schoolCode'],
  api.updateEducationRecord,
  (answer, {userId}: EducationParams) => [
    action('UPDATE_USER_EDUCATION', {data: answer.data, userId}),
    ...detailActions(answer),
  ],
);
