import {CommonActions, StackActions, TabActions} from '@react-navigation/native';
import {hideKeyboard} from '@/app/platform/keyboard';
import {setActiveTab} from './activeTab';
import {
  type AnyNavigationState,
  getRoutes,
  navigation,
  refresh,
  rootNavigationState,
  routesOfStack,
  sceneIdOf,
  stackOf,
  tabsOf,
} from './navigation';
import {blockPresses} from './PressGuard';
import {mergeSceneProps, newSceneId, setSceneProps} from './propsStore';
import {isOverlay, isTab, type SceneKey, tabKeys} from './sceneKeys';
import {restoreStatusBar} from './statusBar';

/** How a scene opens. "pushOrPop" goes back to an open scene with the same key, if there is one. */
export type OpenMode = 'push' | 'replace' | 'reset' | 'pushOrPop';

const dispatchTo = (state: AnyNavigationState | undefined, action: object) =>
  navigation.dispatch({...action, target: state?.key} as any);

function change(state: AnyNavigationState | undefined, action: object) {
  blockPresses();
  hideKeyboard();
  dispatchTo(state, action);
}

/** Closes scenes. The one that shows again gets its status bar back. */
function removeScenes(action: object) {
  change(stackOf(rootNavigationState()), action);
  restoreStatusBar();
}

/** Closes all overlays: the next scene would open under them. */
export function closeOverlays() {
  const above = rootNavigationState();
  if (above && isOverlay(above.routes.at(-1)?.name ?? '')) change(above, StackActions.popToTop());
}

/** Opens a scene without applying the rules of `installRules`. */
export function openScene(key: SceneKey, {type, ...props}: {type?: OpenMode; [name: string]: any} = {}) {
  if (!isOverlay(key)) closeOverlays();
  if (isTab(key)) return openTab(key, props);
  if (type === 'pushOrPop' && returnTo(key, props)) return;
  const sceneId = newSceneId();
  setSceneProps(sceneId, props);
  if (isOverlay(key)) return change(rootNavigationState(), StackActions.push(key, {sceneId}));
  const stack = stackOf(rootNavigationState());
  if (type === 'reset') {
    return change(stack, CommonActions.reset({index: 0, routes: [{name: key, params: {sceneId}}]}));
  }
  change(stack, type === 'replace' ? StackActions.replace(key, {sceneId}) : StackActions.push(key, {sceneId}));
}

function openTab(key: SceneKey, props: object) {
  const tabs = tabsOf(routesOfStack().find(route => route.name === 'HOME_TABS'));
  const index = tabs?.routes.findIndex(route => route.name === key) ?? -1;
  if (!tabs || index < 0) return;
  mergeSceneProps(sceneIdOf(tabs.routes[index]), props);
  setActiveTab(index);
  dispatchTo(tabs, TabActions.jumpTo(key));
  restoreStatusBar();
}

/** Goes back to an open scene with this key, and gives it the new props. Returns false if there is none. */
function returnTo(key: SceneKey, props: object): boolean {
  const route = routesOfStack().findLast(({name}) => name === key);
  if (!route?.key) return false;
  mergeSceneProps(sceneIdOf(route), props);
  popToRoute(route.key);
  return true;
}

/**
 * Closes the top scene, without applying the rules of `installRules`. Returns false if there is nothing to go back to.
 */
export function popScene({refresh: more}: {refresh?: object} = {}): boolean {
  const above = rootNavigationState();
  if (above && isOverlay(above.routes.at(-1)?.name ?? '')) change(above, StackActions.pop(1));
  else if (routesOfStack().length > 1) removeScenes(StackActions.pop(1));
  else if (showsFirstTab()) return false;
  else openTab(tabKeys[0], {});
  if (more) refresh(more);
  return true;
}

/** Goes back to a route of the root stack. Its scene keeps its state. */
export function popToRoute(routeKey: string) {
  const routes = routesOfStack();
  const at = routes.findIndex(route => route.key === routeKey);
  if (at >= 0 && at < routes.length - 1) removeScenes(StackActions.pop(routes.length - 1 - at));
}

export const popToFirst = () => {
  const first = getRoutes()[0];
  if (first) popToRoute(first.key);
};

/** Closes everything except the home tabs, which keep their state. Opens them if they are missing. */
export function resetToHome() {
  const home = routesOfStack().find(route => route.name === 'HOME_TABS');
  if (home) removeScenes(CommonActions.reset({index: 0, routes: [home as any]}));
  else openScene('HOME_TABS', {type: 'reset'});
}

export const showsFirstTab = () => !getRoutes()[0]?.index;
