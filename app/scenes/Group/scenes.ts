import type {SceneEntry} from '@/app/router/sceneTable';
import {ContributeScenes} from './contribute/scenes';

export const GroupScenes: SceneEntry[] = [...ContributeScenes];

export const GroupSettingScenes: SceneEntry[] = [];
