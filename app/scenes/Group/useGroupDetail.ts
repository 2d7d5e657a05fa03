import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {showToast} from '@/app/components/overlays/Toast';
import {SPECIAL_COLUMN} from '@/app/constants/GroupTypes';
import {popIfShowing, useScene} from '@/app/router';
import {GONE_TEXT} from '@/app/services/cloud';
import {outcome} from '@/packages/common/outcome';
import {isGroupGone} from '@/packages/content/actions/groupSupport';
import type {GroupProvidedProps} from '@/packages/content/containers/GroupContainer';

interface GroupToLoad extends Pick<GroupProvidedProps, 'fetchGroupDetail'> {
  groupId: string;
  siteType?: string;
}

/** Loads the group of a page that may have been opened from a notice. Closes the page if the group is gone. */
export function useGroupDetail({groupId, siteType, fetchGroupDetail}: GroupToLoad) {
  const {id: sceneId} = useScene();
  const fetchGroup = async (params: Parameters<typeof fetchGroupDetail>[0]) => {
    const result = await outcome(fetchGroupDetail, params);
    if (result.ok) return;
    if (isGroupGone(result.error) && popIfShowing(sceneId)) showToast({text: GONE_TEXT});
    throw result.error;
  };
  return useFirstLoad(fetchGroup, {groupId, adminOnly: siteType === SPECIAL_COLUMN, noCache: true});
}
