import {scene} from '@/app/router/sceneTable';
import {ChooseContributeScenes, TagManagerScenes} from './tags/scenes';

export const PublishScenes = [
  scene('PUBLISH_ARTICLE', () => import('./PublishArticleScene')),
  scene('PUBLISH_ONE_WORD', () => import('./OneSentencePage')),
  scene('PUBLISH_PREVIEW', () => import('./PublishPreviewScene')),
  scene('CHOOSE_ARTICLE_TYPE', () => import('./ChooseArticleTypeScene')),
  scene('ACTIVITY_CONFIGURATION', () => import('./configuration/ActivityConfigurationScene')),
  scene('NOTICE_CONFIGURATION', () => import('./configuration/NoticeConfigurationScene')),
  ...ChooseContributeScenes,
  ...TagManagerScenes,
];
