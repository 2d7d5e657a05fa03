import type {SceneEntry} from '@/app/router/sceneTable';

export const CorpusScenes: SceneEntry[] = [];
