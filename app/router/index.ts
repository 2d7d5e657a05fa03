import {currentScene} from './navigation';
import {type OpenMode, openScene, popScene} from './sceneActions';
import type {SceneKey} from './sceneKeys';
import type {SceneProps} from './sceneTable';

type Entering = {type?: OpenMode};
type PropsFor<K extends SceneKey> = K extends keyof SceneProps
  ? SceneProps[K] & Entering
  : Record<string, any> & Entering;

export interface PopOptions {
  /** How many scenes to go back. */
  popNum?: number;
  /** The key of the scene to go back to. */
  popActionName?: string;
  /**
   * The key of the scene that closes. With "FEED_DETAIL", the articles and the pages for writing right below it close,
   * too.
   */
  currentScene?: string;
  /** New props for the scene that shows afterwards. */
  refresh?: object;
}

/** Rules for opening and closing scenes. They are installed once at the start, and apply to every caller. */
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

export function open<K extends SceneKey>(
  key: K,
  ...[props]: {} extends PropsFor<K> ? [props?: PropsFor<K>] : [props: PropsFor<K>]
) {
  const rule = rules.open[key];
  if (rule) rule(props ?? {});
  else openScene(key, props);
}

/** Closes the top scene, or several. Returns false if there is nothing to go back to. */
export const pop = (options: PopOptions = {}): boolean => (rules.pop ?? popScene)(options);

/** Handles the system's back button. Returns false to leave the press to the system. */
export const goBack = (): boolean => (rules.back ?? pop)();

/** Closes a scene only if it is the one showing: a late response must not close a scene that has opened since. */
export const popIfShowing = (sceneId: string, options?: PopOptions): boolean =>
  currentScene()?.id === sceneId && pop(options);

export {getActiveTab, setActiveTab} from './activeTab';
export {currentScene, getRoutes, isContainHomeTabs, refresh} from './navigation';
export {useIsClosed, useIsShowing, useScene} from './SceneHost';
export type {SceneKey} from './sceneKeys';
export {type SceneEntry, type SceneProps, scene} from './sceneTable';
export {setPrevStatusBar, setStatusBar} from './statusBar';
