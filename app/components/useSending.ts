import {useState} from 'react';
import {popIfShowing} from '@/app/router';

/**
 * Sends what a page is for: while the promise of `work` runs, further presses do nothing. That stays so when it answers
 * true: the page is closing.
 */
export function useSending<A extends unknown[]>(work: (...given: A) => unknown) {
  const [run] = useState(() => ({isBusy: false}));
  const [isSending, setSending] = useState(false);

  async function send(...given: A) {
    if (run.isBusy) return;
    run.isBusy = true;
    setSending(true);
    let isLeaving = false;
    try {
      isLeaving = (await work(...given)) === true;
    } finally {
      run.isBusy = isLeaving;
      setSending(isLeaving);
    }
  }
  return {isSending, send};
}

/** Closes a page once its last words could be read, and answers whether it was still the one showing. */
export async function closeAfter(time: number, sceneId: string): Promise<boolean> {
  await new Promise(resolve => setTimeout(resolve, time));
  return popIfShowing(sceneId);
}
