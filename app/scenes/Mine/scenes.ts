import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    MINE_INDEX: {};
    NON_PUBLIC_ARTICLE: {
      /** Index of the initial tab. */
      defaultPage?: number;
    };
  }
}

export const MineScenes = [scene('MINE_INDEX', () => import('./MineCenter'))];

export const NonPublicScenes = [scene('NON_PUBLIC_ARTICLE', () => import('./NonPublicArticleScene'))];
