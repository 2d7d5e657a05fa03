import type {Attribution} from '@/app/constants/attribution';
import type {RankData} from '@/app/constants/RankBoardConfig';
import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    DATA_LIST: {
      rankData: RankData;
      /** The group whose articles are ranked. */
      groupId?: string;
      /** Marks articles that the group recommends. */
      showEssence?: boolean;
      from?: Attribution;
      userId?: string;
    };
  }
}

export const RankingScenes = [
  scene('STAR_LIST', () => import('./StarListScene')),
  scene('DATA_LIST', () => import('./DataListScene')),
];
