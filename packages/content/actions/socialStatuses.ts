import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedLists';
import {addMembershipsAction, addUsers} from './support';

interface Inbox extends Partial<ParamsOf<'wexaGetUserSocialStatus'>> {
  /** Fetch what the user has received, not what he has contributed. */
  isReceiver?: boolean;
}

/** Fetches the newest entries of a user's or group's inbox that are older than `minTime`. */
export const fetchUserSocialStatuses = asyncAction(
  'fetchUserSocialStatuses',
  {reportsBy: 'callbacks', log: '拉取用户作品失败：'},
  async ({dispatch, read, state, params}: ActionContext<Inbox>) => {
    const {count, maxTime, minTime, feedType, ignoreStatusType, groupId, markup, isReceiver} = params;
    const userId = params.userId ?? activeUserId(state)!;
    const inboxType = params.inboxType ?? (isReceiver ? 'default' : 'contributeFeed');
    const asked = {
      count,
      maxTime,
      minTime,
      feedType,
      ignoreStatusType,
      inboxType,
      userId,
      ...(markup !== undefined && {groupId, markup}),
    };
    const {feedList: datas, userList, statusIds, groupMembers} = await read(api.fetchUserSocialStatuses, asked);
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_STATUSLIST_DATAS', {datas}),
        action('ADD_USER_FEEDS', {datas, userId}),
        addMembershipsAction(groupMembers),
        action('ADD_SOCIAL_STATUS', {...asked, statusIds}),
      ]),
    );
    return {length: datas.length};
  },
);
