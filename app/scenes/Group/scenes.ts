import type {SceneEntry} from '@/app/router/sceneTable';

export const GroupScenes: SceneEntry[] = [];

export const GroupSettingScenes: SceneEntry[] = [];
