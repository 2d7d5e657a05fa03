import {action, type Thunk} from '@/packages/common/actions';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import * as api from '../api/profile';
import {changed} from './support';

export const submitTeacherIdentifyInfo =
  (
    params: ActionParams<ParamsOf<'wexaSubmitTeacherIdentifyInfo'>>,
  ): Thunk<ReturnType<typeof api.submitTeacherIdentifyInfo>> =>
  async dispatch => {
    const answer = await api.submitTeacherIdentifyInfo(params);
    dispatch(
      changed(
        action('UPDATE_USER_DETAIL_INFO', {userDetail: answer.detail}),
        action('ON_UPDATE_TEACHER_IDENTIFY_RECORD', {identify: answer.data, userId: params.userId}),
      ),
    );
    return answer;
  };

export const fetchTeacherIdentifyInfo =
  ({userId}: ActionParams<{userId: string}>): Thunk<ReturnType<typeof api.fetchTeacherIdentifyInfo>> =>
  async dispatch => {
    const answer = await api.fetchTeacherIdentifyInfo({userId});
    dispatch(action('ON_UPDATE_TEACHER_IDENTIFY_RECORD', {identify: answer.data, userId}));
    return answer;
  };
