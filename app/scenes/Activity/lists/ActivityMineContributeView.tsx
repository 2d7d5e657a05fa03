import {PageContent} from '@/app/components/lists/PageContent';
import type {ListConfigOf} from '@/app/components/lists/pageConfig';
import type {SceneProps} from '@/app/router/sceneTable';
import {ActivityContainer} from '@/packages/content/containers/ActivityContainer';
import {ActivityListPage} from './ActivityListPage';
import {activityArticles, originOf} from './activityArticles';

const ActivityMineContributeView = ({title, groupId, userId}: SceneProps['ACTIVITY_MINE_CONTRIBUTE']) => (
  <ActivityListPage title={title}>
    <ActivityContainer
      component={PageContent<ListConfigOf<typeof ActivityContainer, 'from' | 'rightType'>>}
      groupId={groupId}
      rightType="myContribute"
      from={originOf(groupId)}
      pageConfig={{
        ...activityArticles,
        requestMethod: 'fetchMyContribute',
        listPropName: 'myContributeList',
        fetchDataParams: {groupId, userId},
      }}
    />
  </ActivityListPage>
);
export default ActivityMineContributeView;
