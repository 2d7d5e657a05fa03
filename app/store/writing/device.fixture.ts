import type {PublishArticleProps} from '@/app/scenes/Publish/page/publishPage';
import type {Backend} from '@/backend/backend';
import type {RunningApp, WritingPage} from './application.fixture';
import type {Host} from './bundle.fixture';
import type {ShownText} from './checker.fixture';
import type {RunningRequest} from './connection.fixture';
import {hostOf} from './host.fixture';
import {advanceClock, type Random} from './time.fixture';

type Work = () => void;

export interface World {
  /** Starts the app with its own copies of all modules. */
  start: (host: Host) => {startRun: () => RunningApp};
  backend: Backend;
  random: Random;
  /** The probability that a request fails, and that it is slow, from 0 to 1. */
  trouble: number;
  tell: (who: string, what: string) => void;
  /** Called after each request that the backend has processed. */
  look: () => void;
  ended: (window: Window) => void;
  /** Called when a text is opened; returns the number that the checker gives the text. */
  opens: (window: Window, seen: ShownText) => number;
}

export interface NetState {
  isConnected: boolean;
}

export interface Dialog {
  onConfirm?: Work;
  onCancel?: Work;
}

interface Scene {
  id: string;
  /** The number that the checker gave the text. */
  text: number;
  page: WritingPage;
  close: Work;
}

/** A phone, or a browser with several windows that share the storage. */
export class Device {
  readonly storage = new Map<string, string>();
  readonly locks = new Map<string, Window>();
  session?: {secret: string; userId?: string};
  windows: Window[] = [];
  isOnline = true;
  /** The storage is full. */
  isFull = false;
  wasFull = false;
  /** The author uses another device. Callbacks on this one wait until `wake`. */
  isAsleep = false;
  private waitingWork: Work[] = [];
  private openedWindows = 0;

  /** Texts of closed pages that the next page moves into `storage`. */
  readonly pageEndTexts: [key: string, text: string][] = [];

  constructor(
    readonly name: string,
    readonly world: World,
    /** Milliseconds by which the device's clock is slow; negative if it is fast. */
    readonly clockDelay: number,
  ) {}

  open(): Window {
    this.openedWindows += 1;
    const window = new Window(`${this.name}${this.openedWindows}`, this);
    this.windows.push(window);
    return window;
  }

  runWhenAwake(work: Work) {
    if (this.isAsleep) this.waitingWork.push(work);
    else work();
  }

  setOnline(isOnline: boolean) {
    if (this.isOnline === isOnline) return;
    this.isOnline = isOnline;
    this.world.tell(this.name, isOnline ? 'is online again' : 'is offline');
    for (const {netListeners} of this.windows) for (const listener of netListeners) listener({isConnected: isOnline});
  }

  setFull(isFull: boolean) {
    if (this.isFull !== isFull) this.world.tell(this.name, isFull ? 'has a full storage' : 'has free storage again');
    this.isFull = isFull;
    this.wasFull ||= isFull;
    for (const window of this.windows) window.wasFull = true;
  }

  /** Called when the author goes to another device: running requests end or are lost, and callbacks wait. */
  async sleep() {
    if (this.isAsleep) return;
    this.tellState('background');
    await advanceClock(10_000, () => this.windows.every(({runningRequests}) => !runningRequests.size));
    // wait for the last responses
    await advanceClock(1100);
    this.isAsleep = true;
    for (const {runningRequests} of this.windows) for (const call of [...runningRequests]) call.lose();
  }

  wake() {
    if (!this.isAsleep) return;
    this.isAsleep = false;
    for (const work of this.waitingWork.splice(0)) work();
    this.tellState('active');
  }

  private tellState(state: string) {
    for (const {stateListeners} of this.windows) for (const listener of stateListeners) listener(state);
  }
}

/** One run of the app: a browser window, or the app on a phone. */
export class Window {
  isAlive = true;
  readonly run: RunningApp;
  /** The open publish page. */
  scene?: Scene;
  /** The last dialog, and the last page other than the publish page. */
  shown: {dialog?: Dialog; page?: {key: string; props: any}} = {};
  readonly runningRequests = new Set<RunningRequest>();
  readonly netListeners = new Set<(state: NetState) => void>();
  readonly stateListeners = new Set<(state: string) => void>();
  /** Creates the word that identifies the next picked picture. */
  namePicture?: () => string;
  /** Effects of the page that is being rendered. */
  readonly effects: (() => Work | undefined)[] = [];
  /** Returns the texts that a page stores as it closes. */
  unwritten?: () => [key: string, text: string][];
  /** The run ends after this many storage writes. */
  writesLeft = Number.POSITIVE_INFINITY;
  signIns = 0;
  /** The storage was full during this run, so it may lack texts of this window. */
  wasFull: boolean;
  private scenes = 0;

  constructor(
    readonly name: string,
    readonly device: Device,
  ) {
    this.wasFull = device.isFull;
    this.run = device.world.start(hostOf(this)).startRun();
  }

  readonly whenAlive = (work: Work) => {
    if (this.isAlive) this.device.runWhenAwake(() => this.isAlive && work());
  };

  /** Ends the run at once: its timers do nothing any more, and each running request arrives or is lost. */
  end() {
    if (!this.isAlive) return;
    const {device} = this;
    const {world} = device;
    world.tell(this.name, 'ends');
    // a page that closes stores its last texts; one that crashes doesn't
    if (this.unwritten && world.random() < 0.7) for (const text of this.unwritten()) device.pageEndTexts.push(text);
    this.isAlive = false;
    world.ended(this);
    device.windows = device.windows.filter(window => window !== this);
    for (const {arrive, lose} of [...this.runningRequests]) (world.random() < 0.5 ? arrive : lose)();
  }

  /** Opens a publish page. A page that it replaces closes after the new one has rendered. */
  write(props: PublishArticleProps) {
    this.scenes += 1;
    const id = `scene${this.scenes}`;
    const before = this.scene;
    this.scene = {id} as Scene;
    this.effects.length = 0;
    const {feedId, defaultTitle: title, defaultContent: content, defaultWordCount: wordCount} = props;
    const text = this.device.world.opens(this, {feedId, title, content, wordCount});
    const page = this.run.writingPage({...props, defaultWordCount: text}, draft => this.write(draft));
    const effects = this.effects.splice(0);
    before?.close();
    const ends = effects.map(effect => effect());
    const close = () => {
      if (this.scene?.id === id) this.scene = undefined;
      for (const end of ends) end?.();
    };
    this.scene = {id, text, page, close};
  }
}
