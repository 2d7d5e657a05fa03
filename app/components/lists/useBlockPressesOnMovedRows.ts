import {useLayoutEffect, useRef} from 'react';
import type {FlatListProps} from 'react-native';
import {useBlockPressesIfVisible} from './useBlockPressesIfVisible';

/**
 * Ignores presses for a moment after rows have moved, for instance because a late response has removed one or added one
 * on top: a tap that was already on its way would hit the wrong row.
 */
export function useBlockPressesOnMovedRows<Row>({data, keyExtractor}: FlatListProps<Row>) {
  const blockPressesIfVisible = useBlockPressesIfVisible();
  const lastKeys = useRef<string[]>([]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the keys change only with `data`
  useLayoutEffect(() => {
    if (!keyExtractor) return;
    const before = lastKeys.current;
    const keys = Array.from(data ?? [], keyExtractor);
    lastKeys.current = keys;
    const haveMoved = before.some((key, index) => index < keys.length && key !== keys[index]);
    if (haveMoved) blockPressesIfVisible();
  }, [data]);
}
