import {useEffect, useRef} from 'react';
import {onBackButton} from '@/app/platform/backButton';

/** The system's back button closes what is up, and not the scene under it; without `close` it does nothing. */
export function useBackToClose(isUp: boolean, close?: () => void) {
  const latest = useRef(close);
  useEffect(() => {
    latest.current = close;
  });
  useEffect(() => {
    if (!isUp) return;
    return onBackButton(() => {
      latest.current?.();
      return true;
    });
  }, [isUp]);
}
