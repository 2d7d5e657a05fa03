import {useEffect, useMemo, useRef, useState} from 'react';

interface State<Answer> {
  answer?: Answer;
  hasFailed: boolean;
}

/** Asks for something when the page appears, and again when the reader wants it after a failure. */
export function useAnswer<Answer>(ask: () => Promise<Answer>, onAnswer?: (answer: Answer) => void) {
  const [state, setState] = useState<State<Answer>>({hasFailed: false});
  const latest = useRef({ask, onAnswer});
  const isOpen = useRef(false);
  const reload = useMemo(
    () => async () => {
      setState({hasFailed: false});
      try {
        const answer = await latest.current.ask();
        if (!isOpen.current) return;
        latest.current.onAnswer?.(answer);
        setState({answer, hasFailed: false});
      } catch {
        if (isOpen.current) setState({hasFailed: true});
      }
    },
    [],
  );
  useEffect(() => {
    isOpen.current = true;
    reload();
    return () => {
      isOpen.current = false;
    };
  }, [reload]);
  return {...state, isLoading: !state.answer && !state.hasFailed, reload};
}
