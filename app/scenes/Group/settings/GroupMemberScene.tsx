import type {SceneProps} from '@/app/router';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {GroupMemberListView} from './GroupMemberListView';

const injectedActions = {fetchUserFollowStatus};

const GroupMemberScene = ({groupId, groupType}: SceneProps['GROUP_MEMBER']) => (
  <GroupContainer
    getMembDetailInfo
    // all stored members: the default count could leave out the newest, who may be last
    shownCount={Number.MAX_SAFE_INTEGER}
    groupId={groupId}
    groupType={groupType as GroupSubType}
    component={GroupMemberListView}
    injectedActions={injectedActions}
  />
);
export default GroupMemberScene;
