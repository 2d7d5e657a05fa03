import {useEffect, useRef} from 'react';
import type {TextInput} from 'react-native';
import {COMES_IN} from '@/app/router/animationStyle';

/** Gives a field the focus. While something covers its page it can't have it, so it gets it once that is gone. */
export function useGivingFocus(field: () => TextInput | null | undefined) {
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
      timer.current = setTimeout(giveFocus, COMES_IN);
    }, delay);
  };
}
