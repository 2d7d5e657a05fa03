import type {SceneProps} from '@/app/router/sceneTable';
import {getStarDescription} from '@/app/services/config';
import {hideFeedDetailForwardGuide, hideRewardGuide} from '@/app/services/guide/guideActions';
import {isFeedDetailForwardGuideShowed, isRewardGuideShowed} from '@/app/services/guide/guideSelectors';
import type {InjectedViewProps} from '@/packages/common/Container';
import type {MemoizeFeedProvidedProps} from '@/packages/content/containers/MemoizeFeedContainer';

export const injectedProps = {
  starDesc: getStarDescription,
  isForwardGuideShowed: isFeedDetailForwardGuideShowed,
  isRewardShowed: isRewardGuideShowed,
};
export const injectedActions = {hideRewardGuide, hideFeedDetailForwardGuide};

type Given = MemoizeFeedProvidedProps & InjectedViewProps<typeof injectedProps, typeof injectedActions>;

/** The scene's props, overridden by the stored feed, the reader's rights and the actions. */
export interface FeedDetailProps extends Omit<SceneProps['FEED_DETAIL'], keyof Given>, Given {}
