import {scene} from '@/app/router/sceneTable';
import {ChooseContributeScenes, TagManagerScenes} from './tags/scenes';

export const PublishScenes = [
  scene('ACTIVITY_CONFIGURATION', () => import('./configuration/ActivityConfigurationScene')),
  scene('NOTICE_CONFIGURATION', () => import('./configuration/NoticeConfigurationScene')),
  ...ChooseContributeScenes,
  ...TagManagerScenes,
];
