import {useEffect, useRef, useState} from 'react';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';

/** Allows one submit at a time, and blocks the back button until it has ended. */
export function useSubmit() {
  const [isSubmitting, setSubmitting] = useState(false);
  const state = useRef({isOpen: true, isBusy: false});
  useBackToClose(isSubmitting);
  useEffect(() => {
    const current = state.current;
    current.isOpen = true;
    return () => {
      current.isOpen = false;
    };
  }, []);

  /** Ends the submit; false when the page has closed. */
  const end = () => {
    if (!state.current.isOpen) return false;
    state.current.isBusy = false;
    setSubmitting(false);
    return true;
  };
  /** Returns false while a submit is running. */
  const begin = () => {
    if (state.current.isBusy) return false;
    state.current.isBusy = true;
    setSubmitting(true);
    return true;
  };
  return {isSubmitting, begin, end};
}
