import {scene} from '@/app/router/sceneTable';
import {AreaScenes, SchoolListScenes} from '../SchoolChoice/scenes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    WELCOME_VIEW: {};
    LOGIN_VIEW: {};
  }
}

export const AccountScenes = [
  scene('WELCOME_VIEW', () => import('./WelcomeScene')),
  scene('LOGIN_VIEW', () => import('./LoginEntry')),
  ...AreaScenes,
  ...SchoolListScenes,
];
