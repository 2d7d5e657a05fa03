import {scene} from '@/app/router/sceneTable';
import type {FindIndexProps} from './FindIndexScene';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    FIND_INDEX: FindIndexProps;
    FIND_INDEX_HOME: FindIndexProps;
  }
}

export const FindScenes = [scene('FIND_INDEX', () => import('./FindIndexScene'))];
