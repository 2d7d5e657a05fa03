import type {SceneProps} from '@/app/router/sceneTable';
import {MemoizeFeedContainer} from '@/packages/content/containers/MemoizeFeedContainer';
import {FeedDetailView} from './detail/FeedDetailView';
import {injectedActions, injectedProps} from './detail/feedDetailProps';

const FeedDetailScene = (props: SceneProps['FEED_DETAIL']) => (
  <MemoizeFeedContainer
    {...props}
    component={FeedDetailView}
    injectedProps={injectedProps}
    injectedActions={injectedActions}
  />
);
export default FeedDetailScene;
