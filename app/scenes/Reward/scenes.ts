import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    REWARD_RECORD: {
      feedId: string;
      /** Only he sees how much each tip was. */
      creatorId?: string;
      activeUserId?: string;
      /** The attribution code. */
      from?: string;
      /** 0 shows the gifts first, 1 the tips. */
      activeTab?: number;
    };
  }
}

export const RewardScenes = [scene('REWARD_RECORD', () => import('./record/RewardRecordScene'))];
