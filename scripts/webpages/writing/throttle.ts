/** The shortest interval in milliseconds: nobody closes a page that soon after a letter. */
const SHORTEST = 50;

/**
 * Returns a function that runs `act` at once, but at most once in each interval. Calls within an interval run `act`
 * once more, at its end. An interval is ten times as long as `act` takes, at most `longest` milliseconds. Short
 * intervals lose less text: a busy browser may end a closing page before the message of a waiting call arrives.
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
