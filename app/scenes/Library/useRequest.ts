import {useState} from 'react';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';

/** Runs a request when the page opens. After a failure, `reload` repeats it. */
export function useRequest<Answer>(ask: () => Promise<Answer>, onAnswer?: (answer: Answer) => void) {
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
