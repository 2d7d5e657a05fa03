import {action} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import type {AnswerOf} from '@/packages/common/contract';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/groupFollows';

type Approving = AnswerOf<'wexaFetchGroupWhichCanManage'>;

/** How many requests wait in all groups that a user manages. */
export const fetchUserApprovingCount = asyncAction(
  'fetchUserApprovingCount',
  {},
  async ({dispatch, readCached, state, params}: Work<{userId?: string}>) => {
    const userId = params.userId ?? activeUserId(state)!;
    const asked = {userId, type: 'onlyTotalNumber' as const};
    const answer = await readCached(api.fetchUserApprovingCount, asked);
    dispatch(onUserApprovingCountDatas(answer, {userId}));
    return answer;
  },
);

export const onUserApprovingCountDatas = ({data, isShowButton}: Approving, {userId}: {userId: string}) =>
  action('FETCH_I_CAN_MANAGE_GROUP', {totalCnt: typeof data === 'number' ? data : 0, userId, isShowButton});
