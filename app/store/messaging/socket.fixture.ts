import type {RealtimeServer} from '@/backend/realtime/realtimeServer';
import {pickRandom, type Random} from '../writing/time.fixture';

type Work = () => void;

/** The device to which the sockets belong, and the service to which they connect. */
export interface SocketOptions {
  realtime: RealtimeServer;
  random: Random;
  /** The probability of a delay or a failure, from 0 to 1. */
  trouble: () => number;
  isOnline: () => boolean;
  /** Calls `work` after `ms`, unless the app has ended by then. */
  later: (work: Work, ms: number) => void;
  /** Called with the data of each received frame. */
  heard: (text: string) => void;
}

type End = ReturnType<RealtimeServer['connect']>;

/** Milliseconds until the service drops a silent connection. */
const SERVICE_TIMEOUT = 60_000;

/** Creates one direction of a connection, which delays messages but keeps their order. */
function delayedChannel(send: (work: Work, ms: number) => void, delay: () => number) {
  let last = 0;
  return (work: Work) => {
    last = Math.max(last, Date.now() + delay());
    send(work, last - Date.now());
  };
}

/**
 * Creates the `WebSocket` class of a device. Its connections are sometimes slow, break, or go silent without either end
 * noticing.
 */
export function createSockets({realtime, random, trouble, isOnline, later, heard}: SocketOptions) {
  const open = new Set<DeviceSocket>();

  class DeviceSocket {
    onopen?: Work | null;
    onclose?: ((event: object) => void) | null;
    onmessage?: ((event: {data: string}) => void) | null;
    private end?: End;
    /** Nothing is sent or received any more. */
    private isDead = false;
    private readonly delay = () => random() * (random() < trouble() ? 1500 : 100);
    private readonly there = delayedChannel((work, ms) => setTimeout(work, ms), this.delay);
    private readonly back = delayedChannel(later, this.delay);

    constructor() {
      open.add(this);
      setTimeout(() => this.connect(), random() < trouble() ? 4000 * random() : 50 + 200 * random());
    }

    // the library only calls these methods to detect a silent connection
    addEventListener() {}
    removeEventListener() {}

    private connect() {
      if (this.isDead) return;
      if (!isOnline() || random() < trouble() / 3) return this.break();
      this.end = realtime.connect(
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

    /** Called by the app. What the app has already sent still arrives. */
    close() {
      this.there(() => this.die());
    }

    private die() {
      this.isDead = true;
      open.delete(this);
      this.end?.leave();
    }

    /** Breaks the connection; both ends notice. */
    break() {
      if (this.isDead) return;
      this.die();
      later(() => this.onclose?.({code: 1006, reason: ''}), 500 * random());
    }

    silence() {
      this.isDead = true;
      open.delete(this);
      setTimeout(() => this.end?.leave(), SERVICE_TIMEOUT);
    }
  }

  return {
    WebSocket: DeviceSocket,
    /** Called when the app has ended. */
    leave: () => open.forEach(socket => void socket.close()),
    cut: () => open.forEach(socket => void socket.break()),
    /** The network is lost. Each connection either breaks, or goes silent without either end noticing. */
    lose: () => open.forEach(socket => void (pickRandom(random, [true, false]) ? socket.silence() : socket.break())),
  };
}
