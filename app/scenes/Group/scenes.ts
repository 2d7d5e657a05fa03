import {type SceneEntry, scene} from '@/app/router/sceneTable';
import {GroupPeopleScenes} from './care/scenes';
import {ContributeScenes} from './contribute/scenes';
import type {GroupSceneProps} from './groupPage';
import {TeacherScenes} from './teachers/scenes';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GROUP_DETAIL_VIEW: Partial<GroupSceneProps>;
  }
}

export {GroupSettingScenes} from './care/scenes';

export const GroupScenes: SceneEntry[] = [
  scene('GROUP_DETAIL_VIEW', () => import('./GroupDetailScene')),
  ...ContributeScenes,
  ...GroupPeopleScenes,
  ...TeacherScenes,
];
