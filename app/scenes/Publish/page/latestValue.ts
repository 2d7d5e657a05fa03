import type {PublishPage} from './publishPage';

const PATIENCE = 5000;
const asked = new WeakMap<PublishPage, Promise<boolean>>();

/** Lets the editor tell its latest value; false when there is no editor or it doesn't answer. */
export function latestValue(page: PublishPage): Promise<boolean> {
  const {publishEditor} = page;
  if (!publishEditor) return Promise.resolve(false);
  // it tells every change as it happens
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
