import {searchUsersAndStore} from '@/packages/user/actions/people';
import {fetchUserInfo, localAddUserList} from '@/packages/user/actions/users';
import * as ApplyActions from '../actions/applies';
import {publishComment} from '../actions/comments';
import {fetchContentFlowDatas, fetchRankDatas, fetchRecommendDatas} from '../actions/contentLists';
import {fetchUserFeeds} from '../actions/feedLists';
import * as GroupActions from '../actions/groupActions';
import {fetchUserSocialStatuses} from '../actions/socialStatuses';

export const groupPageActions = {...GroupActions, ...ApplyActions};

/** Actions of `GroupContainer` that can't be replaced by injected actions of the same name. */
export const fixedGroupActions = {
  searchUsersAndStore,
  fetchUserInfo,
  localAddUserList,
  fetchUserFeeds,
  fetchUserSocialStatuses,
  topGroup: GroupActions.topGroup,
  unTopGroup: GroupActions.unTopGroup,
  setSiteClassStar: GroupActions.setSiteClassStar,
  fetchRankDatas,
  fetchContentFlowDatas,
  fetchRecommendDatas,
  publishComment,
};
