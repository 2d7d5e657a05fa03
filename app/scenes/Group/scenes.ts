import type {SceneEntry} from '@/app/router/sceneTable';
import {TeacherScenes} from './teachers/scenes';

export const GroupScenes: SceneEntry[] = [...TeacherScenes];

export const GroupSettingScenes: SceneEntry[] = [];
