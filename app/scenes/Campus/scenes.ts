import type {Attribution} from '@/app/constants/attribution';
import {type SceneEntry, scene} from '@/app/router/sceneTable';
import type {GroupSceneProps} from '../Group/groupPage';
import type {AreaItem} from '../SchoolChoice/scenes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    CAMPUS_DETAIL: Partial<GroupSceneProps> & {groupName?: string};
    CAMPUS_SQUARE: {groupId?: string; groupName?: string};
    CAMPUS_HOME: {campusName?: string; groupId?: string};
    CAMPUS_DATA_LIST: {
      title?: string;
      dataType?: string;
      chooseArea?: boolean;
      chooseAreaText?: string;
      from?: Attribution;
      /** The name of the selected area; `item` holds its code. */
      province?: string;
      item?: AreaItem;
    };
  }
}

export const CampusScenes: SceneEntry[] = [
  scene('CAMPUS_SQUARE', () => import('./CampusSquareScene')),
  scene('CAMPUS_HOME', () => import('./CampusHomeScene')),
  scene('CAMPUS_DETAIL', () => import('./CampusDetailScene')),
  scene('CAMPUS_DATA_LIST', () => import('./CampusDataListScene')),
];
