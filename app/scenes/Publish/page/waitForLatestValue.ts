import type {PublishPage} from './publishPage';

const PATIENCE = 5000;
const asked = new WeakMap<PublishPage, Promise<boolean>>();

/** Waits until `publishValue` is up to date. Returns false without an editor, or if the editor doesn't respond. */
export function waitForLatestValue(page: PublishPage): Promise<boolean> {
  const {publishEditor} = page;
  if (!publishEditor) return Promise.resolve(false);
  // an editor without `setPublishValueCallback` reports every change as it happens
  if (!publishEditor.setPublishValueCallback) return Promise.resolve(true);
  let answer = asked.get(page);
  if (!answer) {
    answer = new Promise(resolve => {
      const end = (isThere: boolean) => {
        clearTimeout(timer);
        asked.delete(page);
        resolve(isThere);
      };
      const timer = setTimeout(() => end(false), PATIENCE);
      publishEditor.setPublishValueCallback?.({params: {}, callback: () => end(true)});
      publishEditor.getPublishValue?.();
    });
    asked.set(page, answer);
  }
  return answer;
}
