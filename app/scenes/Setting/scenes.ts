import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    SETTING_VIEW: {};
  }
}

export const SettingScenes = [scene('SETTING_VIEW', () => import('./SettingScene'))];
