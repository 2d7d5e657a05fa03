import {type SceneEntry, scene} from '@/app/router/sceneTable';

export const PlateScenes: SceneEntry[] = [
  scene('PLATE_HOME_VIEW', () => import('./PlateHomeScene')),
  scene('PLATE_LIST_VIEW', () => import('./PlateListScene')),
];
