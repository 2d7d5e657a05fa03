import {useEffect, useRef} from 'react';
import {hideGuide, showGuidance} from '@/app/components/overlays/DialogManager';
import {isFilled} from '@/app/components/overlays/slots';
import {Colors} from '@/app/constants/Theme';
import type {FeedDetailProps} from './feedDetailProps';

/** Shows once that articles can be rewarded, over one that can be read; its button leads to the gifts. */
export function useRewardGuide(
  {isRewardShowed, hideRewardGuide}: FeedDetailProps,
  isReadable: boolean,
  isShowing: () => boolean,
  scrollToGifts: () => void,
) {
  const isSeen = useRef(isRewardShowed);
  // biome-ignore lint/correctness/useExhaustiveDependencies: as the article comes, or goes
  useEffect(() => {
    // another card, as after homework was handed in, is there only once, and a comment may have opened over the
    // article; this one can wait for the next article
    if (isSeen.current || !isReadable || !isShowing() || isFilled('guidance')) return;
    showGuidance({
      guidanceType: 'reward_rewardGuide',
      modelStyle: {height: 383, backgroundColor: Colors.trans},
      scrollToLike: () => {
        isSeen.current = true;
        hideGuide();
        hideRewardGuide();
        scrollToGifts();
      },
    });
    return () => {
      if (!isSeen.current) hideGuide();
    };
  }, [isReadable]);
}
