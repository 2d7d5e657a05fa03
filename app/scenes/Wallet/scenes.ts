import {scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    INTERGRAL_VIEW: {};
    MY_WALLET: {};
    MILEAGE_WEXA: {};
  }
}

export const PointScenes = [scene('INTERGRAL_VIEW', () => import('./IntegralScene'))];

export const WalletScenes = [
  scene('MY_WALLET', () => import('./WalletScene')),
  scene('MILEAGE_WEXA', () => import('./MileageScene')),
];
