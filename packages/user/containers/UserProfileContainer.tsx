import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import * as UserActions from '../actions/userActions';
import {getTeacherIdentifyInfo, getUserSocialList, getUserWallet} from '../selectors/belongings';
import {getUserFollowStatus} from '../selectors/people';
import {
  getUserEditorRole,
  haveCreateClassSitePerm,
  haveDeleteArticlePerm,
  haveDestroyArticlePerm,
  haveManageIntegralPerm,
  haveManageUserAuthPerm,
  haveManageUserPerm,
  havePostArticleIntoGroupPerm,
  haveWriteReviewPerm,
} from '../selectors/permissions';
import {activeUserDetail, activeUserId, getUserPermissions, userDetailById, userInfoById} from '../selectors/session';

export interface UserProfileProps {
  userId?: string;
}

const nothing: any[] = [];

const profile = {
  props: (state, {userId}) => {
    const activeUser = activeUserId(state);
    const isCurrentUser = userId === activeUser;
    const permissions = getUserPermissions(state, activeUser);
    return {
      activeUserId: activeUser,
      isCurrentUser,
      userInfo: plain(userInfoById(state, userId)),
      userDetail: plain(userDetailById(state, userId)),
      haveManageUserPerm: haveManageUserPerm(state, permissions, isCurrentUser),
      haveManageUserAuthPerm: haveManageUserAuthPerm(state, permissions, userId),
      haveManageIntegralPerm: haveManageIntegralPerm(permissions),
      haveCreateClassSitePerm: haveCreateClassSitePerm(permissions),
      havePostArticleIntoGroupPerm: havePostArticleIntoGroupPerm(permissions),
      haveDeleteArticlePerm: haveDeleteArticlePerm(permissions),
      haveDestroyArticlePerm: haveDestroyArticlePerm(permissions),
      haveWriteReviewPerm: haveWriteReviewPerm(getUserPermissions(state, userId)),
      editorRole: getUserEditorRole(state, userId) || 'Level0',
      wallet: getUserWallet(state),
      followStatus: getUserFollowStatus(state, userId),
      commentList: getUserSocialList(state, userId, 'comments') ?? nothing,
      reviewList: getUserSocialList(state, userId, 'reviews') ?? nothing,
      teacherIdentifyInfo: getTeacherIdentifyInfo(state, userId),
      activeUserDetail: plain(activeUserDetail(state)),
    };
  },
  actions: UserActions,
  // until a user is in the store, the view shows the `userInfo` and `userDetail` that the caller passes
  merge: (own, {userInfo, userDetail, ...computed}, bound) => ({
    ...own,
    userInfo: userInfo?.id || !own.userInfo ? userInfo : own.userInfo,
    userDetail: userDetail?.id || !own.userDetail ? userDetail : own.userDetail,
    ...computed,
    ...bound,
  }),
} satisfies ContainerSpec<UserProfileProps>;
export type UserProfileProvidedProps = ProvidedProps<typeof profile>;

export const UserProfileContainer = <View,>(own: UserProfileProps & ContainerProps<View, typeof profile>) => (
  <Container spec={profile} {...own} />
);
