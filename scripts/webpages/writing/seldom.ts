/** Acts at once, then no sooner than after each interval; the last call always counts. */
export function seldom(act: () => void, interval: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isWaiting = false;
  // a page that ends doesn't see the end of the interval
  addEventListener('beforeunload', () => isWaiting && act());
  return function ask() {
    if (timer) {
      isWaiting = true;
      return;
    }
    act();
    timer = setTimeout(() => {
      timer = undefined;
      if (isWaiting) ask();
      isWaiting = false;
    }, interval);
  };
}
