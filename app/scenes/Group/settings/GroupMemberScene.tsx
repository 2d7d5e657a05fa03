import type {SceneProps} from '@/app/router';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {GroupMemberListView} from './GroupMemberListView';

const injectedActions = {fetchUserFollowStatus};

const GroupMemberScene = ({groupId, groupType}: SceneProps['GROUP_MEMBER']) => (
  <GroupContainer
    getMembDetailInfo
    // show all stored members: new members may be last, and the default count could cut them off
    shownCount={Number.MAX_SAFE_INTEGER}
    groupId={groupId}
    groupType={groupType as GroupSubType}
    component={GroupMemberListView}
    injectedActions={injectedActions}
  />
);
export default GroupMemberScene;
