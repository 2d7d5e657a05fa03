const FIRST_STEP = 6;

function stripAt(target: Element): HTMLElement | undefined {
  for (let at: Element | null = target; at && !at.matches('input, textarea, [data-undragged]'); at = at.parentElement) {
    const isWider = at.scrollWidth > at.clientWidth + 1;
    if (isWider && /auto|scroll/.test(getComputedStyle(at).overflowX)) return at as HTMLElement;
  }
}

/** A held mouse moves what lies sideways, as a finger does: most have no wheel for it. */
export function letMouseDrag() {
  let strip: HTMLElement | undefined;
  let isMoved = false;
  let last = 0;
  const on = <K extends keyof WindowEventMap>(name: K, hear: (event: WindowEventMap[K]) => void) =>
    addEventListener(name, hear, {capture: true});
  const letGo = () => {
    // where it has pages the browser moves it to the nearest one
    if (strip) strip.style.scrollSnapType = '';
    strip = undefined;
  };

  on('pointerdown', ({pointerType, button, target, clientX}) => {
    strip = pointerType === 'mouse' && button === 0 ? stripAt(target as Element) : undefined;
    isMoved = false;
    last = clientX;
  });
  on('pointermove', ({buttons, clientX}) => {
    // it can be let go where nobody hears of it
    if (!buttons) letGo();
    if (!strip || (!isMoved && Math.abs(clientX - last) < FIRST_STEP)) return;
    isMoved = true;
    strip.style.scrollSnapType = 'none';
    strip.scrollLeft += last - clientX;
    last = clientX;
  });
  on('pointerup', letGo);
  // the browser would mark the words, or carry a picture away
  for (const name of ['selectstart', 'dragstart'] as const) on(name, event => strip && event.preventDefault());
  on('click', event => {
    // a key presses without a mouse
    if (!isMoved || !event.detail) return;
    event.preventDefault();
    event.stopPropagation();
  });
}
