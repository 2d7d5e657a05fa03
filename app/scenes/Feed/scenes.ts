import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';
import type {MemoizeFeedGiven} from '@/packages/content/containers/MemoizeFeedContainer';
import type {PublishRequest} from '../Publish/page/publishing';
import {ReportScenes} from '../Report/scenes';
import type {ScoreType} from './gifts/ScoreTypes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** Fields of the feed that the opener knows show until the store holds it. */
    FEED_DETAIL: Partial<PublishRequest> & {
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
      /** The list that it was opened from hears that somebody else had decided. */
      onDecidedElsewhere?: () => void;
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
    FEED_PREVIEW: {feedId: string; articleId: string};
    FEED_EDIT_RECORD: {feedId: string};
    FEED_CONTRIBUTE_RECORD: {feedId: string};
    FEED_TAGS_LIST: {tag: string};
    FEED_STAR_RECORD: {feedId: string};
  }
}

export const FeedScenes = [
  scene('FEED_DETAIL', () => import('./FeedDetailScene')),
  scene('FEED_SEND_GIFT', () => import('./gifts/FeedSendGiftView')),
  scene('FEED_RECEIVE_GIFT', () => import('./gifts/FeedReceiveGiftView')),
  scene('FEED_PREVIEW', () => import('./versions/FeedPreviewScene')),
  scene('FEED_EDIT_RECORD', () => import('./versions/FeedEditRecordScene')),
  scene('FEED_CONTRIBUTE_RECORD', () => import('./records/ContributeRecordScene')),
  scene('FEED_TAGS_LIST', () => import('./records/TagFeedsScene')),
  scene('FEED_STAR_RECORD', () => import('./records/FeedStarRecordScene')),
  ...ReportScenes,
];
