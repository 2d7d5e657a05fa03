// Records the film in the sample chats of the local backend: snow falls over one of the backend's pictures.
//   node --import tsx scripts/pictures/film.mjs
import {writeFileSync} from 'node:fs';
import {createBackend} from '../../backend/backend.ts';
import {openBrowser} from '../lib/install.mjs';

const SECONDS = 4;

const path = `/pictures/night/${encodeURIComponent('下雪的操场')}.png`;
const backend = createBackend({seed: 'empty', quiet: true});
const {body} = await backend.request({method: 'GET', path, origin: 'http://localhost', isLocal: true});
const picture = `data:image/png;base64,${Buffer.from(body).toString('base64')}`;

async function record({picture, seconds}) {
  const canvas = Object.assign(document.createElement('canvas'), {width: 320, height: 240});
  const image = Object.assign(new Image(), {src: picture});
  await image.decode();
  const pen = canvas.getContext('2d');
  const scale = Math.max(canvas.width / image.width, canvas.height / image.height) * 1.1;
  const [width, height] = [image.width * scale, image.height * scale];
  const flakes = Array.from({length: 60}, (_, index) => ({
    x: (index * 83) % 320,
    y: (index * 47) % 240,
    size: 1 + (index % 3),
  }));
  const draw = time => {
    pen.drawImage(image, (canvas.width - width) / 2 + 8 - time * 4, -time * 2, width, height);
    pen.fillStyle = '#fff';
    for (const {x, y, size} of flakes) {
      pen.beginPath();
      pen.arc((x + Math.sin(time + y) * 8 + 320) % 320, (y + time * 20 * size) % 240, size, 0, 7);
      pen.fill();
    }
  };
  const recorder = new MediaRecorder(canvas.captureStream(15), {
    mimeType: 'video/mp4;codecs=avc1.42E01E',
    videoBitsPerSecond: 200_000,
  });
  const pieces = [];
  recorder.ondataavailable = ({data}) => pieces.push(data);
  const ended = new Promise(resolve => {
    recorder.onstop = resolve;
  });
  draw(0);
  recorder.start();
  const begin = performance.now();
  await new Promise(resolve => {
    const timer = setInterval(() => {
      const time = (performance.now() - begin) / 1000;
      draw(time);
      if (time < seconds) return;
      clearInterval(timer);
      resolve();
    }, 66);
  });
  recorder.stop();
  await ended;
  return [...new Uint8Array(await new Blob(pieces).arrayBuffer())];
}

const browser = await openBrowser();
const page = await browser.newPage();
writeFileSync('backend/media/snow.mp4', Buffer.from(await page.evaluate(record, {picture, seconds: SECONDS})));
await browser.close();
