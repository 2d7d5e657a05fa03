import {scene} from '@/app/router/sceneTable';

export const OverlayScenes = [
  scene('GUIDANCE', () => import('./GuidanceScene')),
  scene('GUIDANCE_N', () => import('./ClassJoinedScene')),
  scene('ACTION_SHEET', () => import('./ActionSheetScene')),
  scene('SHARE_VIEW', () => import('./ShareView')),
];
