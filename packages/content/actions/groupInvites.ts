import {action, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import {INVITE_CODE_LENGTHS} from '@/packages/common/contract/invites';
import type {ActionParams} from '@/packages/common/params';
import {resolveUserId, userInfoById} from '@/packages/user/selectors/session';
import * as api from '../api/groupMaking';
import type {GroupRow} from '../model/records/group/Group';
import {memberAddedActions, refreshUser} from './groupSupport';

interface Invited {
  inviteCode: string;
  userId?: string;
  codeUseScene?: 'register' | 'limitTime';
  /** Writes the class into the user's profile. */
  resetClassNo?: boolean;
}

interface CodeResult {
  inviteCodeStatus?: number;
  group?: GroupRow;
}

/**
 * The result of entering the invite code of a user or group (`type`). After a failure, `code` and `message` come from
 * the error.
 */
interface TypedCodeResult extends CodeResult {
  type: 'user' | 'group';
  code?: number;
  message?: string;
}

/** Makes an action resolve with its error instead of rejecting. */
const resolveWithError =
  (type: TypedCodeResult['type'], enter: (params: ActionParams<Invited>) => Thunk<Promise<CodeResult>>) =>
  (params: ActionParams<Invited>): Thunk<Promise<TypedCodeResult>> =>
  async dispatch => {
    try {
      return {...(await dispatch(enter(params))), type};
    } catch (error) {
      return Object.assign(error as object, {type});
    }
  };

/** Enters another user's invite code. */
export const viaUserInviteCode = resolveWithError(
  'user',
  asyncAction(
    'viaUserInviteCode',
    // `onSuccess` isn't called, because the call also succeeds if the code is rejected: see `inviteCodeStatus`
    {reportsBy: {onFailed: true, rejection: true}},
    ({state, params}: ActionContext<Invited>): Promise<CodeResult> =>
      api.viaUserInviteCode({codeUseScene: 'limitTime', ...params, userId: resolveUserId(state, params.userId)}),
  ),
);

/** Adds the user to a class. An unknown code is no failure: `inviteCodeStatus` is then `INVITE_RESULTS.noSuchCode`. */
export const joinGroupViaInviteCode = resolveWithError(
  'group',
  asyncAction(
    'joinGroupViaInviteCode',
    {reportsBy: 'callbacksAndRejection'},
    async ({dispatch, state, params}: ActionContext<Invited>): Promise<CodeResult> => {
      const userId = resolveUserId(state, params.userId);
      const {detailId: detail, nickname} = userInfoById(state, userId);
      const userInfo = {id: userId, detail, nickname};
      const {groupId, newMembers = [], ...result} = await api.joinGroupViaInviteCode({...params, userInfo});
      const {groupInfo: group, inviteCodeStatus} = result;
      if (groupId) {
        const joined = memberAddedActions(groupId, {newMembers, groupInfo: group});
        dispatch(withCacheClear(...joined, ...(newMembers.length ? [action('JOIN_SCHOOL', {userId})] : [])));
        refreshUser(dispatch, userId);
      }
      return {group, inviteCodeStatus};
    },
  ),
);

/** Enters the invite code of a user or a class. The length tells which it is: users' codes are longer. */
export const viaInviteCode = (params: ActionParams<Invited>) =>
  params.inviteCode.length > INVITE_CODE_LENGTHS.classSite ? viaUserInviteCode(params) : joinGroupViaInviteCode(params);
