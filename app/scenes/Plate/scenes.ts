import {type SceneEntry, scene} from '@/app/router/sceneTable';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    /** Chooses the columns that a plate recommends. */
    SEARCH_REC_GROUP: {
      /** Id of the plate. `userId` is the id of the plate's own account. */
      groupId?: string;
      userId?: string;
      isGroupAdmin?: boolean;
      plateName?: string;
    };
  }
}

export const PlateScenes: SceneEntry[] = [
  scene('PLATE_HOME_VIEW', () => import('./PlateHomeScene')),
  scene('SEARCH_REC_GROUP', () => import('./RecommendColumnSearch')),
  scene('PLATE_LIST_VIEW', () => import('./PlateListScene')),
];
