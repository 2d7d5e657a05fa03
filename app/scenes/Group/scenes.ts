import {type SceneEntry, scene} from '@/app/router/sceneTable';
import type {GroupSceneProps} from './groupPage';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GROUP_DETAIL_VIEW: Partial<GroupSceneProps>;
  }
}

export const GroupScenes: SceneEntry[] = [scene('GROUP_DETAIL_VIEW', () => import('./GroupDetailScene'))];

export const GroupSettingScenes: SceneEntry[] = [];
