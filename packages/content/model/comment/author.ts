import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {UserDetail, UserDetailFields} from '@/packages/user/records/UserDetail';
import type {UserInfoFields} from '@/packages/user/records/UserInfo';
import {activeUserId, userDetailById, userInfoById} from '@/packages/user/selectors/session';
import type {Comment} from '../records/comment';
import {formatDateTime} from '../utils/dateFormat';

/** Only students and teachers show their school. */
const detailOf = (detail: UserDetail, type: string | undefined): UserDetailFields =>
  type === 'normal' || type === 'teacher' ? plain(detail) : {...plain<UserDetailFields>(detail), school: ''};

/** The fields of a comment's view that describe its author and the current user. */
export function commentAuthorFields(state: RootState, {creatorId, createdAt}: Comment) {
  const creator = plain<UserInfoFields>(userInfoById(state, creatorId));
  const viewerId = activeUserId(state);
  return {
    creator,
    ...(creator.id && {avatar: creator.avatar, nickname: creator.nickname}),
    creatorId,
    activeUserId: viewerId,
    creatorDetail: detailOf(userDetailById(state, creatorId), creator.type),
    formatPubTime: formatDateTime(createdAt),
    isCreator: Boolean(creatorId) && creatorId === viewerId,
    ...(viewerId && {activeUserInfo: plain<UserInfoFields>(userInfoById(state, viewerId))}),
  };
}
