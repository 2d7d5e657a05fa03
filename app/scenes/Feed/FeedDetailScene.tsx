import {getStarDescription} from '@/app/services/config';
import {hideFeedDetailForwardGuide, hideRewardGuide} from '@/app/services/guide/guideActions';
import {isFeedDetailForwardGuideShowed, isRewardGuideShowed} from '@/app/services/guide/guideSelectors';
import {MemoizeFeedContainer} from '@/packages/content/containers/MemoizeFeedContainer';
import {type FeedDetailProps, FeedDetailView} from './detail/FeedDetailView';

const injectedProps = {
  starDesc: getStarDescription,
  isForwardGuideShowed: isFeedDetailForwardGuideShowed,
  isRewardShowed: isRewardGuideShowed,
};
const injectedActions = {hideRewardGuide, hideFeedDetailForwardGuide};

const FeedDetailScene = (props: FeedDetailProps) => (
  <MemoizeFeedContainer
    {...props}
    component={FeedDetailView}
    injectedProps={injectedProps}
    injectedActions={injectedActions}
  />
);
export default FeedDetailScene;
