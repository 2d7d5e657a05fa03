import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationState,
  type PartialState,
  StackActions,
  TabActions,
} from '@react-navigation/native';
import {mergeSceneProps, newSceneId, propsOf, setSceneProps} from './propsStore';
import {isOverlay, isTab, type SceneKey, tabKeys} from './sceneKeys';

type AnyState = NavigationState | PartialState<NavigationState>;
type AnyRoute = AnyState['routes'][number] & {state?: AnyState};

export const navigation = createNavigationContainerRef<any>();

/** A route of the root stack; `index` is the tab that the home tabs show. */
export interface SceneRoute {
  routeName: string;
  key: string;
  index?: number;
}

const outer = (): AnyState | undefined => (navigation.isReady() ? navigation.getRootState() : undefined);
const stackOf = (state?: AnyState) => (state?.routes[0] as AnyRoute | undefined)?.state;
const routesOfStack = () => (stackOf(outer())?.routes ?? []) as AnyRoute[];
const tabsOf = (route?: AnyRoute) => (route?.name === 'HOME_TABS' ? route.state : undefined);

export const sceneIdOf = (route: {key?: string; params?: any}): string => route.params?.sceneId ?? route.key;

/** The routes of the root stack, the top scene last. */
export const getRoutes = (): SceneRoute[] =>
  routesOfStack().map(route => ({
    routeName: route.name,
    key: route.key ?? route.name,
    ...(route.name === 'HOME_TABS' && {index: tabsOf(route)?.index ?? 0}),
  }));

export const isContainHomeTabs = () => getRoutes().some(({routeName}) => routeName === 'HOME_TABS');

/** The route of the scene that the user sees: an overlay, the chosen home tab or the top of the stack. */
function routeShowing(): AnyRoute | undefined {
  const above = outer()?.routes.at(-1) as AnyRoute | undefined;
  if (above && isOverlay(above.name)) return above;
  return showingUnder(routesOfStack().at(-1));
}

function showingUnder(top?: AnyRoute): AnyRoute | undefined {
  const tabs = tabsOf(top);
  return tabs ? (tabs.routes[tabs.index ?? 0] as AnyRoute) : top;
}

export function currentScene(): {key: string; id: string} | undefined {
  const route = routeShowing();
  return route && {key: route.name, id: sceneIdOf(route)};
}

/** Opens a scene as the stack does it, past all rules. */
export function openScene(key: SceneKey, {type, ...props}: {type?: string; [name: string]: any} = {}) {
  if (isTab(key)) return openTab(key, props);
  const sceneId = newSceneId();
  setSceneProps(sceneId, props);
  if (isOverlay(key)) return dispatchTo(outer(), StackActions.push(key, {sceneId}));
  const stack = stackOf(outer());
  if (type === 'reset') {
    return dispatchTo(stack, CommonActions.reset({index: 0, routes: [{name: key, params: {sceneId}}]}));
  }
  dispatchTo(stack, type === 'replace' ? StackActions.replace(key, {sceneId}) : StackActions.push(key, {sceneId}));
}

function openTab(key: SceneKey, props: object) {
  const tabs = tabsOf(routesOfStack().find(route => route.name === 'HOME_TABS'));
  const tab = tabs?.routes.find(route => route.name === key);
  if (!tab) return;
  mergeSceneProps(sceneIdOf(tab), props);
  dispatchTo(tabs, TabActions.jumpTo(key));
}

const dispatchTo = (state: AnyState | undefined, action: object) =>
  navigation.dispatch({...action, target: state?.key} as any);

/** Hands more props to the scene that is showing. */
export function refresh(props: object) {
  const scene = currentScene();
  if (scene) mergeSceneProps(scene.id, props);
}

/** Goes back one scene; false when there is nothing to go back to. */
export function popScene({refresh: more}: {refresh?: object} = {}): boolean {
  const above = outer();
  if (above && isOverlay(above.routes.at(-1)?.name ?? '')) dispatchTo(above, StackActions.pop(1));
  else if (routesOfStack().length > 1) dispatchTo(stackOf(above), StackActions.pop(1));
  else if (navigation.isReady() && navigation.canGoBack()) navigation.goBack();
  else return false;
  if (more) refresh(more);
  return true;
}

/** Goes back to a route of the root stack, which stays as it was left. */
export function popToRoute(routeKey: string) {
  const routes = routesOfStack();
  const at = routes.findIndex(route => route.key === routeKey);
  if (at >= 0 && at < routes.length - 1) dispatchTo(stackOf(outer()), StackActions.pop(routes.length - 1 - at));
}

export const popToFirst = () => {
  const first = getRoutes()[0];
  if (first) popToRoute(first.key);
};

/** Leaves only the home tabs, as they were left; opens them where there are none. */
export function resetToHome() {
  const home = routesOfStack().find(route => route.name === 'HOME_TABS');
  if (!home) return openScene('HOME_TABS', {type: 'reset'});
  dispatchTo(stackOf(outer()), CommonActions.reset({index: 0, routes: [home as any]}));
}

export const showsFirstTab = () => (getRoutes()[0]?.index ?? 0) === tabKeys.indexOf('FIND_INDEX');

export {propsOf};
