import {PageContent} from '@/app/components/lists/PageContent';
import type {ListOf} from '@/app/components/lists/pageConfig';
import type {SceneProps} from '@/app/router/sceneTable';
import {ActivityContainer} from '@/packages/content/containers/ActivityContainer';
import {ActivityListPage} from './ActivityListPage';
import {activityArticles, originOf} from './activityArticles';

/** What the user contributed to an activity. */
const ActivityMineContributeView = ({title, groupId, userId}: SceneProps['ACTIVITY_MINE_CONTRIBUTE']) => (
  <ActivityListPage title={title}>
    <ActivityContainer
      component={PageContent<ListOf<typeof ActivityContainer, 'from' | 'rightType'>>}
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
