import {action, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import {INVITE_CODE_LENGTHS} from '@/packages/common/contract/invites';
import type {ActionParams} from '@/packages/common/params';
import {userInfoById, userOrNewcomer} from '@/packages/user/selectors/session';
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

interface Taken {
  inviteCodeStatus?: number;
  group?: GroupRow;
}

/** With the kind of code that was tried; after a failure these are the error's. */
interface Tried extends Taken {
  type: 'user' | 'group';
  code?: number;
  message?: string;
}

/** Entering a code never rejects: a failure is answered too. */
const answering =
  (type: Tried['type'], enter: (params: ActionParams<Invited>) => Thunk<Promise<Taken>>) =>
  (params: ActionParams<Invited>): Thunk<Promise<Tried>> =>
  async dispatch => {
    try {
      return {...(await dispatch(enter(params))), type};
    } catch (error) {
      return Object.assign(error as object, {type});
    }
  };

export const viaUserInviteCode = answering(
  'user',
  asyncAction(
    'viaUserInviteCode',
    // that a code was taken is in the answer alone
    {tells: {onFailed: true, rejection: true}},
    ({state, params}: Work<Invited>): Promise<Taken> =>
      api.viaUserInviteCode({codeUseScene: 'limitTime', ...params, userId: userOrNewcomer(state, params.userId)}),
  ),
);

/** Brings the user into a class. Of a code that no class has, the status tells. */
export const joinGroupViaInviteCode = answering(
  'group',
  asyncAction(
    'joinGroupViaInviteCode',
    {tells: 'callbacksAndRejection'},
    async ({dispatch, state, params}: Work<Invited>): Promise<Taken> => {
      const userId = userOrNewcomer(state, params.userId);
      const {detailId: detail, nickname} = userInfoById(state, userId);
      const userInfo = {id: userId, detail, nickname};
      const {groupId, newMembers = [], ...taken} = await api.joinGroupViaInviteCode({...params, userInfo});
      const {groupInfo: group, inviteCodeStatus} = taken;
      if (groupId) {
        const joined = memberAddedActions(groupId, {newMembers, groupInfo: group});
        dispatch(changed(...joined, ...(newMembers.length ? [action('JOIN_SCHOOL', {userId})] : [])));
        refreshUser(dispatch, userId);
      }
      return {group, inviteCodeStatus};
    },
  ),
);

/** Codes of people are longer than those of classes. */
export const viaInviteCode = (params: ActionParams<Invited>) =>
  params.inviteCode.length > INVITE_CODE_LENGTHS.classSite ? viaUserInviteCode(params) : joinGroupViaInviteCode(params);
