import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import type {AnswerOf} from '@/packages/common/contract';
import {need, number} from '@/packages/common/kinds';
import {activeUserId} from '@/packages/user/selectors/session';
import {
  fetchGroupFeedApprovingCount as countRequests,
  fetchGroupWhichCanManage as fetchManaged,
} from '../api/contributions';
import * as api from '../api/groupFollows';

type Approving = AnswerOf<'wexaFetchGroupWhichCanManage'>;

/** How many requests wait in all groups that a user manages. */
export const fetchUserApprovingCount = asyncAction(
  'fetchUserApprovingCount',
  {tells: 'callbacks'},
  async ({dispatch, readCached, state, params}: Work<{userId?: string}>) => {
    const userId = params.userId ?? activeUserId(state)!;
    const asked = {userId, type: 'onlyTotalNumber' as const};
    const answer = await readCached(api.fetchUserApprovingCount, asked);
    need(number, answer.data);
    dispatch(onUserApprovingCountDatas(answer, {userId}));
    return answer;
  },
);

export const onUserApprovingCountDatas = ({data, isShowButton}: Approving, {userId}: {userId: string}) =>
  action('FETCH_I_CAN_MANAGE_GROUP', {totalCnt: typeof data === 'number' ? data : 0, userId, isShowButton});

type Managed = Awaited<ReturnType<typeof fetchManaged>>;

/** The groups that a user manages, each with its open requests. */
export const fetchGroupWhichCanManage = asyncAction(
  'fetchGroupWhichCanManage',
  {tells: 'callbacks', fallback: []},
  async ({dispatch, read, state, params}: Work<{userId?: string}>): Promise<Managed | []> => {
    const userId = params.userId ?? activeUserId(state)!;
    const managed = await read(fetchManaged, {...params, userId});
    const {groups: groupInfos, totalCnt, groupIdAndDatas, isShowButton} = managed;
    dispatch(
      batchActions([
        action('ADD_GROUP_INFOS', {groupInfos}),
        action('FETCH_I_CAN_MANAGE_GROUP', {totalCnt, groupIdAndDatas, userId, isShowButton}),
      ]),
    );
    return managed;
  },
);

export const fetchGroupFeedApprovingCount = asyncAction(
  'fetchGroupFeedApprovingCount',
  {tells: 'valueOrOnFailed'},
  async ({dispatch, read, state, params}: Work<{groupId: string}>) => {
    const {count} = await read(countRequests, params);
    dispatch(action('GET_GROUP_APPROVING_COUNT', {groupId: params.groupId, count, userId: activeUserId(state)!}));
  },
);
