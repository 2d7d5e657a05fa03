import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import type {RootState} from '@/packages/common/state';
import * as api from '../api/follows';
import type {UserInfo} from '../records/UserInfo';
import {activeUserId, userDetailById} from '../selectors/session';
import {changed, invokeFailedCallback, invokeSuccessCallback, pagingModeOf} from './support';

type PageParams = ActionParams<ParamsOf<'wexaFetchFollowers'>>;

interface FollowPage {
  length: number;
  datas: UserInfo[];
  totalCnt: number;
}

type Parsed = Awaited<ReturnType<typeof api.fetchUserFollowers>>;

/** A page of the people on either side. */
const fetchPage =
  (
    call: (params: PageParams) => Promise<Parsed>,
    listAction: (
      ids: string[],
      page: Pick<PageParams, 'userId' | 'page' | 'pagingMode'> & {totalCnt: number},
    ) => PlainAction,
  ) =>
  (given: PageParams): Thunk<Promise<FollowPage>> =>
  async dispatch => {
    const params = {...given, pagingMode: pagingModeOf(given)};
    const {userId, page, pagingMode} = params;
    const {userInfoList, userDetailList, totalCnt} = await call(params);
    const ids = userInfoList.map(({id}) => id!);
    dispatch(
      batchActions([
        action('ADD_USER_INFOS', {userList: userInfoList}),
        action('ADD_USER_DETAILS', {detailList: userDetailList}),
        listAction(ids, {userId, page, pagingMode, totalCnt}),
      ]),
    );
    return {length: userInfoList.length, datas: userInfoList, totalCnt};
  };

export const fetchUserFollowers = fetchPage(api.fetchUserFollowers, (followerIds, page) =>
  action('UPDATE_USER_FOLLOWERS', {followerIds, ...page}),
);

export const fetchUserFollowees = fetchPage(api.fetchUserFollowees, (followeeIds, page) =>
  action('UPDATE_USER_FOLLOWEES', {followeeIds, ...page}),
);

export const fetchUserFollowStatus =
  (params: ActionParams<Omit<ParamsOf<'wexaFetchUserFollowStatus'>, 'currentUserId'>>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const currentUserId = activeUserId(getState());
    if (!currentUserId) return invokeSuccessCallback(params);
    try {
      const asked = {...params, currentUserId};
      const answer = await Cache.fetchPromise(dispatch, getState, api.fetchUserFollowStatus, asked);
      // the statuses don't say whose they are: an answer that comes after the next account signed in is not for it
      if (activeUserId(getState()) === currentUserId) {
        dispatch(action('FETCH_ACTIVE_USER_FOLLOWSTATUS', {data: answer.data}));
      }
      invokeSuccessCallback(params, answer);
    } catch {
      invokeFailedCallback(params);
    }
  };

/** Everybody whom the active user follows, by first letter. */
export const fetchUserFolloweeList =
  (params: ActionParams = {}): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const userId = activeUserId(getState());
    if (!userId) return invokeSuccessCallback(params);
    try {
      const asked = {...params, userId};
      const {userList, res} = await Cache.fetchPromise(dispatch, getState, api.fetchUserFolloweeList, asked);
      dispatch(
        batchActions([
          action('ADD_USER_INFOS', {userList}),
          action('FETCH_ACTIVE_USER_FOLLOW_LIST', {data: res, userId}),
        ]),
      );
      invokeSuccessCallback(params);
    } catch {
      invokeFailedCallback(params);
    }
  };

type Count = 'followerCount' | 'followeeCount';

/** Changes a count of a detail that is stored; of others nothing is known to count from. */
function countActions(state: RootState, userId: string | undefined, count: Count, difference: number): PlainAction[] {
  const detail = userDetailById(state, userId);
  if (!userId || !detail.id) return [];
  const userDetail = {userId, id: detail.id, [count]: Math.max(0, detail[count] + difference)};
  return [action('UPDATE_USERS', {userList: [{userDetail}]})];
}

const bothCounts = (state: RootState, userId: string, difference: number) => [
  ...countActions(state, activeUserId(state), 'followeeCount', difference),
  ...countActions(state, userId, 'followerCount', difference),
];

type FollowParams = ActionParams<{userId: string}>;

export const follow =
  (params: FollowParams): Thunk<Promise<Awaited<ReturnType<typeof api.follow>> | undefined>> =>
  async (dispatch, getState) => {
    const {userId} = params;
    const activeUser = activeUserId(getState())!;
    let answer: Awaited<ReturnType<typeof api.follow>>;
    try {
      answer = await api.follow({userId});
    } catch (error) {
      invokeFailedCallback(params, error);
      return undefined;
    }
    const {followee} = answer;
    dispatch(
      changed(
        action('ADD_USER_FOLLOWERS', {userId, followerIds: [activeUser]}),
        action('ADD_USER_FOLLOWEES', {userId: activeUser, followeeIds: [userId]}),
        action('UPDATE_ACTIVE_USER_FOLLOWSTATUS', {type: 'follow', followeeIds: [userId], followee, activeUser}),
        action('ADD_USERS', {userList: [{userInfo: followee.user}]}),
        ...bothCounts(getState(), userId, 1),
      ),
    );
    invokeSuccessCallback(params, answer);
    return answer;
  };

export const unfollow =
  (params: FollowParams): Thunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const {userId} = params;
    const activeUser = activeUserId(getState())!;
    let answer: unknown;
    try {
      answer = await api.unfollow({userId});
    } catch (error) {
      invokeFailedCallback(params, error);
      return undefined;
    }
    const followee = {user: {id: userId}};
    dispatch(
      changed(
        action('REMOVE_USER_FOLLOWERS', {userId, followerIds: [activeUser]}),
        action('REMOVE_USER_FOLLOWEES', {userId: activeUser, followeeIds: [userId]}),
        action('UPDATE_ACTIVE_USER_FOLLOWSTATUS', {type: 'unfollow', followeeIds: [userId], followee, activeUser}),
        ...bothCounts(getState(), userId, -1),
      ),
    );
    invokeSuccessCallback(params, answer);
    return answer;
  };
