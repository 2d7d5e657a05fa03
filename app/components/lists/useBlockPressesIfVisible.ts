import {useCallback, useContext} from 'react';
import {blockPresses} from '@/app/router/PressGuard';
import {useScene} from '@/app/router/SceneHost';
import {HiddenContext} from './hiddenLists';

/** Returns `blockPresses` for a component that has moved buttons. It does nothing while the component is out of sight. */
export function useBlockPressesIfVisible() {
  const {isShowing} = useScene();
  const isOutOfSight = useContext(HiddenContext);
  return useCallback(() => {
    if (!isOutOfSight && isShowing()) blockPresses();
  }, [isOutOfSight, isShowing]);
}
