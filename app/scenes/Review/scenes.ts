import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';
import type {publishReview} from '@/packages/content/actions';
import type {AtUser} from '@/packages/content/model/records/feed/Review';

export interface StarDesc {
  level: number;
  desc: string;
}

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    FEED_REVIEW: {
      feedId: string;
      feedType?: string;
      title?: string;
      /** The reader's own review, if he has written one. Only its text can change. */
      review?: {id?: string; score?: number; content?: string; atUsers?: readonly AtUser[]; updatedAt?: string};
      /** The meaning of each number of stars. */
      starDesc?: Iterable<StarDesc>;
      publishReview?: (params: Parameters<typeof publishReview>[0]) => unknown;
      from?: Attribution;
    };
  }
}

export const ReviewScenes = [scene('FEED_REVIEW', () => import('./FeedReviewScene'))];
