import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {changed} from '@/packages/common/callbacks';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/sysBroad';

export const fetchSysBroadList = asyncAction(
  'fetchSysBroadList',
  {tells: 'callbacks'},
  async ({dispatch, read}: Work<{}>) => {
    const broadcasts = await read(api.fetchSysBroadList, {});
    dispatch(batchActions([action('ADD_SYS_BROAD_LIST', broadcasts), Cache.forgetAnswers()]));
  },
);

export const postSysBroad = asyncAction(
  'postSysBroad',
  {tells: 'callbacks'},
  async ({dispatch, state, params}: Work<{userId?: string; content: string}>) => {
    const userId = params.userId || activeUserId(state) || '';
    dispatch(changed(action('ADD_SYS_BROAD', await api.postSysBroad({...params, userId}))));
  },
);

export const delSysBroad = asyncAction(
  'delSysBroad',
  {tells: 'callbacks'},
  async ({dispatch, params}: Work<{msgId: string}>) => {
    dispatch(changed(action('DEL_SYS_BROAD', await api.delSysBroad(params))));
  },
);
