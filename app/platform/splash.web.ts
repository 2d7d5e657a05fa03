import {tellFirstPaint} from './firstPaint.web';

const FADED = 400;
const LONGEST_WAIT = 2000;

const frame = () => new Promise(requestAnimationFrame);
const after = (time: number) => new Promise(resolve => setTimeout(resolve, time));

/** The page brings its launch picture along; it goes when the pictures of the first screen have come. */
export async function hideSplash() {
  // a scene that has just mounted asks for its pictures with the next frame
  await frame();
  await frame();
  const pictures = [...document.images].map(image => image.decode());
  await Promise.race([Promise.allSettled(pictures), after(LONGEST_WAIT)]);
  tellFirstPaint();
  const picture = document.getElementById('launch');
  if (!picture) return;
  picture.style.opacity = '0';
  await after(FADED);
  picture.remove();
}
