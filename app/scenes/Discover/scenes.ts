import {ActivityScenes} from '../Activity/scenes';
import {CampusScenes} from '../Campus/scenes';
import {ClassSiteScenes} from '../ClassSite/scenes';
import {CorpusScenes} from '../Corpus/scenes';
import {MyTimelineScenes} from '../Followed/scenes';
import {GroupScenes, GroupSettingScenes} from '../Group/scenes';
import {PlateScenes} from '../Plate/scenes';
import {RankingScenes} from '../Ranking/scenes';
import {SpecialColumnScenes} from '../SpecialColumn/scenes';
import {TimelineEntryScenes} from '../TimelineEntry/scenes';

/** What people find: entries of the timeline, groups of every kind with their texts, and contests. */
export const DiscoverScenes = [
  ...MyTimelineScenes,
  ...TimelineEntryScenes,
  ...GroupScenes,
  ...GroupSettingScenes,
  ...CampusScenes,
  ...PlateScenes,
  ...RankingScenes,
  ...ClassSiteScenes,
  ...CorpusScenes,
  ...SpecialColumnScenes,
  ...ActivityScenes,
];
