import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    ABOUT_US: {};
    ABOUT_US_TEXT: {title: string; index?: number};
  }
}

export const AboutScenes = [scene('ABOUT_US', () => import('./AboutScene'))];
export const AboutTextScenes = [scene('ABOUT_US_TEXT', () => import('./AboutTextScene'))];
