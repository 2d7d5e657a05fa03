import {useContext, useLayoutEffect, useRef} from 'react';
import type {FlatListProps} from 'react-native';
import {blockPresses} from '@/app/router/PressGuard';
import {useScene} from '@/app/router/SceneHost';
import {HiddenContext} from './hiddenLists';

/**
 * Ignores presses for a moment after rows have moved, for instance because a late response has removed one or added one
 * on top: a tap that was already on its way would hit the wrong row.
 */
export function useBlockPressesOnMovedRows<Row>({data, keyExtractor}: FlatListProps<Row>) {
  const {isShowing} = useScene();
  const isOutOfSight = useContext(HiddenContext);
  const lastKeys = useRef<string[]>([]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the keys change only with `data`
  useLayoutEffect(() => {
    if (!keyExtractor) return;
    const before = lastKeys.current;
    const keys = Array.from(data ?? [], keyExtractor);
    lastKeys.current = keys;
    const haveMoved = before.some((key, index) => index < keys.length && key !== keys[index]);
    if (haveMoved && !isOutOfSight && isShowing()) blockPresses();
  }, [data]);
}
