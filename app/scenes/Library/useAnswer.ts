import {useState} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';

/** Asks for something when the page appears, and again when the reader wants it after a failure. */
export function useAnswer<Answer>(ask: () => Promise<Answer>, onAnswer?: (answer: Answer) => void) {
  const [answer, setAnswer] = useState<Answer>();
  const load = async () => {
    const come = await ask();
    onAnswer?.(come);
    setAnswer(come);
  };
  const {state, reload} = useFirstLoad(load, {});
  const hasFailed = state === 'failed';
  return {answer, hasFailed, isLoading: !answer && !hasFailed, reload};
}
