import {reportFirstPaint} from './firstPaint.web';

const FADE_TIME = 400;
const LONGEST_WAIT = 2000;

const frame = () => new Promise(requestAnimationFrame);
const after = (time: number) => new Promise(resolve => setTimeout(resolve, time));

/** Removes the splash screen, which is part of the HTML page, when the pictures of the first screen have loaded. */
export async function hideSplash() {
  // a scene that has just mounted requests its pictures in the next frame
  await frame();
  await frame();
  const pictures = [...document.images].map(image => image.decode());
  await Promise.race([Promise.allSettled(pictures), after(LONGEST_WAIT)]);
  reportFirstPaint();
  const picture = document.getElementById('launch');
  if (!picture) return;
  picture.style.opacity = '0';
  await after(FADE_TIME);
  picture.remove();
}
