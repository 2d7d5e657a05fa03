import type {Windows} from './windows';

// `navigator.locks` is undefined without https, and refuses requests where storage is blocked
let locks = globalThis.navigator?.locks as LockManager | undefined;
const SLOT_PREFIX = 'wexa:desk:';
const nameOf = (slot: number) => SLOT_PREFIX + slot;

const withFreeSlot = async (slot: number, work: () => Promise<unknown>) =>
  locks?.request(nameOf(slot), {ifAvailable: true}, async lock => lock && work());

/**
 * The channel opens when it is first used, because an open channel would keep a Node process from ending. Older
 * browsers have no channels; Firefox refuses them where storage is blocked.
 */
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
const signOutChannel = channelOf<string>('left');
const releasedDraftsChannel = channelOf<undefined>('waiting');

/** Reserves the slot until the window closes. Returns false if another window has it. */
const reserveSlot = (slot: number) =>
  new Promise<boolean>(resolve => {
    const holdForever = () => {
      resolve(true);
      return new Promise(() => {});
    };
    const continueWithoutLocks = () => {
      locks = undefined;
      resolve(true);
    };
    withFreeSlot(slot, holdForever).then(() => resolve(false), continueWithoutLocks);
  });

export const windows: Windows = {
  async takeSlot() {
    let slot = 0;
    while (locks && !(await reserveSlot(slot))) slot += 1;
    return slot;
  },
  withFreeSlot,
  async isAlone() {
    const {held = []} = (await locks?.query()) ?? {};
    return held.filter(({name}) => name?.startsWith(SLOT_PREFIX)).length <= 1;
  },
  announceSignOut: signOutChannel.tell,
  onSignOut: signOutChannel.listen,
  announceReleasedDrafts: () => releasedDraftsChannel.tell(undefined),
  onReleasedDrafts: releasedDraftsChannel.listen,
  inOneWindow: async (name, work) => (locks ? locks.request(`wexa:${name}`, work) : work()) as ReturnType<typeof work>,
};
