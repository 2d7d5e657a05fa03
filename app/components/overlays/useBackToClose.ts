import {useEffect, useRef} from 'react';
import {onBackButton} from '@/app/platform/backButton';
import {useScene} from '@/app/router/SceneHost';

/**
 * While `isUp` is true, the system's back button calls `close` instead of closing the scene; without `close` the button
 * does nothing. While another scene covers this one, the button works for that scene.
 *
 * Forms block the button while they are being sent: a form that has closed would lose its text if sending fails.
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
