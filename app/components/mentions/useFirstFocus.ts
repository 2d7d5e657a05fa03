import {useEffect, useRef, useState} from 'react';
import {useFocusWithRetry} from '../form/useFocusWithRetry';
import type {AtMentionInputHandle} from './AtMentionInput';

const FOCUS_AFTER = 500;
const ARMED_AFTER = 300;

/**
 * Focuses the field once its page has opened. `isArmed` becomes true a moment after `arm` was called: then the hint
 * about mentions may show.
 */
export function useFirstFocus(input: {readonly current: AtMentionInputHandle | null}) {
  const [isArmed, setArmed] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const giveFocus = useFocusWithRetry(() => input.current?.textInput);
  // biome-ignore lint/correctness/useExhaustiveDependencies: as the page opens
  useEffect(() => {
    giveFocus(FOCUS_AFTER);
    return () => clearTimeout(timer.current);
  }, []);
  const arm = () => {
    timer.current ??= setTimeout(() => setArmed(true), ARMED_AFTER);
  };
  return {isArmed, arm};
}
