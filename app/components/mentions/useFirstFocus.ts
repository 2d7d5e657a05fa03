import {useEffect, useRef, useState} from 'react';
import {useGivingFocus} from '../form/useGivingFocus';
import type {AtMentionInputHandle} from './AtMentionInput';

const FOCUS_AFTER = 500;
const ARMED_AFTER = 300;

/** Gives the field the focus once its page has come in; a moment later the hint may show. */
export function useFirstFocus(input: {readonly current: AtMentionInputHandle | null}) {
  const [isArmed, setArmed] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const giveFocus = useGivingFocus(() => input.current?.textInput);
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
