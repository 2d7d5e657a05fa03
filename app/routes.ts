import {loadOnce} from '@/packages/common/useLazyModule';
import {loadCell} from './components/lists/cellRegistry';
import {ListViewLocations} from './constants/listLocations';
import {loadHomeTabs} from './router/SceneRouter';
import {overlayKeys, type SceneKey, stackKeys, tabKeys} from './router/sceneKeys';
import {type SceneTable, scene} from './router/sceneTable';
import {LaunchScenes} from './scenes/Launch/scenes';
import {LoadFailed, Loading} from './scenes/LoadFailed';

/** Loaded with the home tabs, together with `cells.ts`: the launch view needs neither. */
const laterScenes = async () => (await import('./laterScenes')).laterScenes;
const later = (key: SceneKey) => scene(key, async () => (await laterScenes()).find(entry => entry.key === key)!.load());

const laterKeys = [...stackKeys, ...tabKeys, ...overlayKeys].filter(key => !['LAUNCH_VIEW', 'HOME_TABS'].includes(key));

/** Gives each of the router's keys its view. */
export const scenes: SceneTable = {
  scenes: [...LaunchScenes, ...laterKeys.map(later)],
  TabBar: () => import('./scenes/Home/HomeTabBar'),
  LoadFailed,
  Loading,
};

// a failed load is repeated when the code is needed
const prepare = (load: () => Promise<unknown>) => loadOnce(load).catch(() => undefined);
const prepareScene = (key: SceneKey) => prepare(scenes.scenes.find(entry => entry.key === key)!.load);

/** Loads the home tabs and the first tab's page and rows, while the launch view is still showing. */
export async function loadFirstPage() {
  await prepare(() => import('./firstPage'));
  prepare(loadHomeTabs);
  prepare(scenes.TabBar);
  await prepareScene('FIND_INDEX');
  await loadCell(ListViewLocations.DYNAMIC_LIST).catch(() => undefined);
}

/** Loads another home tab, and with it the code that pages share. */
export const loadNextPage = () => prepareScene('MINE_INDEX');
