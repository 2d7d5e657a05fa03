import {action, batchActions, type Dispatch, type PlainAction} from '@/packages/common/actions';
import type {Work} from '@/packages/common/asyncAction';
import {invokeFailCallback} from '@/packages/common/callbacks';
import type {RootState} from '@/packages/common/state';
import {getAddUserListActions, getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId, activeUserInfo} from '@/packages/user/selectors/session';
import type {Feed} from '../model/records/feed/Feed';
import type {GroupMember} from '../model/records/group/GroupMember';

/** Stores the people who come with contents, and their details where these came too and not only their ids. */
export const addUsers = (users: any[] = []) =>
  getAddUserListActions({
    userList: users.filter(Boolean).map(user => ({user, ...(user.detail?.userId && {detail: user.detail})})),
  });

export function updateActiveUserIntegral(dispatch: Dispatch, state: RootState, point?: number) {
  const actions = getUpdateActiveUserIntegralAction(state, point);
  if (actions.length) dispatch(batchActions(actions));
}

/** Stores the memberships that come with contents, by their groups. */
export const addMembers = (groupMembers: {[groupId: string]: GroupMember[]}) =>
  action('ADD_GROUP_MEMBERS', {
    groupInfos: Object.entries(groupMembers).map(([groupId, members]) => ({groupId, members})),
  });

/** Who does something to a feed, and what it is: for the notice that its author gets. */
export function forNotice(state: RootState, {creatorId: feedCreator, feedType, title, abstract}: Feed) {
  const {nickname, avatar} = activeUserInfo(state);
  const shown = feedType === 'article' ? title : abstract;
  return {feedCreator, title: shown, feedType, userId: activeUserId(state), nickname, avatar};
}
/** What follows an answer with a code: another than 0 is a refusal, and nothing came of it. */
export const unlessRefused = ({code}: {code?: number}, ...actions: PlainAction[]) => (code ? [] : actions);

/** For actions whose `onFailed` gets the error in an object with a code. */
export function failWithCode(error: unknown, {params}: Work<{}>): true {
  invokeFailCallback(params, {code: 1, error});
  return true;
}

/** What a change tells its callers when the backend has nothing to say. */
export const succeeded = () => ({code: 0, msg: 'success'});
