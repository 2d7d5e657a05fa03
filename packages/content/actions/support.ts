import {action, batchActions, type Dispatch, type PlainAction} from '@/packages/common/actions';
import type {ActionContext} from '@/packages/common/asyncAction';
import {invokeFailCallback} from '@/packages/common/callbacks';
import type {RootState} from '@/packages/common/state';
import {getAddUserListActions, getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId, activeUserInfo} from '@/packages/user/selectors/session';
import type {Feed} from '../model/records/feed/Feed';
import type {GroupMember} from '../model/records/group/GroupMember';

/** Stores the users of a response, and their details if these have more than an id. */
export const addUsers = (users: any[] = []) =>
  getAddUserListActions({
    userList: users.filter(Boolean).map(user => ({user, ...(user.detail?.userId && {detail: user.detail})})),
  });

export function updateActiveUserIntegral(dispatch: Dispatch, state: RootState, point?: number) {
  const actions = getUpdateActiveUserIntegralAction(state, point);
  if (actions.length) dispatch(batchActions(actions));
}

/** Stores the memberships of a response, by group id. */
export const addMembershipsAction = (groupMembers: {[groupId: string]: GroupMember[]}) =>
  action('ADD_GROUP_MEMBERS', {
    groupInfos: Object.entries(groupMembers).map(([groupId, members]) => ({groupId, members})),
  });

/** The user and the feed, as the backend needs them for the notice to the feed's author. */
export function authorNoticeFields(state: RootState, {creatorId: feedCreator, feedType, title, abstract}: Feed) {
  const {nickname, avatar} = activeUserInfo(state);
  const shown = feedType === 'article' ? title : abstract;
  return {feedCreator, title: shown, feedType, userId: activeUserId(state), nickname, avatar};
}
/**
 * The actions to dispatch after a response. Empty if `code` isn't 0, because the backend has then refused the change.
 */
export const actionsIfSuccessful = ({code}: {code?: number}, ...actions: PlainAction[]) => (code ? [] : actions);

/** `onError` for actions whose `onFailed` gets {code: 1, error}. */
export function failWithCode(error: unknown, {params}: ActionContext<{}>): true {
  invokeFailCallback(params, {code: 1, error});
  return true;
}

/** The result of a change whose response says nothing of use. */
export const successResult = () => ({code: 0, msg: 'success'});
