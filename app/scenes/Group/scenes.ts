import {type SceneEntry, scene} from '@/app/router/sceneTable';
import type {GroupSceneProps} from './groupPage';

declare module '@/app/router/sceneTable' {
  interface SceneProps {
    GROUP_DETAIL_VIEW: Partial<GroupSceneProps>;
  }
}

export const GroupScenes: SceneEntry[] = [scene('GROUP_DETAIL_VIEW', () => import('./GroupDetailScene'))];
import type {SceneEntry} from '@/app/router/sceneTable';
import {GroupPeopleScenes} from './care/scenes';

export {GroupSettingScenes} from './care/scenes';
import {ContributeScenes} from './contribute/scenes';

export const GroupScenes: SceneEntry[] = [...ContributeScenes];

export const GroupScenes: SceneEntry[] = [...GroupPeopleScenes];
