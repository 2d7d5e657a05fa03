/** The shortest interval in milliseconds: nobody closes a page that soon after a letter. */
const SHORTEST = 50;

/**
 * Returns a function that runs `act` at once, but at most once in each interval. Calls within an interval run `act`
 * once more, at its end. The faster `act` is, the shorter are the intervals, up to `longest` milliseconds: if a page
 * closes while a call is waiting, a busy browser may end the page before the last message arrives.
 */
export function throttle(act: () => void, longest: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isWaiting = false;
  // when the page closes, a waiting call runs at once
  addEventListener('beforeunload', () => isWaiting && act());
  return function ask() {
    if (timer) {
      isWaiting = true;
      return;
    }
    const start = performance.now();
    act();
    const interval = Math.min(longest, Math.max(SHORTEST, 10 * (performance.now() - start)));
    timer = setTimeout(() => {
      timer = undefined;
      if (isWaiting) ask();
      isWaiting = false;
    }, interval);
  };
}
