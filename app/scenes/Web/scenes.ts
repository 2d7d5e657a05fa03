import {scene} from '@/app/router/sceneTable';

export const WebScenes = [
  scene('BANNER_DETAIL', () => import('./BannerDetailScene')),
  scene('WEB_LINKING', () => import('./WebLinkingScene')),
];
