import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {
  activeUserDetail,
  activeUserId,
  activeUserInfo,
  userDetailById,
  userInfoById,
} from '@/packages/user/selectors/session';
import {getGroupAdmins, getGroupMembers} from '../model/group/selectors/members';
import type {GroupMemberFields} from '../model/records/group/GroupMember';

export interface GroupRef {
  groupId?: string;
  groupType?: GroupSubType;
}

export interface MemberRow {
  membInfo: GroupMemberFields;
  userInfo: UserInfoFields;
  detailInfo: UserDetailFields;
}

export const userWithDetail = (state: RootState, userId?: string) => ({
  userInfo: plain<UserInfoFields>(userInfoById(state, userId)),
  detailInfo: plain<UserDetailFields>(userDetailById(state, userId)),
});

/** The members of a group, or only its admins, with their user data. */
export const memberRows = memoized((state, groupId: string, most?: number, adminOnly?: boolean): MemberRow[] =>
  (adminOnly ? getGroupAdmins : getGroupMembers)(state, groupId)
    .slice(0, most)
    .map(member => ({membInfo: plain(member), ...userWithDetail(state, member.userId)})),
);

/** The props about the current user. Visitors have none. */
export function activeUserProps(state: RootState) {
  const userId = activeUserId(state);
  return userId
    ? {
        activeUserId: userId,
        activeUserInfo: plain<UserInfoFields>(activeUserInfo(state)),
        activeUserDetail: plain<UserDetailFields>(activeUserDetail(state)),
      }
    : {};
}
