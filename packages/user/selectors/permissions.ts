import type {RootState} from '@/packages/common/state';
import type {Permissions} from '../records/UserState';
import {activeUserId, havePermission, isUserLogined} from './session';

const granted = (name: string) => (permissions?: Permissions) => havePermission(permissions, name);

/** Like `granted`, but authors always have the permission for their own articles and comments. */
const grantedOrCreator = (name: string) => (permissions?: Permissions, isCreator?: boolean) =>
  havePermission(permissions, name, isCreator);

export const haveWriteReviewPerm = granted('REVIEW_ARTICLE');
export const haveEditArticlePerm = grantedOrCreator('EDIT_ARTICLE');
export const haveDeleteArticlePerm = grantedOrCreator('DELETE_ARTICLE');
export const haveDestroyArticlePerm = granted('DESTROY_ARTICLE');
export const haveDeleteReviewPerm = grantedOrCreator('DELETE_REVIEW');
export const haveDeleteCommentPerm = grantedOrCreator('DELETE_COMMENT');
export const haveRecoverArticleVersionPerm = grantedOrCreator('RECOVER_ARTICLE_VERSION');
export const haveViewArticleVersionPerm = grantedOrCreator('VIEW_ARTICLE_VERSION');
export const haveHandleUserReportPerm = granted('HANDLE_USER_REPORT');
export const havePostArticleIntoGroupPerm = grantedOrCreator('POST_ARTICLE_INTO_GROUP');
export const havePostSiteNotifyArticlePerm = granted('POST_SITE_NOTIFY_ARTICLE');
export const havePostActivityArticlePerm = granted('POST_ACTIVITY_ARTICLE');
export const havePostActivityIntoAllPagePerm = granted('POST_ACTIVITY_INTO_ALL_PAGE');
export const haveChangeArticleTypePerm = granted('CHANGE_ARTICLE_TYPE');
export const haveDeleteStatusPerm = granted('DELETE_STATUS');
export const haveCreateClassSitePerm = granted('CREATE_CLASS_SITE');
export const haveSetSuperStarPerm = granted('SET_SUPERSTAR');
export const haveManageIntegralPerm = granted('MANAGE_INTEGRAL');

export const haveManageUserPerm = (state: RootState, permissions?: Permissions, isCreator?: boolean): boolean =>
  isUserLogined(state) && havePermission(permissions, 'MANAGE_USER', isCreator);

/** "Level0" to "Level5" or "SuperAdmin": the alphabetical order is the order of rank. */
export const getUserEditorRole = (state: RootState, userId?: string): string | undefined =>
  userId ? state.user.editorRole.get(userId) : undefined;

/** Whether the active user may change the editor role of another user, whose role must be below his own. */
export function haveManageUserAuthPerm(state: RootState, permissions?: Permissions, targetId?: string): boolean {
  const activeUser = activeUserId(state);
  const ownRole = getUserEditorRole(state, activeUser);
  const targetRole = getUserEditorRole(state, targetId);
  if (!activeUser || activeUser === targetId || !ownRole) return false;
  if (targetRole === 'SuperAdmin' || (targetRole && ownRole <= targetRole)) return false;
  return havePermission(permissions, 'MANAGE_USER_AUTH');
}
