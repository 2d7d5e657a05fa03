import {type ComponentType, createContext, useContext, useEffect, useMemo, useState} from 'react';
import {currentScene, sceneIdOf} from './navigation';
import {forgetSceneProps, mergeSceneProps, useSceneProps} from './propsStore';
import type {SceneEntry, SceneTable} from './sceneTable';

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

const loaded = new Map<string, ComponentType<any>>();

/** Suspense would hold back each first opening by 300 ms, so the view is kept here once it is loaded. */
function useView(entry?: SceneEntry): ComponentType<any> | undefined {
  const [, redraw] = useState(0);
  const key = entry?.key ?? '';
  useEffect(() => {
    if (!entry || loaded.has(key)) return;
    let gone = false;
    entry.load().then(({default: View}) => {
      loaded.set(key, View);
      if (!gone) redraw(count => count + 1);
    });
    return () => {
      gone = true;
    };
  }, [entry, key]);
  return loaded.get(key);
}

/** Shows the view of a route with the props it was opened with. */
export function SceneHost({route}: {route: {key: string; name: string; params?: any}}) {
  const {scenes, Missing} = useContext(TableContext);
  const id = sceneIdOf(route);
  const props = useSceneProps(id);
  const entry = scenes.find(({key}) => key === route.name);
  const View = useView(entry);
  const scene = useMemo(() => ({key: route.name, id}), [route.name, id]);
  useEffect(() => () => forgetSceneProps(id), [id]);
  return (
    <SceneContext value={scene}>{entry ? View && <View {...props} /> : <Missing sceneKey={route.name} />}</SceneContext>
  );
}
