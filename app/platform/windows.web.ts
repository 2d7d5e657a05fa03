import type {Windows} from './windows';

// absent where the page didn't come over a safe line, and refused where storage is blocked
let locks = globalThis.navigator?.locks as LockManager | undefined;
const DESK = 'wexa:desk:';
const nameOf = (desk: number) => DESK + desk;

const atFreeDesk = async (desk: number, work: () => Promise<unknown>) =>
  locks?.request(nameOf(desk), {ifAvailable: true}, async lock => lock && work());

/** Opened when first used: a program with an open one never ends. Older browsers have none; Firefox refuses it where storage is blocked. */
function channelOf<T>(name: string) {
  let channel: BroadcastChannel | undefined;
  const opened = () => {
    try {
      channel ??= new BroadcastChannel(`wexa:${name}`);
    } catch {}
    return channel;
  };
  return {
    tell: (word: T) => opened()?.postMessage(word),
    listen(hear: (word: T) => void) {
      const listener = ({data}: MessageEvent<T>) => hear(data);
      opened()?.addEventListener('message', listener);
      return () => opened()?.removeEventListener('message', listener);
    },
  };
}
const leavings = channelOf<string>('left');
const waitingTexts = channelOf<undefined>('waiting');

/** Held until the window closes. */
const hold = (desk: number) =>
  new Promise<boolean>(resolve => {
    const forGood = () => {
      resolve(true);
      return new Promise(() => {});
    };
    const doWithout = () => {
      locks = undefined;
      resolve(true);
    };
    atFreeDesk(desk, forGood).then(() => resolve(false), doWithout);
  });

export const windows: Windows = {
  async takeDesk() {
    let desk = 0;
    while (locks && !(await hold(desk))) desk += 1;
    return desk;
  },
  atFreeDesk,
  async isAlone() {
    const {held = []} = (await locks?.query()) ?? {};
    return held.filter(({name}) => name?.startsWith(DESK)).length <= 1;
  },
  tellLeft: leavings.tell,
  onLeft: leavings.listen,
  tellWaiting: () => waitingTexts.tell(undefined),
  onWaiting: waitingTexts.listen,
  inOneWindow: async (name, work) => (locks ? locks.request(`wexa:${name}`, work) : work()) as ReturnType<typeof work>,
};
