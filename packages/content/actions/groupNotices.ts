import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {getAddUserListActions} from '@/packages/user/actions/users';
import * as api from '../api/groupNotices';

export const addGroupNotice = asyncAction(
  'addGroupNotice',
  {tells: 'callbacks'},
  async ({dispatch, params}: Work<ParamsOf<'wexaAddGroupNotice'>>) => {
    const notices = await api.addGroupNotice(params);
    dispatch(changed(action('ADD_GROUP_NOTICE', {notices, groupId: params.groupId})));
    return notices;
  },
);

export const deleteGroupNotice = asyncAction(
  'deleteGroupNotice',
  {tells: 'callbacks'},
  async ({dispatch, params}: Work<ParamsOf<'wexaDeleteGroupNotice'>>) => {
    const {groupId, noticeId} = params;
    const answer = await api.deleteGroupNotice(params);
    dispatch(changed(action('DELETE_GROUP_NOTICE', {noticeId, groupId})));
    return answer;
  },
);

export const fetchGroupNotice = asyncAction(
  'fetchGroupNotice',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchGroupNotice'>>) => {
    const {groupId, pagingMode} = params;
    const answer = await read(api.fetchGroupNotice, params);
    dispatch(action('UPDATE_GROUP_NOTICE', {notices: answer.data, groupId, pagingMode}));
    const {length} = answer.data;
    // there is no further page
    return {...answer, length, totalCnt: length};
  },
);

/** Articles that are notices of a class. */
export const fetchGroupNoticeFeeds = asyncAction(
  'fetchGroupNoticeFeeds',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchGroupNoticeFeeds'>>) => {
    const {groupId, pagingMode} = params;
    const answer = await read(api.fetchGroupNoticeFeeds, params);
    const {feeds, feedIds, members, creators} = answer;
    dispatch(
      batchActions([
        ...getAddUserListActions({userList: creators}),
        action('UPDATE_GROUP_NOTICE_FEEDS', {feedIds, groupId, pagingMode}),
        action('ADD_FEEDLIST_DATAS', {feeds}),
        action('ADD_GROUP_MEMBERS', {groupInfos: [{groupId, members}]}),
      ]),
    );
    return {...answer, length: feeds.length};
  },
);
