import {action} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import * as api from '../api/profile';

export const submitTeacherIdentifyInfo = asyncAction(
  'submitTeacherIdentifyInfo',
  {tells: 'valueOrRejection'},
  async ({dispatch, params}: Work<ParamsOf<'wexaSubmitTeacherIdentifyInfo'>>) => {
    const answer = await api.submitTeacherIdentifyInfo(params);
    dispatch(
      changed(
        action('UPDATE_USER_DETAIL_INFO', {userDetail: answer.detail}),
        action('ON_UPDATE_TEACHER_IDENTIFY_RECORD', {identify: answer.data, userId: params.userId}),
      ),
    );
    return answer;
  },
);

export const fetchTeacherIdentifyInfo = asyncAction(
  'fetchTeacherIdentifyInfo',
  {tells: 'valueOrRejection'},
  async ({dispatch, read, params: {userId}}: Work<{userId: string}>) => {
    const answer = await read(api.fetchTeacherIdentifyInfo, {userId});
    dispatch(action('ON_UPDATE_TEACHER_IDENTIFY_RECORD', {identify: answer.data, userId}));
    return answer;
  },
);
