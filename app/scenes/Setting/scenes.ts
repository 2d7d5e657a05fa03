import {scene} from '@/app/router/sceneTable';
import {EditProfileScenes} from '../EditProfile/scenes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    SETTING_VIEW: {};
  }
}

export const SettingScenes = [scene('SETTING_VIEW', () => import('./SettingScene')), ...EditProfileScenes];
