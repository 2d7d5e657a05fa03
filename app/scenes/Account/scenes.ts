import {scene} from '@/app/router/sceneTable';
import {FindPasswordScenes} from '../Credentials/scenes';
import {ProfileCompletionScenes} from '../FirstSteps/scenes';
import type {ThirdData} from './useThirdPartyAccount';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    WELCOME_VIEW: {};
    LOGIN_VIEW: {};
    REGISTER_VIEW: {};
    THIRD_BIND_PHONE_VIEW: {thirdData: ThirdData};
  }
}

export const AccountScenes = [
  scene('WELCOME_VIEW', () => import('./WelcomeScene')),
  scene('LOGIN_VIEW', () => import('./LoginEntry')),
  scene('REGISTER_VIEW', () => import('./RegisterEntry')),
  ...FindPasswordScenes,
  ...ProfileCompletionScenes,
  scene('THIRD_BIND_PHONE_VIEW', () => import('./ThirdBindPhoneWrapper')),
];
