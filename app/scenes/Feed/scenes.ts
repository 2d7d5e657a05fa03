import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';
import type {MemoizeFeedProvidedProps} from '@/packages/content/containers/MemoizeFeedContainer';
import type {PublishedArticleProps} from '../Publish/page/createPublishing';
import {ReportScenes} from '../Report/scenes';
import type {ScoreType} from './gifts/ScoreTypes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** Fields of the article can be passed along, and show until the article is loaded. */
    FEED_DETAIL: Partial<PublishedArticleProps> & {
      feedId: string;
      feedType?: string;
      /** From where the user came, for the statistics: an `Attribution` or its code. */
      from?: string | Attribution;
      noCache?: boolean;
      /** Shown until the article is loaded. */
      tags?: string[];
      ctrbTags?: string[];
      /** The scene to which the back button returns; by default the previous one. */
      popActionName?: string;
      /** Set if the article was submitted to a group and awaits approval. */
      groupId?: string;
      groupType?: string;
      groupName?: string;
      statusId?: string;
      applyType?: string;
      /** Called if the article was already approved or rejected, or the request failed: the list should then reload. */
      onDecidedElsewhere?: () => void;
      /** A received gift, to be shown over the article. */
      giftType?: string;
      senderId?: string;
      senderNickname?: string;
    };
    FEED_SEND_GIFT: {
      feedId: string;
      gift: ScoreType;
      /** The user whose points are spent. */
      activeUserDetail?: {availablePoint?: number};
      postDeluxeLike: MemoizeFeedProvidedProps['postDeluxeLike'];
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
