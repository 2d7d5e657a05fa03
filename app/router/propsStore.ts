import {useSyncExternalStore} from 'react';
import {createSignal} from './createSignal';

/**
 * The props of the open scenes, by scene id. They may contain functions, so they can't be part of the navigation state,
 * which must be serializable and only contains the ids.
 */
const propsById = new Map<string, object>();
const {send, subscribe} = createSignal();
const none = {};
let lastId = 0;

export const newSceneId = () => {
  lastId += 1;
  return `scene-${lastId}`;
};

export const propsOf = (id: string): Record<string, any> => propsById.get(id) ?? none;

export function setSceneProps(id: string, props: object) {
  propsById.set(id, props);
  send();
}

export const mergeSceneProps = (id: string, props: object) => setSceneProps(id, {...propsOf(id), ...props});

export const forgetSceneProps = (id: string) => void propsById.delete(id);

export const useSceneProps = (id: string) =>
  useSyncExternalStore(
    subscribe,
    () => propsOf(id),
    () => propsOf(id),
  );
