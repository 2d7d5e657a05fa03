import {inProcessTransport} from '@/backend/inProcess';
import {wordsIn} from './checker.fixture';
import type {Window} from './device.fixture';

/** A running request, which can be made to arrive at once or to be lost. */
export interface RunningRequest {
  arrive: () => void;
  lose: () => void;
}

const LOGGED = /Draft|PostFeed|UpdateFeed|(Delete|Destroy)Feed|upload/;
const REFUSED = {status: 400, ok: false, data: {code: 1, error: '服务器出错了'}};

/** Sends a request over a bad connection: it may be slow, refused, lost, or processed without a response. */
function send<A>(window: Window, name: string, work: () => Promise<A>, sent = ''): Promise<A> {
  const {device, whenAlive, runningRequests} = window;
  const {random, trouble, tell, look} = device.world;
  const fate = random() < trouble ? random() : 1;
  const isSlow = random() < trouble;
  const there = random() * (isSlow ? 5000 : 300);
  const back = random() * (isSlow ? 1000 : 200);
  const log = (end: string) => LOGGED.test(name) && tell(window.name, `${name} ${wordsIn(sent).join('')} ${end}`);

  return new Promise((resolve, reject) => {
    const answer = (given: A) => setTimeout(() => whenAlive(() => resolve(given)), back);
    const fail = () => setTimeout(() => whenAlive(() => reject(new TypeError('Network request failed'))), back);
    const first = (end: () => unknown) => () => {
      clearTimeout(timer);
      if (runningRequests.delete(call)) end();
    };
    const call: RunningRequest = {
      arrive: first(async () => {
        if (fate < 0.3) {
          log('is refused');
          return answer(REFUSED as A);
        }
        const given = await work();
        log(fate < 0.65 ? 'is processed, but its response is lost' : 'is processed');
        look();
        if (fate < 0.65) fail();
        else answer(given);
      }),
      lose: first(() => {
        log('is lost');
        fail();
      }),
    };
    runningRequests.add(call);
    const isLost = !device.isOnline || (fate >= 0.65 && fate < 1);
    const timer = setTimeout(isLost ? call.lose : call.arrive, device.isOnline ? there : 50);
  });
}

export const connectionOf = (window: Window) => ({
  request(url: string, options: {data?: unknown} = {}) {
    const name = new URL(url).pathname.replace(/^\/1\.1\/(functions\/)?/, '');
    const {request} = inProcessTransport(window.device.world.backend);
    return send(window, name, () => request(url, options), JSON.stringify(options.data));
  },
  async uploadFile(payload: {fileUri: string}) {
    const words = wordsIn(payload.fileUri).join('');
    await send(window, 'upload', async () => undefined, words);
    return {...payload, savedPos: `https://files.test/${words || Math.random()}.png`};
  },
});
