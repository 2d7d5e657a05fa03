import {createHash} from 'node:crypto';
import {readFileSync} from 'node:fs';
import {join} from 'node:path';
import {ORIGIN_PLACEHOLDER} from './rest/addresses';
import {NonJsonResponse, type Routes} from './rest/routes';

const SAMPLES_PER_SECOND = 8000;
const SECONDS_PER_NOTE = 0.35;
/** A pentatonic scale, in semitones above `LOWEST`: any order of its notes sounds well. */
const SCALE = [0, 2, 4, 7, 9, 12, 14, 16];
const LOWEST = 262;

/** The URL of a generated tune for voice messages, always the same for a name. */
export const tuneUrl = (name: string, seconds: number) =>
  `${ORIGIN_PLACEHOLDER}/hums/${seconds}/${encodeURIComponent(name)}.wav`;

/** A short film of falling snow; `duration` is in milliseconds. */
export const SAMPLE_VIDEO = {address: `${ORIGIN_PLACEHOLDER}/films/snow.mp4`, duration: 4000};

export const mediaRoutes: Routes = {
  'GET /hums/:seconds/:name': ({params: {seconds, name}}) =>
    new NonJsonResponse(
      'audio/wav',
      tune([...createHash('sha256').update(name).digest()], Math.min(Number(seconds) || 1, 60)),
    ),

  'GET /films/snow.mp4': () => new NonJsonResponse('video/mp4', readFileSync(join(__dirname, 'media/snow.mp4'))),
};

function tune(numbers: number[], seconds: number): Uint8Array {
  const samples = Math.floor(SAMPLES_PER_SECOND * seconds);
  const data = Buffer.alloc(44 + samples * 2);
  data.write('RIFF', 0);
  data.writeUInt32LE(36 + samples * 2, 4);
  data.write('WAVEfmt ', 8);
  data.writeUInt32LE(16, 16);
  // uncompressed samples (PCM), one channel
  data.writeUInt16LE(1, 20);
  data.writeUInt16LE(1, 22);
  data.writeUInt32LE(SAMPLES_PER_SECOND, 24);
  data.writeUInt32LE(SAMPLES_PER_SECOND * 2, 28);
  data.writeUInt16LE(2, 32);
  data.writeUInt16LE(16, 34);
  data.write('data', 36);
  data.writeUInt32LE(samples * 2, 40);
  for (let index = 0; index < samples; index += 1) {
    const time = index / SAMPLES_PER_SECOND;
    const height = SCALE[numbers[Math.floor(time / SECONDS_PER_NOTE) % numbers.length] % SCALE.length];
    const swell = Math.sin((Math.PI * (time % SECONDS_PER_NOTE)) / SECONDS_PER_NOTE);
    const wave = Math.sin(2 * Math.PI * LOWEST * 2 ** (height / 12) * time);
    data.writeInt16LE(Math.round(wave * swell * 9000), 44 + index * 2);
  }
  return data;
}
