import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {withCacheClear} from '@/packages/common/callbacks';
import {deleteOnce, sendOnce} from '@/packages/common/sendOnce';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/sysBroad';
import {getMsgById} from '../model/sysBroad/selectors';

/** Fetches the messages from the platform to all users. */
export const fetchSysBroadList = asyncAction(
  'fetchSysBroadList',
  {reportsBy: 'callbacks'},
  async ({dispatch, read}: ActionContext<{}>) => {
    const broadcasts = await read(api.fetchSysBroadList, {});
    dispatch(batchActions([action('ADD_SYS_BROAD_LIST', broadcasts), Cache.forgetAnswers()]));
  },
);

/** Sends a message from the platform to all users. */
export const postSysBroad = asyncAction(
  'postSysBroad',
  {reportsBy: 'callbacks', singleFlight: true},
  async (work: ActionContext<{userId?: string; content: string}>) => {
    const {dispatch, read, state, params} = work;
    const {content} = params;
    const userId = params.userId || activeUserId(state) || '';
    const broadcast = await sendOnce(
      work,
      {userId, broadcast: content},
      () => api.postSysBroad({...params, userId}),
      async isRecent =>
        (await read(api.fetchSysBroadList, {}))
          .filter(({msgFrom, msgContent}) => msgFrom === userId && msgContent === content)
          .find(({msgId, msgCreatedAt}) => isRecent(msgCreatedAt) && !getMsgById(state, msgId!)),
    );
    dispatch(withCacheClear(action('ADD_SYS_BROAD', broadcast)));
  },
);

export const delSysBroad = asyncAction(
  'delSysBroad',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<{msgId: string}>) => {
    await deleteOnce(api.delSysBroad(params));
    dispatch(withCacheClear(action('DEL_SYS_BROAD', params.msgId)));
  },
);
