import {useContext, useLayoutEffect, useRef} from 'react';
import type {FlatListProps} from 'react-native';
import {blockPresses} from '@/app/router/PressGuard';
import {useScene} from '@/app/router/SceneHost';
import {HiddenContext} from './hiddenLists';

/**
 * Ignores presses for a moment after a row has disappeared: the rows below have moved up, so a tap that was already on
 * its way would hit the wrong one.
 */
export function useRemovedRowsGuard<Row>({data, keyExtractor}: FlatListProps<Row>) {
  const {isShowing} = useScene();
  const isOutOfSight = useContext(HiddenContext);
  const lastKeys = useRef<string[]>([]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the keys change only with `data`
  useLayoutEffect(() => {
    if (!keyExtractor) return;
    const before = lastKeys.current;
    const keys = Array.from(data ?? [], keyExtractor);
    lastKeys.current = keys;
    const changed = before.findIndex((key, index) => key !== keys[index]);
    if (changed < 0 || isOutOfSight || !isShowing()) return;
    const present = new Set(keys);
    if (!present.has(before[changed]) && before.slice(changed).some(key => present.has(key))) blockPresses();
  }, [data]);
}
