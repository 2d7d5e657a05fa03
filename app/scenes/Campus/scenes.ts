import type {SceneEntry} from '@/app/router/sceneTable';

export const CampusScenes: SceneEntry[] = [];
