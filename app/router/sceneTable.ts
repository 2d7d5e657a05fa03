import type {ComponentType} from 'react';
import type {SceneKey} from './sceneKeys';

/**
 * The props of each scene. The folder of a scene declares them (`declare module`). A key that is missing here accepts
 * any props.
 */
export interface SceneProps {}

export interface SceneEntry {
  key: SceneKey;
  load: () => Promise<{default: ComponentType<any>}>;
}

/** Describes a scene. Its code is loaded when the scene is first opened. */
export const scene = (key: SceneKey, load: SceneEntry['load']): SceneEntry => ({key, load});

export interface SceneTable {
  scenes: SceneEntry[];
  TabBar: () => Promise<{default: ComponentType<any>}>;
  /**
   * Shown in place of a scene that couldn't be loaded or rendered, or, with `isBar`, in place of the bar under the home
   * tabs.
   */
  LoadFailed: ComponentType<{reload: () => void; isBar?: boolean}>;
  /** Shown while the code of a scene is loading. */
  Loading?: ComponentType;
}
