import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import type {AnswerOf} from '@/packages/common/contract';
import {number, parseRequired} from '@/packages/common/schemas';
import {activeUserId} from '@/packages/user/selectors/session';
import {
  fetchGroupFeedApprovingCount as countRequests,
  fetchGroupWhichCanManage as fetchManaged,
} from '../api/contributions';
import * as api from '../api/groupFollows';

type Approving = AnswerOf<'wexaFetchGroupWhichCanManage'>;

/** Fetches the number of open requests to all columns and plates that a user manages. */
export const fetchUserApprovingCount = asyncAction(
  'fetchUserApprovingCount',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, state, params}: ActionContext<{userId?: string}>) => {
    const userId = params.userId ?? activeUserId(state)!;
    const asked = {userId, type: 'onlyTotalNumber' as const};
    const answer = await readCached(api.fetchUserApprovingCount, asked);
    parseRequired(number, answer.data);
    dispatch(onUserApprovingCountDatas(answer, {userId}));
    return answer;
  },
);

export const onUserApprovingCountDatas = ({data, isShowButton}: Approving, {userId}: {userId: string}) =>
  action('FETCH_I_CAN_MANAGE_GROUP', {totalCnt: typeof data === 'number' ? data : 0, userId, isShowButton});

type Managed = Awaited<ReturnType<typeof fetchManaged>>;

/** Fetches the columns and plates that a user manages, each with its number of open requests. */
export const fetchGroupWhichCanManage = asyncAction(
  'fetchGroupWhichCanManage',
  {reportsBy: 'callbacks', fallback: []},
  async ({dispatch, read, state, params}: ActionContext<{userId?: string}>): Promise<Managed | []> => {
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
  {reportsBy: 'valueOrOnFailed'},
  async ({dispatch, read, state, params}: ActionContext<{groupId: string}>) => {
    const {count} = await read(countRequests, params);
    dispatch(action('GET_GROUP_APPROVING_COUNT', {groupId: params.groupId, count, userId: activeUserId(state)!}));
  },
);
