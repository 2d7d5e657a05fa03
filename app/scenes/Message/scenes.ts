import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    MESSAGE_INDEX: {};
  }
}

export const MessageTabScenes = [scene('MESSAGE_INDEX', () => import('./MessageHelper'))];
