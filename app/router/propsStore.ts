import {useSyncExternalStore} from 'react';
import {createSignal} from './createSignal';

/**
 * The props of the open scenes. They may hold functions and stay here, by the scene's id: the navigation state, which
 * can end in an address, only holds the ids.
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
