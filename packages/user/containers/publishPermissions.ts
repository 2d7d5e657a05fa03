import type {RootState} from '@/packages/common/state';
import {
  haveCreateClassSitePerm,
  havePostActivityArticlePerm,
  havePostActivityIntoAllPagePerm,
  havePostSiteNotifyArticlePerm,
} from '../selectors/permissions';
import {getUserPermissions} from '../selectors/session';

/** Whether a user may create classes, and publish notices and activities. */
export function publishPermissionsOf(state: RootState, userId?: string) {
  const permissions = getUserPermissions(state, userId);
  return {
    haveCreateClassSitePerm: haveCreateClassSitePerm(permissions),
    havePostSiteNotifyArticlePerm: havePostSiteNotifyArticlePerm(permissions),
    havePostActivityArticlePerm: havePostActivityArticlePerm(permissions),
    havePostActivityIntoAllPagePerm: havePostActivityIntoAllPagePerm(permissions),
  };
}
