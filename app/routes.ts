import type {SceneTable} from './router/sceneTable';
import {HomeTabBar} from './scenes/Home/HomeTabBar';
import {LaunchScenes} from './scenes/Launch/scenes';
import {Missing} from './scenes/Missing';

/** Each feature's scenes. The router knows the keys; here they get their views. */
export const scenes: SceneTable = {
  scenes: [...LaunchScenes],
  TabBar: HomeTabBar,
  Missing,
};
