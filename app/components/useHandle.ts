import {type Ref, useImperativeHandle, useLayoutEffect, useRef, useState} from 'react';

/**
 * Hands a widget's operations to its owner. The handle stays the same as long as the widget lives, and always leads to
 * the operations of the last drawing: an owner who keeps a handle in its state would be drawn for ever by new ones.
 */
export function useHandle<Handle extends object>(ref: Ref<Handle> | undefined, operations: Handle) {
  const latest = useRef(operations);
  useLayoutEffect(() => {
    latest.current = operations;
  });
  const [handle] = useState(() => {
    const names = Object.keys(operations) as (keyof Handle)[];
    const getters = names.map(name => [name, {enumerable: true, get: () => latest.current[name]}]);
    return Object.defineProperties({}, Object.fromEntries(getters)) as Handle;
  });
  useImperativeHandle(ref, () => handle, [handle]);
}
