import type {Backend} from '@/backend/backend';
import type {Host} from '../writing/bundle.fixture';
import {Device, type Window, type World} from '../writing/device.fixture';
import type {Random} from '../writing/time.fixture';
import type {RunningApp} from './application.fixture';
import {createSockets} from './socket.fixture';

type Work = () => void;

export interface ChatWorld {
  /** Starts the app with its own copies of all modules. */
  start: (host: Host) => {startRun: () => RunningApp};
  backend: Backend;
  random: Random;
  trouble: number;
  tell: (who: string, what: string) => void;
}

/** A phone or a browser with the chat app, and the chat that is open in it. */
export class ChatDevice {
  readonly base: Device;
  readonly files = new Set<string>();
  chat?: {id: string; close: Work};
  /** The app is in the background. */
  isAway = false;
  private readonly sockets: ReturnType<typeof createSockets>;
  private readonly pageListeners: {[event: string]: Set<Work>} = {online: new Set(), offline: new Set()};
  private later: (work: Work, ms: number) => void = () => undefined;

  constructor(
    readonly name: string,
    readonly isBrowser: boolean,
    private readonly world: ChatWorld,
    heard: (device: ChatDevice, text: string) => void,
    private readonly hasEnded: (device: ChatDevice) => void,
  ) {
    const {backend, random} = world;
    const start = (host: Host) => world.start(this.equip(host));
    const nothing = () => undefined;
    const own = {start, backend, random, tell: world.tell, look: nothing, ended: () => this.ended()};
    this.base = new Device(
      name,
      Object.create(world, Object.getOwnPropertyDescriptors(own)) as World,
      isBrowser ? 90_000 : -90_000,
    );
    this.sockets = createSockets({
      realtime: backend.realtime,
      random,
      trouble: () => world.trouble,
      isOnline: () => this.base.isOnline,
      later: (work, ms) => this.later(work, ms),
      heard: text => heard(this, text),
    });
  }

  get window(): Window | undefined {
    return this.base.windows[0];
  }

  /** The running app, if it is open. */
  get run(): RunningApp | undefined {
    return this.window?.run as RunningApp | undefined;
  }

  /** Adds what chats need to the fake modules of the device. */
  private equip({modules, globals}: Host): Host {
    const timer = globals.setTimeout as (
      work: (...args: unknown[]) => void,
      ms?: number,
      ...args: unknown[]
    ) => unknown;
    const setTimeout = (work: (...args: unknown[]) => void, ...rest: [ms?: number, ...args: unknown[]]) =>
      timer((...args) => this.attempt(() => work(...args)), ...rest);
    this.later = setTimeout;
    const {WebSocket} = this.sockets;
    const page = {
      addEventListener: (event: string, listener: Work) => void this.pageListeners[event]?.add(listener),
      removeEventListener: (event: string, listener: Work) => void this.pageListeners[event]?.delete(listener),
    };
    const own = {...globals, setTimeout, WebSocket, ...(this.isBrowser && page)};
    return {
      globals: {...globals, setTimeout, global: Object.assign(Object.create(globalThis), own)},
      modules: {
        ...modules,
        'app/platform/os': {osName: 'android', isBrowser: this.isBrowser},
        'app/platform/userActivity': {isUserActive: () => false, untilUserIdle: async () => undefined},
        'app/platform/mediaFiles': this.mediaFiles,
        'packages/common/cloud/httpTransport': {
          httpTransport: {
            ...(modules['packages/common/cloud/httpTransport'] as any).httpTransport,
            upload: this.upload,
          },
        },
        'react-native': {...modules['react-native'], AppState: this.appState(modules['react-native'])},
      },
    };
  }

  /** Logs an uncaught error. The app continues, as on a real device. */
  private attempt(work: Work) {
    try {
      work();
    } catch (error) {
      this.world.tell(this.name, `throws ${(error as Error).message}`);
    }
  }

  private appState(native: object) {
    const isAway = () => this.isAway;
    const state = {
      get currentState() {
        return isAway() ? 'background' : 'active';
      },
    };
    return Object.assign(state, (native as {AppState: object}).AppState);
  }

  private readonly mediaFiles = {
    deleteFilesExcept: async (wanted: string[]) => {
      for (const file of this.files) if (!wanted.includes(file)) this.files.delete(file);
    },
    readableUrl: async (file: string) => {
      if (!this.files.has(file)) throw new Error('The file is gone');
      return `file://${file}`;
    },
  };

  private readonly upload = () =>
    new Promise((resolve, reject) => {
      const {random, trouble} = this.world;
      const isLost = random() < trouble;
      const end = () => {
        if (isLost || !this.base.isOnline) reject(new Error('network error'));
        else resolve({status: 200, ok: true, data: {}});
      };
      this.later(end, 2000 * random());
    });

  start() {
    this.isAway = false;
    this.base.open();
  }

  private ended() {
    this.hasEnded(this);
    this.chat = undefined;
    this.later = () => undefined;
    for (const listeners of Object.values(this.pageListeners)) listeners.clear();
    this.sockets.leave();
  }

  cut() {
    this.world.tell(this.name, 'loses its connection');
    this.sockets.cut();
  }

  setOnline(isOnline: boolean) {
    if (this.base.isOnline === isOnline) return;
    if (!isOnline) this.sockets.lose();
    this.base.setOnline(isOnline);
    for (const listener of [...this.pageListeners[isOnline ? 'online' : 'offline']]) this.attempt(listener);
  }

  setAway(isAway: boolean) {
    if (this.isAway === isAway || !this.window) return;
    this.isAway = isAway;
    this.world.tell(this.name, isAway ? 'goes to the background' : 'returns to the foreground');
    for (const listener of [...this.window.stateListeners]) listener(isAway ? 'background' : 'active');
  }
}
