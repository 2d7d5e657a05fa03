import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import * as api from '../api/profile';

export const submitTeacherIdentifyInfo = asyncAction(
  'submitTeacherIdentifyInfo',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaSubmitTeacherIdentifyInfo'>>) => {
    const answer = await api.submitTeacherIdentifyInfo(params);
    dispatch(
      withCacheClear(
        action('UPDATE_USER_DETAIL_INFO', {userDetail: answer.detail}),
        action('ON_UPDATE_TEACHER_IDENTIFY_RECORD', {identify: answer.data, userId: params.userId}),
      ),
    );
    return answer;
  },
);

export const fetchTeacherIdentifyInfo = asyncAction(
  'fetchTeacherIdentifyInfo',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, read, params: {userId}}: ActionContext<{userId: string}>) => {
    const answer = await read(api.fetchTeacherIdentifyInfo, {userId});
    dispatch(action('ON_UPDATE_TEACHER_IDENTIFY_RECORD', {identify: answer.data, userId}));
    return answer;
  },
);
