import {scene} from '@/app/router/sceneTable';
import {ScoreBoardScenes} from '../Profile/scenes';

export const CommonScenes = [
  scene('BANNER_DETAIL', () => import('../Web/BannerDetailScene')),
  scene('FULL_IMAGE_VIEWER', () => import('./FullImageViewerScene')),
  scene('GENERAL_LIST_VIEW', () => import('./GeneralListScene')),
  scene('WEB_LINKING', () => import('../Web/WebLinkingScene')),
  ...ScoreBoardScenes,
];
