import {useEffect, useRef} from 'react';
import {onBackButton} from '@/app/platform/backButton';
import {useScene} from '@/app/router/SceneHost';

/**
 * The system's back button closes what is up, and not the scene under it; without `close` it does nothing. What stands in
 * a scene leaves the button to the scenes over that one.
 */
export function useBackToClose(isUp: boolean, close?: () => void) {
  const latest = useRef(close);
  const scene = useScene();
  useEffect(() => {
    latest.current = close;
  });
  useEffect(() => {
    if (!isUp) return;
    return onBackButton(() => {
      if (scene.id && !scene.isShowing()) return false;
      latest.current?.();
      return true;
    });
  }, [isUp, scene]);
}
