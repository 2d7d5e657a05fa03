import {useEffect, useRef, useState} from 'react';
import {useFocusWithRetry} from '../form/useFocusWithRetry';
import type {AtMentionInputHandle} from './AtMentionInput';

const FOCUS_AFTER = 500;
const ARMED_AFTER = 300;

/**
 * Focuses the field once its page has opened. The page calls `arm` when the field gets the focus, and can show the hint
 * about mentions a moment later, when `isArmed` is true.
 */
export function useFirstFocus(input: {readonly current: AtMentionInputHandle | null}) {
  const [canShowGuide, setArmed] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const giveFocus = useFocusWithRetry(() => input.current?.textInput);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the page opens
  useEffect(() => {
    giveFocus(FOCUS_AFTER);
    return () => clearTimeout(timer.current);
  }, []);
  const allowGuide = () => {
    timer.current ??= setTimeout(() => setArmed(true), ARMED_AFTER);
  };
  return {canShowGuide, allowGuide};
}
