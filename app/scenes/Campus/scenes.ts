import {type SceneEntry, scene} from '@/app/router/sceneTable';
import type {GroupSceneProps} from '../Group/groupPage';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    CAMPUS_DETAIL: Partial<GroupSceneProps> & {groupName?: string};
  }
}

export const CampusScenes: SceneEntry[] = [scene('CAMPUS_DETAIL', () => import('./CampusDetailScene'))];
