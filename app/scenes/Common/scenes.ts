import {scene} from '@/app/router/sceneTable';

export const CommonScenes = [
  scene('FULL_IMAGE_VIEWER', () => import('./FullImageViewerScene')),
  scene('GENERAL_LIST_VIEW', () => import('./GeneralListScene')),
];
