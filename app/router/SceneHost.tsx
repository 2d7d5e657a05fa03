import {createContext, useContext, useEffect, useMemo, useState, useSyncExternalStore} from 'react';
import {useLazyModule} from '@/packages/common/useLazyModule';
import {FailedLoadsContext} from '@/packages/common/useReload';
import {currentScene, navigation, routesOfStack, sceneIdOf} from './navigation';
import {forgetSceneProps, mergeSceneProps, useSceneProps} from './propsStore';
import {SceneErrorBoundary} from './SceneErrorBoundary';
import type {SceneTable} from './sceneTable';

interface Scene {
  key: string;
  id: string;
}

const SceneContext = createContext<Scene>({key: '', id: ''});
export const SceneTableContext = createContext<SceneTable>(undefined as never);

/** The scene that the calling component belongs to. */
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

/** Whether the component's scene is what the user sees. Re-renders when that changes. */
export function useIsShowing(): boolean {
  const {isShowing} = useScene();
  return useSyncExternalStore(onMove, isShowing, isShowing);
}

/** Whether the component's scene has been closed. It stays visible until its animation has ended. */
export function useIsClosed(): boolean {
  const {id} = useContext(SceneContext);
  const isClosed = () => !routesOfStack().some(route => sceneIdOf(route) === id);
  return useSyncExternalStore(onMove, isClosed, isClosed);
}

/** Shows the view of a route with the props it was opened with. */
export function SceneHost({route}: {route: {key: string; name: string; params?: any}}) {
  const {scenes, LoadFailed, Loading} = useContext(SceneTableContext);
  const id = sceneIdOf(route);
  const props = useSceneProps(id);
  const entry = scenes.find(({key}) => key === route.name);
  const {value, retry} = useLazyModule(entry?.load);
  const View = value?.default;
  const scene = useMemo(() => ({key: route.name, id}), [route.name, id]);
  const [failures] = useState(() => new Set<() => void>());
  useEffect(() => () => forgetSceneProps(id), [id]);
  return (
    <SceneContext value={scene}>
      {View && (
        <SceneErrorBoundary LoadFailed={LoadFailed}>
          <FailedLoadsContext value={failures}>
            <View {...props} />
          </FailedLoadsContext>
        </SceneErrorBoundary>
      )}
      {retry && <LoadFailed reload={retry} />}
      {!View && !retry && Loading && <Loading />}
    </SceneContext>
  );
}
