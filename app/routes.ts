import {loadOnce} from '@/packages/common/useLoaded';
import {loadCell} from './components/lists/cellRegistry';
import {ListViewLocations} from './constants/listLocations';
import {loadHomeTabs} from './router/SceneRouter';
import {overlayKeys, type SceneKey, stackKeys, tabKeys} from './router/sceneKeys';
import {type SceneTable, scene} from './router/sceneTable';
import {LaunchScenes} from './scenes/Launch/scenes';
import {LoadFailed, Loading} from './scenes/LoadFailed';

/** Where each scene's code is found comes with the home tabs, as does which cell draws the rows of which list. */
const laterScenes = async () => (await import('./laterScenes')).laterScenes;
const later = (key: SceneKey) => scene(key, async () => (await laterScenes()).find(entry => entry.key === key)!.load());

const laterKeys = [...stackKeys, ...tabKeys, ...overlayKeys].filter(key => !['LAUNCH_VIEW', 'HOME_TABS'].includes(key));

/** The router knows the keys; here they get their views. */
export const scenes: SceneTable = {
  scenes: [...LaunchScenes, ...laterKeys.map(later)],
  TabBar: () => import('./scenes/Home/HomeTabBar'),
  LoadFailed,
  Loading,
};

// whoever opens them tries again
const prepare = (load: () => Promise<unknown>) => loadOnce(load).catch(() => undefined);
const prepareScene = (key: SceneKey) => prepare(scenes.scenes.find(entry => entry.key === key)!.load);

/** The home tabs come while the launch view still shows, with what draws the rows of the first one. */
export async function loadFirstPage() {
  await prepare(() => import('./firstPage'));
  prepare(loadHomeTabs);
  prepare(scenes.TabBar);
  await prepareScene('FIND_INDEX');
  await loadCell(ListViewLocations.DYNAMIC_LIST).catch(() => undefined);
}

/** With another of the home tabs comes what pages share. */
export const loadNextPage = () => prepareScene('MINE_INDEX');
