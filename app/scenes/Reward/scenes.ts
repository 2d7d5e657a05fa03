import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    REWARD_RECORD: {
      feedId: string;
      /** The author of the article. Only he sees the amount of each tip. */
      creatorId?: string;
      activeUserId?: string;
      /** The attribution code for analytics. */
      from?: string;
      /** Index of the initial tab: 0 lists the gifts, 1 the tips. */
      activeTab?: number;
    };
  }
}

export const RewardScenes = [scene('REWARD_RECORD', () => import('./record/RewardRecordScene'))];
