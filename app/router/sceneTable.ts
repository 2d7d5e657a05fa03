import type {ComponentType} from 'react';
import type {SceneKey} from './sceneKeys';

/** What each scene takes. A feature adds its own beside its scenes; a key that isn't here takes any props. */
export interface SceneProps {}

export interface SceneEntry {
  key: SceneKey;
  load: () => Promise<{default: ComponentType<any>}>;
}

/** A scene is loaded when it is first opened. */
export const scene = (key: SceneKey, load: SceneEntry['load']): SceneEntry => ({key, load});

export interface SceneTable {
  scenes: SceneEntry[];
  /** The bar under the home tabs. */
  TabBar: () => Promise<{default: ComponentType<any>}>;
  /** Stands in for a scene that can't be had or drawn; with `isBar`, for the bar under the home tabs. */
  LoadFailed: ComponentType<{reload: () => void; isBar?: boolean}>;
  /** Stands where a scene's code is still on its way. */
  Loading?: ComponentType;
}
