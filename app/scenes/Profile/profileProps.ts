import type {SceneProps} from '@/app/router';
import type {InjectedViewProps} from '@/packages/common/Container';
import {fetchCommentParentDetailInfo} from '@/packages/content/actions/commentLists';
import {publishComment} from '@/packages/content/actions/comments';
import {fetchUserMedal} from '@/packages/user/actions/social';
import type {UserProfileProvidedProps} from '@/packages/user/containers/UserProfileContainer';
import {followStatusEnum} from '@/packages/user/followStatus';
import {getUserEducationList, getUserMedal} from '@/packages/user/selectors/belongings';

export const injectedProps = {
  userMedals: (state: Parameters<typeof getUserMedal>[0], own: {userId?: string}) => getUserMedal(state, own.userId),
  userEducationList: (state: Parameters<typeof getUserEducationList>[0], own: {userId?: string}) =>
    getUserEducationList(state, own.userId),
};
export const injectedActions = {fetchUserMedal, publishComment, fetchCommentParentDetailInfo};

/** Props of the profile page, which passes them on to its parts. */
export type ProfileProps = SceneProps['PERSONAL_PROFILE'] &
  UserProfileProvidedProps &
  InjectedViewProps<typeof injectedProps, typeof injectedActions> & {certifiedTeacher: boolean};

/** The user himself and mutual followers see all his schools, others only the current one. */
export const seesAllSchools = ({userId, activeUserId, followStatus}: ProfileProps) =>
  userId === activeUserId || followStatus === followStatusEnum.FOLLOWEDEACH;

export interface DetailCount {
  articleCount: number;
  wordCount: number;
  likeDegree: number;
  followerCount: number;
  followeeCount: number;
}
