import {useEffect, useRef} from 'react';
import {hideGuide, showGuidance} from '@/app/components/overlays/DialogManager';
import {isOverlayShown} from '@/app/components/overlays/overlayStore';
import {Colors} from '@/app/constants/Theme';
import type {FeedDetailProps} from './feedDetailProps';

/** Shows a card about rewards once, over an article that is loaded. Its button scrolls to the gifts. */
export function useRewardGuide(
  {isRewardShowed, hideRewardGuide}: FeedDetailProps,
  isReadable: boolean,
  isShowing: () => boolean,
  scrollToGifts: () => void,
) {
  const isSeen = useRef(isRewardShowed);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the article becomes readable, or is deleted
  useEffect(() => {
    // if another page or card is showing, wait for the next article instead of replacing a card that may show only once
    if (isSeen.current || !isReadable || !isShowing() || isOverlayShown('guidance')) return;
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
