import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import {fetchUserPermissions} from '../actions/users';
import {activeUserId, getUserPermissions, havePermission} from '../selectors/session';

export interface PermissionProps {
  /** Whether the active user is the author of what the view shows. */
  isCreator?: boolean;
}

const nobody = {
  haveDeleteReviewPerm: false,
  haveDeleteCommentPerm: false,
  haveDeleteArticlePerm: false,
  haveWriteReviewPerm: false,
  haveEditArticlePerm: false,
  havePostArticleIntoGroupPerm: false,
};

const permission = {
  props: (state, {isCreator = false}) => {
    const activeUser = activeUserId(state);
    if (!activeUser) return nobody;
    const permissions = getUserPermissions(state, activeUser);
    return {
      activeUser,
      permissions,
      haveWriteReviewPerm: havePermission(permissions, 'REVIEW_ARTICLE'),
      haveEditArticlePerm: havePermission(permissions, 'EDIT_ARTICLE', isCreator),
      haveDeleteReviewPerm: havePermission(permissions, 'DELETE_REVIEW', isCreator),
      haveDeleteCommentPerm: havePermission(permissions, 'DELETE_COMMENT', isCreator),
      haveDeleteArticlePerm: havePermission(permissions, 'DELETE_ARTICLE', isCreator),
      haveDestroyArticlePerm: havePermission(permissions, 'DESTROY_ARTICLE'),
      havePostArticleIntoGroupPerm: havePermission(permissions, 'POST_ARTICLE_INTO_GROUP', isCreator),
      // unlike the selector `haveChangeArticleTypePerm`, this is also true for the article's author
      haveChangeArticleTypePerm: havePermission(permissions, 'CHANGE_ARTICLE_TYPE', isCreator),
    };
  },
  actions: {fetchUserPermissions},
  injectedProps: 'none',
} satisfies ContainerSpec<PermissionProps>;

/** Provides what the active user may do with articles, reviews and comments. */
export const PermissionContainer = <View,>(own: PermissionProps & ContainerProps<View, typeof permission>) => (
  <Container spec={permission} {...own} />
);
