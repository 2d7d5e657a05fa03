import {useEffect, useReducer, useRef, useState} from 'react';
import type {Hearing} from './tags/PublishTagService';

/** What a page asks for when it opens. Answers that come after it closed are dropped. */
export function useFirstLoad<A>(ask: (hearing: Hearing<A>) => void, onAnswer: (answer: A) => void) {
  const [state, setState] = useState<'loading' | 'failed' | 'done'>('loading');
  const [tries, reload] = useReducer((count: number) => count + 1, 0);
  const latest = useRef({ask, onAnswer});
  latest.current = {ask, onAnswer};

  // biome-ignore lint/correctness/useExhaustiveDependencies: each try asks once
  useEffect(() => {
    let isOpen = true;
    setState('loading');
    latest.current.ask({
      onSuccess(answer) {
        if (!isOpen) return;
        latest.current.onAnswer(answer);
        setState('done');
      },
      onFailed: () => isOpen && setState('failed'),
    });
    return () => {
      isOpen = false;
    };
  }, [tries]);
  return {isLoading: state === 'loading', hasFailed: state === 'failed', reload};
}
