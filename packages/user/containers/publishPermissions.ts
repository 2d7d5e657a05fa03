import type {RootState} from '@/packages/common/state';
import {
  haveCreateClassSitePerm,
  havePostActivityArticlePerm,
  havePostActivityIntoAllPagePerm,
  havePostSiteNotifyArticlePerm,
} from '../selectors/permissions';
import {getUserPermissions} from '../selectors/session';

/** What a user may publish beside articles of his own. */
export function publishPermissionsOf(state: RootState, userId?: string) {
  const permissions = getUserPermissions(state, userId);
  return {
    haveCreateClassSitePerm: haveCreateClassSitePerm(permissions),
    havePostSiteNotifyArticlePerm: havePostSiteNotifyArticlePerm(permissions),
    havePostActivityArticlePerm: havePostActivityArticlePerm(permissions),
    havePostActivityIntoAllPagePerm: havePostActivityIntoAllPagePerm(permissions),
  };
}
