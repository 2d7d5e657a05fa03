import {useState} from 'react';
import {popIfShowing} from '@/app/router';

/**
 * Ignores further calls of `send` while `work` runs. If `work` resolves with true, the page is closing, and `send`
 * ignores all later calls, too.
 */
export function useSubmitOnce<A extends unknown[]>(work: (...given: A) => unknown) {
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

/**
 * Closes a page after `time` milliseconds, so that the user can read a last message. Resolves with false if the page
 * wasn't showing any more.
 */
export async function closeSceneAfterDelay(time: number, sceneId: string): Promise<boolean> {
  await new Promise(resolve => setTimeout(resolve, time));
  return popIfShowing(sceneId);
}
