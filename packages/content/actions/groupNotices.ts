import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {plain} from '@/packages/common/plain';
import {deleteOnce, sendOnce} from '@/packages/common/sendOnce';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/groupNotices';
import {getGroupById} from '../model/group/selectors/groups';

export const addGroupNotice = asyncAction(
  'addGroupNotice',
  {reportsBy: 'callbacks', singleFlight: true},
  async (work: ActionContext<ParamsOf<'wexaAddGroupNotice'>>) => {
    const {dispatch, read, state, params} = work;
    const {groupId, content} = params;
    const writer = activeUserId(state);
    const held = getGroupById(state, groupId).groupNotices.map(one => plain(one).objectId);
    const notices = await sendOnce(
      work,
      {writer, groupId, notice: content},
      () => api.addGroupNotice(params),
      async isRecent => {
        const {data} = await read(api.fetchGroupNotice, {groupId});
        const isHere = data
          .filter(one => one.creator.objectId === writer && one.content === content.trim())
          .some(one => isRecent(one.createdAt) && !held.includes(one.objectId));
        return isHere ? data : undefined;
      },
    );
    dispatch(withCacheClear(action('ADD_GROUP_NOTICE', {notices, groupId})));
    return notices;
  },
);

export const deleteGroupNotice = asyncAction(
  'deleteGroupNotice',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaDeleteGroupNotice'>>) => {
    const {groupId, noticeId} = params;
    const answer = await deleteOnce(api.deleteGroupNotice(params));
    dispatch(withCacheClear(action('DELETE_GROUP_NOTICE', {noticeId, groupId})));
    return answer;
  },
);

export const fetchGroupNotice = asyncAction(
  'fetchGroupNotice',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchGroupNotice'>>) => {
    const {groupId, pagingMode} = params;
    const answer = await read(api.fetchGroupNotice, params);
    dispatch(action('UPDATE_GROUP_NOTICE', {notices: answer.data, groupId, pagingMode}));
    const {length} = answer.data;
    // the response holds all notices
    return {...answer, length, totalCnt: length};
  },
);

/** Fetches the articles that are notices of a class. */
export const fetchGroupNoticeFeeds = asyncAction(
  'fetchGroupNoticeFeeds',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchGroupNoticeFeeds'>>) => {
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
