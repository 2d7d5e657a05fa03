import {loadOnce} from '@/packages/common/useLazyModule';
import {loadCell} from './components/lists/cellRegistry';
import {ListViewLocations} from './constants/listLocations';
import {loadHomeTabs} from './router/SceneRouter';
import {overlayKeys, type SceneKey, stackKeys, tabKeys} from './router/sceneKeys';
import {type SceneTable, scene} from './router/sceneTable';
import {LaunchScenes} from './scenes/Launch/scenes';
import {LoadFailed, Loading} from './scenes/LoadFailed';

/** Loaded with the home tabs, together with `cells.ts`, because the launch view needs neither. */
const laterScenes = async () => (await import('./laterScenes')).laterScenes;
const later = (key: SceneKey) => scene(key, async () => (await laterScenes()).find(entry => entry.key === key)!.load());

const laterKeys = [...stackKeys, ...tabKeys, ...overlayKeys].filter(key => !['LAUNCH_VIEW', 'HOME_TABS'].includes(key));

/** Maps each scene key to its view. */
export const scenes: SceneTable = {
  scenes: [...LaunchScenes, ...laterKeys.map(later)],
  TabBar: () => import('./scenes/Home/HomeTabBar'),
  LoadFailed,
  Loading,
};

// errors are ignored here: the router loads the code again when a scene needs it
const prepare = (load: () => Promise<unknown>) => loadOnce(load).catch(() => undefined);
const prepareScene = (key: SceneKey) => prepare(scenes.scenes.find(entry => entry.key === key)!.load);

/** Loads the code of the home tabs, and of the first tab's page and rows, while the launch view is still showing. */
export async function preloadFirstTab() {
  await prepare(() => import('./firstPage'));
  prepare(loadHomeTabs);
  prepare(scenes.TabBar);
  await prepareScene('FIND_INDEX');
  await loadCell(ListViewLocations.DYNAMIC_LIST).catch(() => undefined);
}

/** Loads the code of the tab `MINE_INDEX`, and with it the code that many pages share. */
export const preloadMineTab = () => prepareScene('MINE_INDEX');
