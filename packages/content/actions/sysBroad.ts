import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {changed} from '@/packages/common/callbacks';
import {deleteOnce, sayOnce} from '@/packages/common/sayOnce';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/sysBroad';
import {getMsgById} from '../model/sysBroad/selectors';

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
  {tells: 'callbacks', once: true},
  async (work: Work<{userId?: string; content: string}>) => {
    const {dispatch, read, state, params} = work;
    const {content} = params;
    const userId = params.userId || activeUserId(state) || '';
    const broadcast = await sayOnce(
      work,
      {userId, broadcast: content},
      () => api.postSysBroad({...params, userId}),
      async isRecent =>
        (await read(api.fetchSysBroadList, {}))
          .filter(({msgFrom, msgContent}) => msgFrom === userId && msgContent === content)
          .find(({msgId, msgCreatedAt}) => isRecent(msgCreatedAt) && !getMsgById(state, msgId!)),
    );
    dispatch(changed(action('ADD_SYS_BROAD', broadcast)));
  },
);

export const delSysBroad = asyncAction(
  'delSysBroad',
  {tells: 'callbacks'},
  async ({dispatch, params}: Work<{msgId: string}>) => {
    await deleteOnce(api.delSysBroad(params));
    dispatch(changed(action('DEL_SYS_BROAD', params.msgId)));
  },
);
