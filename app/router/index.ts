import {type Entrance, openScene, popScene} from './moves';
import {currentScene} from './navigation';
import type {SceneKey} from './sceneKeys';
import type {SceneProps} from './sceneTable';

type Entering = {type?: Entrance};
type PropsFor<K extends SceneKey> = K extends keyof SceneProps
  ? SceneProps[K] & Entering
  : Record<string, any> & Entering;

export interface PopOptions {
  /** How many scenes to go back. */
  popNum?: number;
  /** The scene to go back to. */
  popActionName?: string;
  /** The scene that asks to be closed. */
  currentScene?: string;
  /** Props for the scene that shows then. */
  refresh?: object;
}

/** Rules that hold whoever opens or closes a scene; installed once at the start. */
export interface RouterRules {
  open: Partial<Record<SceneKey, (props: any) => void>>;
  pop?: (options: PopOptions) => boolean;
  back?: () => boolean;
}

const rules: RouterRules = {open: {}};

export const installRules = ({open, ...leaving}: RouterRules) => {
  Object.assign(rules.open, open);
  Object.assign(rules, leaving);
};

/** Opens a scene by its key. */
export function open<K extends SceneKey>(
  key: K,
  ...[props]: {} extends PropsFor<K> ? [props?: PropsFor<K>] : [props: PropsFor<K>]
) {
  const rule = rules.open[key];
  if (rule) rule(props ?? {});
  else openScene(key, props);
}

/** Closes the scene that is showing, or several; false when there is nothing to go back to. */
export const pop = (options: PopOptions = {}): boolean => (rules.pop ?? popScene)(options);

/** What the system's back button does; false leaves the press to the system. */
export const goBack = (): boolean => (rules.back ?? pop)();

/** Closes a scene, but only while it is the one showing: a late answer must not close what came after it. */
export const popIfShowing = (sceneId: string, options?: PopOptions): boolean =>
  currentScene()?.id === sceneId && pop(options);

export {getActiveTab, setActiveTab} from './activeTab';
export {currentScene, getRoutes, isContainHomeTabs, refresh} from './navigation';
export {useIsClosed, useIsShowing, useScene} from './SceneHost';
export type {SceneKey} from './sceneKeys';
export {type SceneEntry, type SceneProps, scene} from './sceneTable';
export {setPrevStatusBar, setStatusBar} from './statusBar';
