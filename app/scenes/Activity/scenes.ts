import type {Attribution} from '@/app/constants/attribution';
import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    ACTIVITY_PRACTICE_DETAILS: {
      groupId?: string;
      groupType?: string;
      /** From where the user came, for the statistics: an `Attribution` or its code. */
      from?: string | Attribution;
      /** The scene to which the back button returns; by default the one below. */
      popActionName?: string;
    };
    ACTIVITY_RANKING_LIST: {groupId: string; title?: string; rightType?: string};
    ACTIVITY_MINE_CONTRIBUTE: {groupId: string; title: string; userId: string};
    ACTIVITY_ARTICLE_LIST: {groupId: string; title: string};
  }
}

export const ActivityScenes = [
  scene('ACTIVITY_PRACTICE_DETAILS', () => import('./ActivityDetailScene')),
  scene('ACTIVITY_RANKING_LIST', () => import('./lists/ActivityRankingView')),
  scene('ACTIVITY_MINE_CONTRIBUTE', () => import('./lists/ActivityMineContributeView')),
  scene('ACTIVITY_SPECIAL_BANNER', () => import('./lists/ActivitySquareView')),
  scene('ACTIVITY_ARTICLE_LIST', () => import('./lists/ActivityArticleListView')),
];
