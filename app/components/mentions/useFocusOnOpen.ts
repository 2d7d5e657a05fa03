import {useEffect, useRef, useState} from 'react';
import {useFocusWithRetry} from '../form/useFocusWithRetry';
import type {AtMentionInputHandle} from './AtMentionInput';

const FOCUS_AFTER = 500;
const GUIDE_AFTER = 300;

/**
 * Focuses the field once its page has opened. The page calls `allowGuide` when the field gets the focus; a moment later
 * `canShowGuide` becomes true, and the page shows the hint about mentions.
 */
export function useFocusOnOpen(input: {readonly current: AtMentionInputHandle | null}) {
  const [canShowGuide, setCanShowGuide] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const giveFocus = useFocusWithRetry(() => input.current?.textInput);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the page opens
  useEffect(() => {
    giveFocus(FOCUS_AFTER);
    return () => clearTimeout(timer.current);
  }, []);
  const allowGuide = () => {
    timer.current ??= setTimeout(() => setCanShowGuide(true), GUIDE_AFTER);
  };
  return {canShowGuide, allowGuide};
}
