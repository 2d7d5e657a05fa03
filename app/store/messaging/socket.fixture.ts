import type {Line} from '@/backend/realtime/line';
import {pick, type Random} from '../writing/time.fixture';

type Work = () => void;

/** What a device's sockets need of it. */
export interface Place {
  line: Line;
  random: Random;
  /** How probable it is that something goes wrong on the way. */
  trouble: () => number;
  isOnline: () => boolean;
  /** Does what happens in the run, as long as it lasts. */
  later: (work: Work, ms: number) => void;
  /** A frame comes in. */
  heard: (text: string) => void;
}

type End = ReturnType<Line['join']>;

/** The system forgets a connection that nobody has heard of for so long. */
const FORGOTTEN = 60_000;

/** A way that keeps the order of what goes along it. */
function way(send: (work: Work, ms: number) => void, delay: () => number) {
  let last = 0;
  return (work: Work) => {
    last = Math.max(last, Date.now() + delay());
    send(work, last - Date.now());
  };
}

/** The web socket of a device: its line is slow at times, breaks, or falls silent without either end hearing of it. */
export function socketsOf({line, random, trouble, isOnline, later, heard}: Place) {
  const open = new Set<DeviceSocket>();

  class DeviceSocket {
    onopen?: Work | null;
    onclose?: ((event: object) => void) | null;
    onmessage?: ((event: {data: string}) => void) | null;
    private end?: End;
    /** Nothing passes any more. */
    private isDead = false;
    private readonly delay = () => random() * (random() < trouble() ? 1500 : 100);
    private readonly there = way((work, ms) => setTimeout(work, ms), this.delay);
    private readonly back = way(later, this.delay);

    constructor() {
      open.add(this);
      setTimeout(() => this.connect(), random() < trouble() ? 4000 * random() : 50 + 200 * random());
    }

    // the library only counts by these
    addEventListener() {}
    removeEventListener() {}

    private connect() {
      if (this.isDead) return;
      if (!isOnline() || random() < trouble() / 3) return this.break();
      this.end = line.join(
        {send: text => this.back(() => !this.isDead && this.hear(text)), close: () => this.break()},
        'http://backend.test',
      );
      this.back(() => !this.isDead && this.onopen?.());
    }

    private hear(data: string) {
      if (!this.onmessage) return;
      heard(data);
      this.onmessage({data});
    }

    send(text: string) {
      this.there(() => !this.isDead && this.end?.receive(text));
    }

    /** By the run: what it has sent still arrives. */
    close() {
      this.there(() => this.die());
    }

    private die() {
      this.isDead = true;
      open.delete(this);
      this.end?.leave();
    }

    /** Both ends notice. */
    break() {
      if (this.isDead) return;
      this.die();
      later(() => this.onclose?.({code: 1006, reason: ''}), 500 * random());
    }

    silence() {
      this.isDead = true;
      open.delete(this);
      setTimeout(() => this.end?.leave(), FORGOTTEN);
    }
  }

  return {
    WebSocket: DeviceSocket,
    /** The run has ended. */
    leave: () => open.forEach(socket => void socket.close()),
    cut: () => open.forEach(socket => void socket.break()),
    /** There is no network any more, which a socket may learn or not. */
    lose: () => open.forEach(socket => void (pick(random, [true, false]) ? socket.silence() : socket.break())),
  };
}
