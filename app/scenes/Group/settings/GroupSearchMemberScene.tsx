import type {SceneProps} from '@/app/router';
import type {GroupSubType} from '@/packages/common/contract/groupShapes';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {GroupSearchMember} from './GroupSearchMember';

const GroupSearchMemberScene = ({groupType, ...props}: SceneProps['GROUP_SEARCH_MEMBER']) => (
  <GroupContainer
    {...props}
    groupType={groupType as GroupSubType}
    getMembDetailInfo
    // all members, so that none of them can be added again
    shownCount={Number.MAX_SAFE_INTEGER}
    component={GroupSearchMember}
  />
);
export default GroupSearchMemberScene;
