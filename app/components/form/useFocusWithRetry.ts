import {useEffect, useRef} from 'react';
import type {TextInput} from 'react-native';
import {TRANSITION_TIME} from '@/app/router/animationStyle';

/**
 * Returns a function that focuses a field, and tries again after `TRANSITION_TIME`: while something still covers
 * the page, its fields can't have the focus.
 */
export function useFocusWithRetry(field: () => TextInput | null | undefined) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const giveFocus = () => {
    if (!field()?.isFocused()) field()?.focus();
  };
  return (delay = 0) => {
    clearTimeout(timer.current);
    if (!delay) giveFocus();
    timer.current = setTimeout(() => {
      giveFocus();
      timer.current = setTimeout(giveFocus, TRANSITION_TIME);
    }, delay);
  };
}
