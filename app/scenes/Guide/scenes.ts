import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GUIDE_VIEW: {};
  }
}

export const GuideScenes = [scene('GUIDE_VIEW', () => import('./GuideScene'))];
