import type {SceneEntry} from '@/app/router/sceneTable';
import {GroupPeopleScenes} from './care/scenes';

export {GroupSettingScenes} from './care/scenes';

export const GroupScenes: SceneEntry[] = [...GroupPeopleScenes];
