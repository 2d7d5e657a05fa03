import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf} from '@/app/components/lists/pageConfig';
import type {SceneProps} from '@/app/router/sceneTable';
import {ActivityContainer} from '@/packages/content/containers/ActivityContainer';
import {ActivityListLayout} from './ActivityListLayout';
import {activityListAttribution, articleListConfig} from './articleListConfig';

const ActivityMineContributeView = ({title, groupId, userId}: SceneProps['ACTIVITY_MINE_CONTRIBUTE']) => (
  <ActivityListLayout title={title}>
    <ActivityContainer
      component={PageContent<ListPropsOf<typeof ActivityContainer, 'from' | 'rightType'>>}
      groupId={groupId}
      rightType="myContribute"
      from={activityListAttribution(groupId)}
      pageConfig={{
        ...articleListConfig,
        requestMethod: 'fetchMyContribute',
        listPropName: 'myContributeList',
        fetchDataParams: {groupId, userId},
      }}
    />
  </ActivityListLayout>
);
export default ActivityMineContributeView;
