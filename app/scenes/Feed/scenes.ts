import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';
import type {MemoizeFeedGiven} from '@/packages/content/containers/MemoizeFeedContainer';
import type {ScoreType} from './gifts/ScoreTypes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** Fields of the feed that the opener knows show until the store holds it. */
    FEED_DETAIL: {
      feedId: string;
      feedType?: string;
      /** The attribution code. */
      from?: string | Attribution;
      noCache?: boolean;
      /** What the opener knows of the article. */
      tags?: string[];
      ctrbTags?: string[];
      /** Where the back button leads. */
      popActionName?: string;
      /** A contribution that waits for its review. */
      groupId?: string;
      groupType?: string;
      groupName?: string;
      statusId?: string;
      applyType?: string;
      /** A received gift to tell of. */
      giftType?: string;
      senderId?: string;
      senderNickname?: string;
    };
    FEED_SEND_GIFT: {
      feedId: string;
      gift: ScoreType;
      /** Whose points pay for it. */
      activeUserDetail?: {availablePoint?: number};
      postDeluxeLike: MemoizeFeedGiven['postDeluxeLike'];
    };
    FEED_RECEIVE_GIFT: {gift: ScoreType; senderId?: string; senderNickname?: string};
  }
}

export const FeedScenes = [
  scene('FEED_DETAIL', () => import('./FeedDetailScene')),
  scene('FEED_SEND_GIFT', () => import('./gifts/FeedSendGiftView')),
  scene('FEED_RECEIVE_GIFT', () => import('./gifts/FeedReceiveGiftView')),
];
