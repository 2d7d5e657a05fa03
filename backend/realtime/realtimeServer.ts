import type {Database, Row} from '../database';
import {ORIGIN_PLACEHOLDER} from '../rest/addresses';
import {messageTime, runCommand, unreadAfterRead, unreadCountsSince} from './commands';
import {isParticipant, setMessageListener} from './conversations';
import {decode, encode, type Frame} from './frames';
import {authenticate, endRealtimeSession} from './sessions';

export interface Socket {
  send(text: string): void;
  close(): void;
}

/** "silent": connections stay open, but transmit nothing. "refused": there are no connections. */
export type RealtimeState = 'open' | 'silent' | 'refused';

/** The realtime connections to all clients, whatever transports them. */
export interface RealtimeServer {
  readonly state: RealtimeState;
  /**
   * Adds a client. `origin` is the URL by which this client reaches the backend. Call `receive` with each message of
   * the client, and `leave` when the client disconnects.
   */
  connect(socket: Socket, origin: string): {receive(text: string): void; leave(): void};
  /** Closes all connections; clients reconnect automatically. */
  disconnectAll(): void;
  /** Sets the state, and closes all connections unless the new state is "silent". */
  setState(state: RealtimeState): void;
}

interface Caller {
  user?: string;
  /** The token with which the client continues its session after a break. */
  st?: string;
  send(frame: Frame): void;
  close(): void;
}

const SIGNATURE_FAILED = 4102;
const SESSION_REQUIRED = 4105;

export function createRealtimeServer(db: Database): RealtimeServer {
  const callers = new Set<Caller>();
  let state: RealtimeState = 'open';
  let sender: Caller | undefined;

  function closeAll() {
    for (const caller of callers) caller.close();
    callers.clear();
  }

  /** Whether the session has ended although the connection is open: a new password ends all sessions. */
  const isSessionOver = ({user = '', st}: Caller) => !authenticate(db, user, {st});

  /** Sends a frame to the open sessions that it concerns, and closes connections whose session has ended. */
  function sendTo(frame: Frame, concerns: (caller: Caller) => boolean) {
    for (const caller of callers) {
      const {user: peerId} = caller;
      if (!peerId || !concerns(caller)) continue;
      if (isSessionOver(caller)) caller.close();
      else caller.send({...frame, peerId});
    }
  }

  /** Sends a message to all devices of the conversation's members, except the device that has sent it. */
  function deliver(message: Row<'Message'>, conversation: Row<'_Conversation'>) {
    const {objectId: id, conversation: cid, from: fromPeerId, data: msg} = message;
    const directMessage = {id, cid, fromPeerId, msg, timestamp: messageTime(message)};
    sendTo({cmd: 'direct', directMessage}, caller => caller !== sender && isParticipant(conversation, caller.user!));
  }
  setMessageListener(db, deliver);

  function openSession(caller: Caller, {i, peerId = '', sessionMessage = {}}: Frame) {
    const session = authenticate(db, peerId, sessionMessage);
    if (!session) return refuse(caller, i, SIGNATURE_FAILED, 'Log in first');
    Object.assign(caller, {user: peerId, st: session.st});
    caller.send({cmd: 'session', op: 'opened', i, peerId, sessionMessage: session});
    caller.send({...unreadCountsSince(db, peerId, sessionMessage.lastUnreadNotifTime), peerId});
  }

  function closeSession(caller: Caller, {i}: Frame) {
    if (caller.st) endRealtimeSession(db, caller.st);
    caller.send({cmd: 'session', op: 'closed', i, peerId: caller.user, sessionMessage: {}});
    Object.assign(caller, {user: undefined, st: undefined});
  }

  function handleFrame(caller: Caller, frame: Frame) {
    const {cmd, op, i} = frame;
    if (cmd === 'echo') return caller.send({cmd, i});
    if (cmd === 'session' && op === 'open') return openSession(caller, frame);
    const {user: peerId} = caller;
    if (!peerId || isSessionOver(caller)) {
      refuse(caller, i, SESSION_REQUIRED, 'Open a session first');
      if (peerId) caller.close();
      return;
    }
    if (cmd === 'session' && op === 'close') return closeSession(caller, frame);
    sender = caller;
    try {
      const answer = runCommand(db, peerId, frame);
      if (answer && i) caller.send({...answer, i, peerId});
      if (cmd === 'read') sendTo(unreadAfterRead(db, peerId, frame), ({user}) => user === peerId);
    } finally {
      sender = undefined;
    }
  }

  return {
    get state() {
      return state;
    },

    connect(socket, origin) {
      const caller: Caller = {
        send: frame => void (state === 'silent' || socket.send(encode(withAddress(frame, ORIGIN_PLACEHOLDER, origin)))),
        close: () => socket.close(),
      };
      callers.add(caller);
      return {
        receive(text) {
          if (state === 'silent' || !callers.has(caller)) return;
          try {
            handleFrame(caller, withAddress(decode(text), origin, ORIGIN_PLACEHOLDER));
          } catch (error) {
            console.error('The realtime connection failed', error);
            caller.close();
          }
        },
        leave: () => void callers.delete(caller),
      };
    },

    disconnectAll: closeAll,

    setState(next) {
      // clients get the messages that were sent during "silent" only after a reconnection
      if (next !== 'silent') closeAll();
      state = next;
    },
  };
}

/** `i` is the number of the refused command. Without a number, the client expects no response. */
function refuse(caller: Caller, i: number | undefined, code: number, reason: string) {
  if (i) caller.send({cmd: 'error', i, errorMessage: {code, reason}});
}

/**
 * Replaces the backend's address in URLs of uploads: stored messages contain `ORIGIN_PLACEHOLDER`, and each client uses the
 * address by which it reaches the backend.
 */
const withAddress = (frame: Frame, from: string, to: string): Frame =>
  // replaces within each text, not in the whole JSON: a client can forge its address, and a quotation mark would break
  // the JSON
  JSON.parse(JSON.stringify(frame), (_, value) => (typeof value === 'string' ? value.replaceAll(from, to) : value));
