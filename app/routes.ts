import './cells';
import {registerGuidance} from './components/overlays/guidance/registry';
import type {SceneTable} from './router/sceneTable';
import {AccountScenes} from './scenes/Account/scenes';
import {CommonScenes} from './scenes/Common/scenes';
import {FeedScenes} from './scenes/Feed/scenes';
import {FindScenes} from './scenes/Find/scenes';
import {HomeTabBar} from './scenes/Home/HomeTabBar';
import {HomeScenes} from './scenes/Home/scenes';
import {LaunchScenes} from './scenes/Launch/scenes';
import {MineScenes} from './scenes/Mine/scenes';
import {LoadFailed, Missing} from './scenes/Missing';
import {OverlayScenes} from './scenes/Overlays/scenes';
import {RewardGuide} from './scenes/Reward/RewardGuide';
import {SettingScenes} from './scenes/Setting/scenes';

/** Each feature's scenes. The router knows the keys; here they get their views. */
export const scenes: SceneTable = {
  scenes: [
    ...LaunchScenes,
    ...AccountScenes,
    ...HomeScenes,
    ...FindScenes,
    ...MineScenes,
    ...SettingScenes,
    ...CommonScenes,
    ...FeedScenes,
    ...OverlayScenes,
  ],
  TabBar: HomeTabBar,
  Missing,
  LoadFailed,
};

registerGuidance('reward_rewardGuide', RewardGuide);
