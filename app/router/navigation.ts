import {createNavigationContainerRef, type NavigationState, type PartialState} from '@react-navigation/native';
import {mergeSceneProps} from './propsStore';
import {isOverlay} from './sceneKeys';

export type AnyNavigationState = NavigationState | PartialState<NavigationState>;
export type AnyRoute = AnyNavigationState['routes'][number] & {state?: AnyNavigationState};

export const navigation = createNavigationContainerRef<any>();

/** A route of the root stack; `index` is the tab that the home tabs show. */
export interface SceneRoute {
  routeName: string;
  key: string;
  index?: number;
}

export const rootNavigationState = (): AnyNavigationState | undefined =>
  navigation.isReady() ? navigation.getRootState() : undefined;
export const stackOf = (state?: AnyNavigationState) => (state?.routes[0] as AnyRoute | undefined)?.state;
export const routesOfStack = () => (stackOf(rootNavigationState())?.routes ?? []) as AnyRoute[];
export const tabsOf = (route?: AnyRoute) => (route?.name === 'HOME_TABS' ? route.state : undefined);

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
  const above = rootNavigationState()?.routes.at(-1) as AnyRoute | undefined;
  if (above && isOverlay(above.name)) return above;
  return showingUnder(routesOfStack().at(-1));
}

function showingUnder(top?: AnyRoute): AnyRoute | undefined {
  const tabs = tabsOf(top);
  return tabs ? (tabs.routes[tabs.index ?? 0] as AnyRoute) : top;
}

/** The id of the scene under all overlays. */
export function currentPageId(): string | undefined {
  const route = showingUnder(routesOfStack().at(-1));
  return route && sceneIdOf(route);
}

export function currentScene(): {key: string; id: string} | undefined {
  const route = routeShowing();
  return route && {key: route.name, id: sceneIdOf(route)};
}

/** Adds props to the scene that is showing. */
export function refresh(props: object) {
  const scene = currentScene();
  if (scene) mergeSceneProps(scene.id, props);
}
