import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {getPagingMode} from '@/packages/common/paging';
import type {RootState} from '@/packages/common/state';
import * as api from '../api/follows';
import {isNotFollowing, statusAfterFollowing} from '../followStatus';
import {getUserFollowStatus} from '../selectors/people';
import {activeUserId, userDetailById} from '../selectors/session';
import {getUpdateActiveUserIntegralAction} from './users';

type PageParams = ParamsOf<'wexaFetchFollowers'>;
type Parsed = Awaited<ReturnType<typeof api.fetchUserFollowers>>;

/** Makes an action that fetches a page of followers or followees. */
const fetchPage = (
  name: string,
  call: (params: PageParams) => Promise<Parsed>,
  listAction: (
    ids: string[],
    page: Pick<ActionContext<PageParams>['params'], 'userId' | 'page' | 'pagingMode'> & {totalCnt: number},
  ) => PlainAction,
  moreActions: (state: RootState, userId: string, ids: string[]) => PlainAction[] = () => [],
) =>
  asyncAction(
    name,
    {reportsBy: 'valueOrRejection'},
    async ({dispatch, getState, read, params}: ActionContext<PageParams>) => {
      const pagingMode = getPagingMode(params);
      const {userId, page} = params;
      const {userInfoList, userDetailList, totalCnt} = await read(call, {...params, pagingMode});
      const ids = userInfoList.map(({id}) => id!);
      dispatch(
        batchActions([
          action('ADD_USER_INFOS', {userList: userInfoList}),
          action('ADD_USER_DETAILS', {detailList: userDetailList}),
          listAction(ids, {userId, page, pagingMode, totalCnt}),
          ...moreActions(getState(), userId, ids),
        ]),
      );
      return {length: userInfoList.length, datas: userInfoList, details: userDetailList, totalCnt};
    },
  );

/** The action that marks these users or groups as followed by the active user; none if `userId` is another user. */
export const followedStatusActions = (state: RootState, userId: string, ids: string[]): PlainAction[] => {
  if (userId !== activeUserId(state)) return [];
  const data = ids.map(id => ({userId: id, status: statusAfterFollowing(getUserFollowStatus(state, id))}));
  return [action('FETCH_ACTIVE_USER_FOLLOWSTATUS', {data})];
};

export const fetchUserFollowers = fetchPage('fetchUserFollowers', api.fetchUserFollowers, (followerIds, page) =>
  action('UPDATE_USER_FOLLOWERS', {followerIds, ...page}),
);

export const fetchUserFollowees = fetchPage(
  'fetchUserFollowees',
  api.fetchUserFollowees,
  (followeeIds, page) => action('UPDATE_USER_FOLLOWEES', {followeeIds, ...page}),
  followedStatusActions,
);

export const fetchUserFollowStatus = asyncAction(
  'fetchUserFollowStatus',
  {reportsBy: 'callbacks'},
  async ({
    dispatch,
    readCached,
    state,
    params,
  }: ActionContext<Omit<ParamsOf<'wexaFetchUserFollowStatus'>, 'currentUserId'>>) => {
    const currentUserId = activeUserId(state);
    if (!currentUserId) return undefined;
    const answer = await readCached(api.fetchUserFollowStatus, {...params, currentUserId});
    dispatch(action('FETCH_ACTIVE_USER_FOLLOWSTATUS', {data: answer.data}));
    return answer;
  },
);

/**
 * Whether the store says that the active user doesn't follow a user or group; false if the status is unknown. For an
 * entry of his own followee list, true means that he has unfollowed it.
 */
export const hasUnfollowed =
  (targetId?: string): Thunk<boolean> =>
  (_dispatch, getState) => {
    const status = getUserFollowStatus(getState(), targetId);
    return Boolean(status) && isNotFollowing(status);
  };

/** Fetches all users whom the active user follows, grouped by the first letter of their names. */
export const fetchUserFolloweeList = asyncAction(
  'fetchUserFolloweeList',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, state, params}: ActionContext<{}>) => {
    const userId = activeUserId(state);
    if (!userId) return;
    const {userList, res} = await readCached(api.fetchUserFolloweeList, {...params, userId});
    dispatch(
      batchActions([
        action('ADD_USER_INFOS', {userList}),
        action('FETCH_ACTIVE_USER_FOLLOW_LIST', {data: res, userId}),
      ]),
    );
  },
);

type Count = 'followerCount' | 'followeeCount';

/** Changes a follow count, if the user's detail is stored. */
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

export const follow = asyncAction(
  'follow',
  {reportsBy: 'callbacks', singleFlight: true},
  async ({dispatch, getState, state, params: {userId}}: ActionContext<{userId: string}>) => {
    const activeUser = activeUserId(state)!;
    const answer = await api.follow({userId});
    const {followee} = answer;
    dispatch(
      withCacheClear(
        action('ADD_USER_FOLLOWERS', {userId, followerIds: [activeUser]}),
        action('ADD_USER_FOLLOWEES', {userId: activeUser, followeeIds: [userId]}),
        action('UPDATE_ACTIVE_USER_FOLLOWSTATUS', {type: 'follow', followeeIds: [userId], followee, activeUser}),
        action('ADD_USERS', {userList: [{userInfo: followee.user}]}),
        ...bothCounts(getState(), userId, 1),
        ...getUpdateActiveUserIntegralAction(getState(), answer.point),
      ),
    );
    return answer;
  },
);

export const unfollow = asyncAction(
  'unfollow',
  {reportsBy: 'callbacks', singleFlight: true},
  async ({dispatch, getState, state, params: {userId}}: ActionContext<{userId: string}>) => {
    const activeUser = activeUserId(state)!;
    const answer = await api.unfollow({userId});
    const followee = {user: {id: userId}};
    dispatch(
      withCacheClear(
        action('REMOVE_USER_FOLLOWERS', {userId, followerIds: [activeUser]}),
        action('REMOVE_USER_FOLLOWEES', {userId: activeUser, followeeIds: [userId]}),
        action('UPDATE_ACTIVE_USER_FOLLOWSTATUS', {type: 'unfollow', followeeIds: [userId], followee, activeUser}),
        ...bothCounts(getState(), userId, -1),
      ),
    );
    return answer;
  },
);
