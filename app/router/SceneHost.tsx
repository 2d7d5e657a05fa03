import {createContext, useContext, useEffect, useMemo, useState, useSyncExternalStore} from 'react';
import {useLoaded} from '@/packages/common/useLoaded';
import {Failures} from '@/packages/common/useReload';
import {currentScene, navigation, routesOfStack, sceneIdOf} from './navigation';
import {forgetSceneProps, mergeSceneProps, useSceneProps} from './propsStore';
import {SceneGuard} from './SceneGuard';
import type {SceneTable} from './sceneTable';

interface Scene {
  key: string;
  id: string;
}

const SceneContext = createContext<Scene>({key: '', id: ''});
export const TableContext = createContext<SceneTable>(undefined as never);

/** What a page knows of the scene it stands in. */
export function useScene() {
  const scene = useContext(SceneContext);
  return useMemo(
    () => ({
      ...scene,
      isShowing: () => currentScene()?.id === scene.id,
      refresh: (props: object) => mergeSceneProps(scene.id, props),
    }),
    [scene],
  );
}

const onMove = (listener: () => void) => navigation.addListener('state', listener);

/** Whether the page is what the user sees; it is drawn again when that changes. */
export function useIsShowing(): boolean {
  const {isShowing} = useScene();
  return useSyncExternalStore(onMove, isShowing, isShowing);
}

/** Whether the page has been closed; it can be seen until it has slid away. */
export function useIsClosed(): boolean {
  const {id} = useContext(SceneContext);
  const isClosed = () => !routesOfStack().some(route => sceneIdOf(route) === id);
  return useSyncExternalStore(onMove, isClosed, isClosed);
}

/** Shows the view of a route with the props it was opened with. */
export function SceneHost({route}: {route: {key: string; name: string; params?: any}}) {
  const {scenes, LoadFailed, Loading} = useContext(TableContext);
  const id = sceneIdOf(route);
  const props = useSceneProps(id);
  const entry = scenes.find(({key}) => key === route.name);
  const {value, retry} = useLoaded(entry?.load);
  const View = value?.default;
  const scene = useMemo(() => ({key: route.name, id}), [route.name, id]);
  const [failures] = useState(() => new Set<() => void>());
  useEffect(() => () => forgetSceneProps(id), [id]);
  return (
    <SceneContext value={scene}>
      {View && (
        <SceneGuard LoadFailed={LoadFailed}>
          <Failures value={failures}>
            <View {...props} />
          </Failures>
        </SceneGuard>
      )}
      {retry && <LoadFailed reload={retry} />}
      {!View && !retry && Loading && <Loading />}
    </SceneContext>
  );
}
