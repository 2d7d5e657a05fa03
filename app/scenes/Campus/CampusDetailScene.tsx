import type {SceneProps} from '@/app/router';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {injectedActions, injectedProps} from '../Group/groupPage';
import {CampusDetailContent} from './detail/CampusDetailContent';

const actions = {...injectedActions, fetchUserFollowStatus};

export default function CampusDetailScene({groupId, from, comeFrom}: SceneProps['CAMPUS_DETAIL']) {
  return (
    <GroupContainer
      key={groupId}
      groupId={groupId}
      from={from}
      comeFrom={comeFrom}
      injectedProps={injectedProps}
      groupType="campus"
      getMembDetailInfo
      injectedActions={actions}
      component={CampusDetailContent}
    />
  );
}
