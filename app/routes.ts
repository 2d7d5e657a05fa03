import type {SceneTable} from './router/sceneTable';
import {CommonScenes} from './scenes/Common/scenes';
import {HomeTabBar} from './scenes/Home/HomeTabBar';
import {LaunchScenes} from './scenes/Launch/scenes';
import {Missing} from './scenes/Missing';
import {OverlayScenes} from './scenes/Overlays/scenes';

/** Each feature's scenes. The router knows the keys; here they get their views. */
export const scenes: SceneTable = {
  scenes: [...LaunchScenes, ...CommonScenes, ...OverlayScenes],
  TabBar: HomeTabBar,
  Missing,
};
