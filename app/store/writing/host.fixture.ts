import type {Windows} from '@/app/platform/windows';
import type {Host} from './bundle.fixture';
import {connectionOf} from './connection.fixture';
import type {Dialog, NetState, Window} from './device.fixture';

type Work = () => void;

function listen<L>(listeners: Set<L>, listener: L): Work {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** The fake device and screen of a run. */
export const hostOf = (window: Window): Host => ({
  globals: {
    setTimeout: timer(window, setTimeout),
    setInterval: timer(window, setInterval as typeof setTimeout),
    clearTimeout,
    clearInterval,
    Date: clockOf(window),
    // the test causes failures, and each is logged
    console: {...console, warn: () => undefined, debug: () => undefined},
  },
  modules: {...storesOf(window), ...screenOf(window), ...systemOf(window)},
});

/** Device clocks are wrong: see `Device.clockDelay`. */
function clockOf({device: {clockDelay}}: Window): typeof Date {
  const now = () => Date.now() - clockDelay;
  return new Proxy(Date, {
    construct: (RealDate, given) => new RealDate(...((given.length ? given : [now()]) as [number])),
    get: (RealDate, key) => (key === 'now' ? now : Reflect.get(RealDate, key)),
  });
}

/** Timers of a run that has ended do nothing; those of a sleeping device wait until it wakes. */
const timer =
  ({whenAlive}: Window, set: typeof setTimeout) =>
  (work: (...args: unknown[]) => void, ms?: number, ...args: unknown[]) =>
    set(() => whenAlive(() => work(...args)), ms);

function storesOf(window: Window): Host['modules'] {
  const {device, whenAlive} = window;
  const {storage} = device;
  const read = <T>(answer: () => T) => new Promise<T>(resolve => whenAlive(() => resolve(answer())));
  const write = (change: Work) =>
    read(() => {
      change();
      window.writesLeft -= 1;
      if (window.writesLeft <= 0) window.end();
    });
  async function set(key: string, text: string) {
    if (device.isFull && text.length > (storage.get(key)?.length ?? 0)) throw new Error('full');
    return write(() => storage.set(key, text));
  }
  return {
    'app/platform/keyValueStore': {
      keyValueStore: {
        get: (key: string) => read(() => storage.get(key)),
        set,
        update: (key: string, change: (text?: string) => string) => set(key, change(storage.get(key))),
        remove: (keys: string[]) => write(() => keys.forEach(key => void storage.delete(key))),
        keys: () =>
          read(() => {
            for (const [key, text] of device.pageEndTexts.splice(0)) storage.set(key, text);
            return [...storage.keys()];
          }),
      },
    },
    'app/platform/pageEndWrites': {
      writeAtPageEnd: (unwritten: Window['unwritten']) => Object.assign(window, {unwritten}),
    },
    'app/platform/secureStore': {
      secureStore: {
        get: (userId?: string) =>
          read(() => (userId && device.session?.userId !== userId ? undefined : device.session?.secret)),
        set: (secret: string, userId?: string) => write(() => Object.assign(device, {session: {secret, userId}})),
        remove: () => write(() => Object.assign(device, {session: undefined})),
      },
    },
    'app/platform/windows': {windows: windowsOf(window)},
  };
}

/** Like browser locks: one open window at a time has a lock, until its work or the window itself ends. */
function windowsOf(window: Window): Windows {
  const {locks} = window.device;
  const isFree = (name: string) => !locks.get(name)?.isAlive;
  async function hold<T>(name: string, work: () => Promise<T>): Promise<T> {
    locks.set(name, window);
    return work().finally(() => locks.get(name) === window && locks.delete(name));
  }
  return {
    async takeSlot() {
      let slot = 0;
      while (!isFree(`slot ${slot}`)) slot += 1;
      locks.set(`slot ${slot}`, window);
      return slot;
    },
    withFreeSlot: async (slot, work) => (isFree(`slot ${slot}`) ? hold(`slot ${slot}`, work) : undefined),
    isAlone: async () => window.device.windows.length === 1,
    announceSignOut: () => undefined,
    onSignOut: () => () => undefined,
    announceReleasedDrafts: () => undefined,
    onReleasedDrafts: () => () => undefined,
    async inOneWindow(name, work) {
      while (!isFree(name)) await new Promise(resolve => setTimeout(resolve, 20));
      return hold(name, work);
    },
  };
}

const screenOf = (window: Window): Host['modules'] => ({
  'app/router': {
    open(key: string, props: any) {
      if (key === 'PUBLISH_ARTICLE') return window.write(props);
      window.shown.page = {key, props};
      // the published article's page replaces the publish page
      if (props?.popActionName !== undefined) window.scene?.close();
    },
    pop: () => true,
    popIfShowing: (id: string) => window.scene?.id === id && window.scene.close(),
    currentScene: () => ({id: window.scene?.id}),
    getRoutes: () => [{routeName: 'HOME_TABS'}],
    useScene() {
      const id = window.scene?.id;
      return {id, isShowing: () => window.scene?.id === id};
    },
  },
  'app/components/overlays/Toast': {
    showToast: ({text}: {text?: string}) =>
      text && window.isAlive && window.device.world.tell(window.name, `shows the toast ${text}`),
  },
  'app/components/overlays/DialogManager': {
    showDialog: (dialog: Dialog) => Object.assign(window.shown, {dialog}),
    showSheet: () => undefined,
    hideSheet: () => undefined,
  },
});

const PICKING = 3000;
const maybePicture = (nameIt = () => 'AAAA') => (Math.random() < 0.7 ? {mime: 'image/png', data: nameIt()} : undefined);

const first = (init: unknown) => (typeof init === 'function' ? init() : init);
const element = (type: unknown, props: object) => ({type, props});

function systemOf(window: Window): Host['modules'] {
  const {device, effects} = window;
  const {request, uploadFile} = connectionOf(window);
  const collectEffect = (work: () => Work | undefined) => void effects.push(work);
  return {
    'app/platform/os': {osName: 'android'},
    'app/platform/origin': {localBackend: 'http://backend.test'},
    'app/platform/deviceInfo': {getDeviceInfo: () => ({})},
    'app/platform/imagePicker': {
      openAlbum: () =>
        new Promise(resolve => timer(window, setTimeout)(() => resolve(maybePicture(window.namePicture)), PICKING)),
      recoverPickedImage: async () => maybePicture(),
    },
    'app/platform/backButton': {onBackButton: () => () => undefined},
    'app/services/upload': {uploadFile},
    'packages/common/cloud/httpTransport': {httpTransport: {request}},
    // each component renders once, and its effects run after that
    'react/jsx-runtime': {jsx: element, jsxs: element},
    react: {
      memo: (component: unknown) => component,
      useState: (init: unknown) => [first(init), () => undefined],
      useRef: (current: unknown) => ({current}),
      useMemo: first,
      useCallback: (callback: unknown) => callback,
      useEffect: collectEffect,
      useLayoutEffect: collectEffect,
    },
    'react-native': {
      AppState: {
        addEventListener: (_: string, listener: (state: string) => void) => ({
          remove: listen(window.stateListeners, listener),
        }),
      },
      StyleSheet: {create: (styles: object) => styles},
    },
    '@react-native-community/netinfo': {
      default: {
        configure() {},
        addEventListener(listener: (state: NetState) => void) {
          listener({isConnected: device.isOnline});
          return listen(window.netListeners, listener);
        },
        fetch: async () => ({type: 'wifi'}),
      },
    },
  };
}
