import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    SEARCH_MODAL: {
      /** The type of the initial tab, a value of `searchTypes`. */
      selectIndex?: number;
    };
  }
}

export const SearchModalScenes = [scene('SEARCH_MODAL', () => import('./SearchModalScene'))];
