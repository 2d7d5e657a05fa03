import type {Database, Row} from '../database';
import {HERE} from '../rest/addresses';
import {leftAfter, newsFor, obey, timeOf} from './commands';
import {isIn, onMessage} from './conversations';
import {decode, encode, type Frame} from './frames';
import {enter, forget} from './sessions';

/** One end of a socket. */
export interface Socket {
  send(text: string): void;
  close(): void;
}

/** "silent": open, but nothing passes. "refused": nobody gets in. */
export type LineState = 'open' | 'silent' | 'refused';

/** The live line to the clients, over whatever carries its texts. */
export interface Line {
  readonly state: LineState;
  /** Somebody has come, who reaches the backend by this address. Answers what hears him. */
  join(socket: Socket, origin: string): {receive(text: string): void; leave(): void};
  /** Ends all connections; clients come back by themselves. */
  cut(): void;
  /** Whatever was open before is cut, but for "silent". */
  turn(state: LineState): void;
}

interface Caller {
  user?: string;
  /** Opens his session again after a break. */
  st?: string;
  send(frame: Frame): void;
  close(): void;
}

const SIGNATURE_FAILED = 4102;
const SESSION_REQUIRED = 4105;

export function createLine(db: Database): Line {
  const callers = new Set<Caller>();
  let state: LineState = 'open';
  let speaker: Caller | undefined;

  function cut() {
    for (const caller of callers) caller.close();
    callers.clear();
  }

  /** A session may end while its line is open: a new password ends them all. */
  const isOver = ({user = '', st}: Caller) => !enter(db, user, {st});

  /** Tells those with an open session whom it concerns. */
  function tell(frame: Frame, concerns: (caller: Caller) => boolean) {
    for (const caller of callers) {
      const {user: peerId} = caller;
      if (!peerId || !concerns(caller)) continue;
      if (isOver(caller)) caller.close();
      else caller.send({...frame, peerId});
    }
  }

  /** Tells the members, on all their devices, but not the one that it came from. */
  function deliver(message: Row<'Message'>, conversation: Row<'_Conversation'>) {
    const {objectId: id, conversation: cid, from: fromPeerId, data: msg} = message;
    const directMessage = {id, cid, fromPeerId, msg, timestamp: timeOf(message)};
    tell({cmd: 'direct', directMessage}, caller => caller !== speaker && isIn(conversation, caller.user!));
  }
  onMessage(db, deliver);

  function open(caller: Caller, {i, peerId = '', sessionMessage = {}}: Frame) {
    const session = enter(db, peerId, sessionMessage);
    if (!session) return refuse(caller, i, SIGNATURE_FAILED, 'Log in first');
    Object.assign(caller, {user: peerId, st: session.st});
    caller.send({cmd: 'session', op: 'opened', i, peerId, sessionMessage: session});
    caller.send({...newsFor(db, peerId, sessionMessage.lastUnreadNotifTime), peerId});
  }

  function close(caller: Caller, {i}: Frame) {
    if (caller.st) forget(db, caller.st);
    caller.send({cmd: 'session', op: 'closed', i, peerId: caller.user, sessionMessage: {}});
    Object.assign(caller, {user: undefined, st: undefined});
  }

  function hear(caller: Caller, frame: Frame) {
    const {cmd, op, i} = frame;
    if (cmd === 'echo') return caller.send({cmd, i});
    if (cmd === 'session' && op === 'open') return open(caller, frame);
    const {user: peerId} = caller;
    if (!peerId || isOver(caller)) {
      refuse(caller, i, SESSION_REQUIRED, 'Open a session first');
      if (peerId) caller.close();
      return;
    }
    if (cmd === 'session' && op === 'close') return close(caller, frame);
    speaker = caller;
    try {
      const answer = obey(db, peerId, frame);
      if (answer && i) caller.send({...answer, i, peerId});
      if (cmd === 'read') tell(leftAfter(db, peerId, frame), ({user}) => user === peerId);
    } finally {
      speaker = undefined;
    }
  }

  return {
    get state() {
      return state;
    },

    join(socket, origin) {
      const caller: Caller = {
        send: frame => void (state === 'silent' || socket.send(encode(withAddress(frame, HERE, origin)))),
        close: () => socket.close(),
      };
      callers.add(caller);
      return {
        receive(text) {
          if (state === 'silent' || !callers.has(caller)) return;
          try {
            hear(caller, withAddress(decode(text), origin, HERE));
          } catch (error) {
            console.error('The line broke', error);
            caller.close();
          }
        },
        leave: () => void callers.delete(caller),
      };
    },

    cut,

    turn(wanted) {
      // what passed while it was silent is lost, so its clients must begin anew
      if (wanted !== 'silent') cut();
      state = wanted;
    },
  };
}

/** What awaits no answer gets none. */
function refuse(caller: Caller, i: number | undefined, code: number, reason: string) {
  if (i) caller.send({cmd: 'error', i, errorMessage: {code, reason}});
}

/** Addresses of uploads stand in messages as each caller reaches them. */
const withAddress = (frame: Frame, from: string, to: string): Frame =>
  // text by text: callers make up the address, and a quotation mark in it would break the whole
  JSON.parse(JSON.stringify(frame), (_, value) => (typeof value === 'string' ? value.replaceAll(from, to) : value));
