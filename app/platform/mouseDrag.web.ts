const FIRST_STEP = 6;

function stripAt(target: Element): HTMLElement | undefined {
  for (let at: Element | null = target; at && !at.matches('input, textarea, [data-undragged]'); at = at.parentElement) {
    const isWider = at.scrollWidth > at.clientWidth + 1;
    if (isWider && /auto|scroll/.test(getComputedStyle(at).overflowX)) return at as HTMLElement;
  }
}

/** Lets the user scroll horizontal strips by dragging with the mouse, since most mice have no horizontal wheel. */
export function enableMouseDrag() {
  let strip: HTMLElement | undefined;
  let isMoved = false;
  let last = 0;
  const on = <K extends keyof WindowEventMap>(name: K, hear: (event: WindowEventMap[K]) => void) =>
    addEventListener(name, hear, {capture: true});
  const letGo = () => {
    // turns snapping on again, which moves a strip with pages to the nearest page
    if (strip) strip.style.scrollSnapType = '';
    strip = undefined;
  };

  on('pointerdown', ({pointerType, button, target, clientX}) => {
    strip = pointerType === 'mouse' && button === 0 ? stripAt(target as Element) : undefined;
    isMoved = false;
    last = clientX;
  });
  on('pointermove', ({buttons, clientX}) => {
    // the button may have been released outside the window
    if (!buttons) letGo();
    if (!strip || (!isMoved && Math.abs(clientX - last) < FIRST_STEP)) return;
    isMoved = true;
    strip.style.scrollSnapType = 'none';
    strip.scrollLeft += last - clientX;
    last = clientX;
  });
  on('pointerup', letGo);
  // otherwise the browser would select text, or drag a picture
  for (const name of ['selectstart', 'dragstart'] as const) on(name, event => strip && event.preventDefault());
  on('click', event => {
    // clicks from the keyboard have no `detail`
    if (!isMoved || !event.detail) return;
    event.preventDefault();
    event.stopPropagation();
  });
}
