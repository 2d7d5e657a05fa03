import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    MINE_INDEX: {};
  }
}

export const MineScenes = [scene('MINE_INDEX', () => import('./MineCenter'))];
