import type {PublishArticleProps} from '@/app/scenes/Publish/page/publishPage';
import type {Backend} from '@/backend/backend';
import type {Run, WritingPage} from './application.fixture';
import type {Host} from './bundle.fixture';
import {hostOf} from './host.fixture';
import type {Seen} from './judge.fixture';
import type {Call} from './line.fixture';
import {pass, type Random} from './time.fixture';

type Work = () => void;

export interface World {
  /** Starts the application with modules of its own. */
  start: (host: Host) => {startRun: () => Run};
  backend: Backend;
  random: Random;
  /** How probable it is that a call fails, and that it is slow. */
  trouble: number;
  tell: (who: string, what: string) => void;
  /** After each call that the backend has done. */
  look: () => void;
  ended: (window: Window) => void;
  /** Answers which text it is. */
  opens: (window: Window, seen: Seen) => number;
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
  /** As the judge counts them. */
  text: number;
  page: WritingPage;
  close: Work;
}

/** A phone, or a browser with several windows: they share what is stored. */
export class Device {
  readonly texts = new Map<string, string>();
  readonly locks = new Map<string, Window>();
  session?: {secret: string; userId?: string};
  windows: Window[] = [];
  isOnline = true;
  /** Nothing more can be stored. */
  isFull = false;
  wasFull = false;
  /** Its writer is elsewhere, and its programs stand still. */
  isAsleep = false;
  private waiting: Work[] = [];
  private opened = 0;

  constructor(
    readonly name: string,
    readonly world: World,
    /** Its clock, in milliseconds. */
    readonly late: number,
  ) {}

  open(): Window {
    this.opened += 1;
    const window = new Window(`${this.name}${this.opened}`, this);
    this.windows.push(window);
    return window;
  }

  do(work: Work) {
    if (this.isAsleep) this.waiting.push(work);
    else work();
  }

  setOnline(isOnline: boolean) {
    if (this.isOnline === isOnline) return;
    this.isOnline = isOnline;
    this.world.tell(this.name, isOnline ? 'has a line again' : 'has no line');
    for (const {netListeners} of this.windows) for (const listener of netListeners) listener({isConnected: isOnline});
  }

  setFull(isFull: boolean) {
    if (this.isFull !== isFull) this.world.tell(this.name, isFull ? 'is full' : 'has room again');
    this.isFull = isFull;
    this.wasFull ||= isFull;
    for (const window of this.windows) window.wasFull = true;
  }

  /** By the time that its writer is elsewhere, what was on its way has arrived, or never will. */
  async sleep() {
    if (this.isAsleep) return;
    this.tellState('background');
    await pass(10_000, () => this.windows.every(({calls}) => !calls.size));
    // the last answers
    await pass(1100);
    this.isAsleep = true;
    for (const {calls} of this.windows) for (const call of [...calls]) call.lose();
  }

  wake() {
    if (!this.isAsleep) return;
    this.isAsleep = false;
    for (const work of this.waiting.splice(0)) work();
    this.tellState('active');
  }

  private tellState(state: string) {
    for (const {stateListeners} of this.windows) for (const listener of stateListeners) listener(state);
  }
}

/** One run of the application, from its start to its end. */
export class Window {
  isAlive = true;
  readonly run: Run;
  /** The page of writing that is open. */
  scene?: Scene;
  /** What was shown last beside it. */
  shown: {dialog?: Dialog; page?: {key: string; props: any}} = {};
  readonly calls = new Set<Call>();
  readonly netListeners = new Set<(state: NetState) => void>();
  readonly stateListeners = new Set<(state: string) => void>();
  /** What the picture is known by that is picked next. */
  namePicture?: () => string;
  /** Of the page that is drawn. */
  readonly effects: (() => Work | undefined)[] = [];
  /** The run ends when so many more texts were stored. */
  writesLeft = Number.POSITIVE_INFINITY;
  signIns = 0;
  /** What it wrote may not be stored. */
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
    if (this.isAlive) this.device.do(() => this.isAlive && work());
  };

  /** At any moment: nothing that it does later has an effect. What it sent has arrived, or never will. */
  end() {
    if (!this.isAlive) return;
    const {device} = this;
    const {world} = device;
    world.tell(this.name, 'ends');
    this.isAlive = false;
    world.ended(this);
    device.windows = device.windows.filter(window => window !== this);
    for (const {arrive, lose} of [...this.calls]) (world.random() < 0.5 ? arrive : lose)();
  }

  /** Opens a page of writing. One that it takes the place of closes when the new one is drawn. */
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
