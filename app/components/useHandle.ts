import {type Ref, useImperativeHandle, useLayoutEffect, useRef, useState} from 'react';

/**
 * Sets `ref` to a handle that stays the same object and calls the `operations` of the last render. If the handle
 * changed, an owner that keeps it in its state would re-render for ever.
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
