import type {SceneProps} from '@/app/router';
import {fetchUserFollowStatus} from '@/packages/user/actions/follows';
import {GroupPageContainer} from '../Group/GroupPageContainer';
import {injectedActions} from '../Group/groupPage';
import {CampusDetailContent} from './detail/CampusDetailContent';

const actions = {...injectedActions, fetchUserFollowStatus};

export default function CampusDetailScene({groupId, from, comeFrom}: SceneProps['CAMPUS_DETAIL']) {
  return (
    <GroupPageContainer
      groupId={groupId}
      from={from}
      comeFrom={comeFrom}
      groupType="campus"
      injectedActions={actions}
      component={CampusDetailContent}
    />
  );
}
