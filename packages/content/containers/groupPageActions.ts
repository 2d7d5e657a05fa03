import {searchUsersAndStore} from '@/packages/user/actions/people';
import {fetchUserInfo, localAddUserList} from '@/packages/user/actions/users';
import {fetchUserFeeds} from '../actions/feedLists';
import * as GroupActions from '../actions/groupActions';
import {fetchUserSocialStatuses} from '../actions/socialStatuses';

/** What the pages of groups do. */
export const groupPageActions = {...GroupActions};

/** These the pages need as they are: they win over injected ones of the same name. */
export const namedActions = {
  searchUsersAndStore,
  fetchUserInfo,
  localAddUserList,
  fetchUserFeeds,
  fetchUserSocialStatuses,
  topGroup: GroupActions.topGroup,
  unTopGroup: GroupActions.unTopGroup,
};
