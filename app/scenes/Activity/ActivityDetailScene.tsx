import type {SceneProps} from '@/app/router/sceneTable';
import {ActivityContainer} from '@/packages/content/containers/ActivityContainer';
import {ActivityDetailView} from './detail/ActivityDetailView';
import {injectedActions} from './detail/activityDetailProps';

const ActivityDetailScene = (props: SceneProps['ACTIVITY_PRACTICE_DETAILS']) => (
  <ActivityContainer {...props} component={ActivityDetailView} injectedActions={injectedActions} />
);
export default ActivityDetailScene;
