import {scene} from '@/app/router/sceneTable';
import {ScoreBoardScenes} from '../Profile/scenes';
import {WebScenes} from '../Web/scenes';

export const CommonScenes = [
  scene('FULL_IMAGE_VIEWER', () => import('./FullImageViewerScene')),
  scene('GENERAL_LIST_VIEW', () => import('./GeneralListScene')),
  ...WebScenes,
  ...ScoreBoardScenes,
];
