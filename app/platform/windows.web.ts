import type {Windows} from './windows';

// absent where the page didn't come over a safe line, and refused where storage is blocked
let locks = globalThis.navigator?.locks as LockManager | undefined;
const DESK = 'wexa:desk:';
const nameOf = (desk: number) => DESK + desk;

const atFreeDesk = async (desk: number, work: () => Promise<unknown>) =>
  locks?.request(nameOf(desk), {ifAvailable: true}, async lock => lock && work());

let channel: BroadcastChannel | undefined;
/** Opened when first used: a program with an open one never ends. Older browsers have none. */
function leavings() {
  if (globalThis.BroadcastChannel) channel ??= new BroadcastChannel('wexa:left');
  return channel;
}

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
  tellLeft: userId => leavings()?.postMessage(userId),
  onLeft(hear) {
    const listener = ({data}: MessageEvent<string>) => hear(data);
    leavings()?.addEventListener('message', listener);
    return () => leavings()?.removeEventListener('message', listener);
  },
  inOneWindow: async (name, work) => (locks ? locks.request(`wexa:${name}`, work) : work()) as ReturnType<typeof work>,
};
