import {CommonActions, StackActions, TabActions} from '@react-navigation/native';
import {hideKeyboard} from '@/app/platform/keyboard';
import {setActiveTab} from './activeTab';
import {
  type AnyState,
  getRoutes,
  navigation,
  outer,
  refresh,
  routesOfStack,
  sceneIdOf,
  stackOf,
  tabsOf,
} from './navigation';
import {holdPresses} from './PressGuard';
import {mergeSceneProps, newSceneId, setSceneProps} from './propsStore';
import {isOverlay, isTab, type SceneKey, tabKeys} from './sceneKeys';
import {restoreStatusBar} from './statusBar';

/** How a scene enters; 'pushOrPop' goes back to an open scene of that key, where there is one. */
export type Entrance = 'push' | 'replace' | 'reset' | 'pushOrPop';

const dispatchTo = (state: AnyState | undefined, action: object) =>
  navigation.dispatch({...action, target: state?.key} as any);

/** Shows other scenes than before. */
function change(state: AnyState | undefined, action: object) {
  holdPresses();
  hideKeyboard();
  dispatchTo(state, action);
}

/** Takes scenes away; the one that comes back has the look that it had. */
function uncover(action: object) {
  change(stackOf(outer()), action);
  restoreStatusBar();
}

/** Closes what lies over the scenes: the next one would open under it. */
export function closeOverlays() {
  const above = outer();
  if (above && isOverlay(above.routes.at(-1)?.name ?? '')) change(above, StackActions.popToTop());
}

/** Opens a scene as the stack does it, past all rules. */
export function openScene(key: SceneKey, {type, ...props}: {type?: Entrance; [name: string]: any} = {}) {
  if (!isOverlay(key)) closeOverlays();
  if (isTab(key)) return openTab(key, props);
  if (type === 'pushOrPop' && returnTo(key, props)) return;
  const sceneId = newSceneId();
  setSceneProps(sceneId, props);
  if (isOverlay(key)) return change(outer(), StackActions.push(key, {sceneId}));
  const stack = stackOf(outer());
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

/** Goes back to an open scene of that key, which gets the new props; false where there is none. */
function returnTo(key: SceneKey, props: object): boolean {
  const route = routesOfStack().findLast(({name}) => name === key);
  if (!route?.key) return false;
  mergeSceneProps(sceneIdOf(route), props);
  popToRoute(route.key);
  return true;
}

/** Goes back one scene; false when there is nothing to go back to. */
export function popScene({refresh: more}: {refresh?: object} = {}): boolean {
  const above = outer();
  if (above && isOverlay(above.routes.at(-1)?.name ?? '')) change(above, StackActions.pop(1));
  else if (routesOfStack().length > 1) uncover(StackActions.pop(1));
  else if (showsFirstTab()) return false;
  else openTab(tabKeys[0], {});
  if (more) refresh(more);
  return true;
}

/** Goes back to a route of the root stack, which stays as it was left. */
export function popToRoute(routeKey: string) {
  const routes = routesOfStack();
  const at = routes.findIndex(route => route.key === routeKey);
  if (at >= 0 && at < routes.length - 1) uncover(StackActions.pop(routes.length - 1 - at));
}

export const popToFirst = () => {
  const first = getRoutes()[0];
  if (first) popToRoute(first.key);
};

/** Leaves only the home tabs, as they were left; opens them where there are none. */
export function resetToHome() {
  const home = routesOfStack().find(route => route.name === 'HOME_TABS');
  if (home) uncover(CommonActions.reset({index: 0, routes: [home as any]}));
  else openScene('HOME_TABS', {type: 'reset'});
}

export const showsFirstTab = () => !getRoutes()[0]?.index;
