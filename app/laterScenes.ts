import './cells';
import {registerGuidance} from './components/overlays/guidance/registry';
import type {SceneEntry} from './router/sceneTable';
import {AccountScenes} from './scenes/Account/scenes';
import {ActivityScenes} from './scenes/Activity/scenes';
import {AuditScenes} from './scenes/Audit/scenes';
import {CampusScenes} from './scenes/Campus/scenes';
import {ClassSiteScenes} from './scenes/ClassSite/scenes';
import {CommentScenes} from './scenes/Comment/scenes';
import {CommonScenes} from './scenes/Common/scenes';
import {CorpusScenes} from './scenes/Corpus/scenes';
import {DailyScenes} from './scenes/Daily/scenes';
import {FeedScenes} from './scenes/Feed/scenes';
import {FindScenes} from './scenes/Find/scenes';
import {ForwardScenes} from './scenes/Forward/scenes';
import {GroupScenes} from './scenes/Group/scenes';
import {GuideScenes} from './scenes/Guide/scenes';
import {HomeScenes} from './scenes/Home/scenes';
import {LibraryTabScenes, SearchLibraryScenes} from './scenes/Library/scenes';
import {MessageScenes, MessageTabScenes} from './scenes/Message/scenes';
import {MineScenes} from './scenes/Mine/scenes';
import {OverlayScenes} from './scenes/Overlays/scenes';
import {PlateScenes} from './scenes/Plate/scenes';
import {ProfileScenes} from './scenes/Profile/scenes';
import {PublishScenes} from './scenes/Publish/scenes';
import {RankingScenes} from './scenes/Ranking/scenes';
import {ReviewScenes} from './scenes/Review/scenes';
import {RewardGuide} from './scenes/Reward/RewardGuide';
import {RewardStep} from './scenes/Reward/RewardStep';
import {rewardStepNames} from './scenes/Reward/rewardSteps';
import {RewardScenes} from './scenes/Reward/scenes';
import {SearchModalScenes} from './scenes/Search/scenes';
import {SettingScenes} from './scenes/Setting/scenes';
import {SpecialColumnScenes} from './scenes/SpecialColumn/scenes';
import {TimelineScenes} from './scenes/Timeline/scenes';

const DiscoverScenes = [
  ...TimelineScenes,
  ...GroupScenes,
  ...CampusScenes,
  ...PlateScenes,
  ...RankingScenes,
  ...ClassSiteScenes,
  ...CorpusScenes,
  ...SpecialColumnScenes,
  ...ActivityScenes,
];

/** All scenes except the launch view. */
export const laterScenes: SceneEntry[] = [
  ...GuideScenes,
  ...AccountScenes,
  ...HomeScenes,
  ...FindScenes,
  ...LibraryTabScenes,
  ...MessageTabScenes,
  ...MineScenes,
  ...ProfileScenes,
  ...SettingScenes,
  ...CommonScenes,
  ...FeedScenes,
  ...DailyScenes,
  ...ForwardScenes,
  ...DiscoverScenes,
  ...AuditScenes,
  ...CommentScenes,
  ...ReviewScenes,
  ...PublishScenes,
  ...MessageScenes,
  ...OverlayScenes,
  ...RewardScenes,
  ...SearchModalScenes,
  ...SearchLibraryScenes,
];

registerGuidance('reward_rewardGuide', RewardGuide);
for (const step of rewardStepNames) registerGuidance(`reward_${step}`, RewardStep);
