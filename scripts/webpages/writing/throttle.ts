/**
 * Returns a function that runs `act` at once, but at most once in each interval. Calls within an interval run `act`
 * once more, at its end.
 */
export function throttle(act: () => void, interval: number) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isWaiting = false;
  // when the page closes, a waiting call runs at once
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
