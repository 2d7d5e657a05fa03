import proto from 'leancloud-realtime/proto/message-compiled.js';

const {GenericCommand} = proto.push_server.messages2;

/**
 * A command of the client, its response, or an event. The details are in the field that begins with the value of `cmd`:
 * `convMessage` for "conv". The short names are those of the service's protocol.
 */
export interface Frame {
  cmd: 'session' | 'conv' | 'direct' | 'ack' | 'unread' | 'logs' | 'error' | 'read' | 'echo';
  op?: 'open' | 'opened' | 'close' | 'closed' | 'start' | 'started' | 'query' | 'results';
  /** The number of a command, repeated in its response. Events have no number. */
  i?: number;
  peerId?: string;
  sessionMessage?: {
    /** The signature, made with the time `t` (in milliseconds) and the nonce `n`. */
    s?: string;
    t?: number;
    n?: string;
    /** The token with which the client reconnects after a break. */
    st?: string;
    /** In seconds. */
    stTtl?: number;
    /** The last `notifTime` that the client received. */
    lastUnreadNotifTime?: number;
  };
  convMessage?: {
    m?: string[];
    cid?: string;
    cdate?: string;
    sort?: string;
    limit?: number;
    skip?: number;
    attr?: Json;
    where?: Json;
    results?: Json;
  };
  directMessage?: {cid?: string; msg?: string; dt?: string; id?: string; fromPeerId?: string; timestamp?: number};
  ackMessage?: {uid?: string; t?: number; code?: number; reason?: string};
  logsMessage?: {cid?: string; l?: number; t?: number; mid?: string; tt?: number; logs?: Log[]};
  readMessage?: {convs: {cid: string; mid?: string; timestamp?: number}[]};
  unreadMessage?: {convs: Unread[]; notifTime: number};
  errorMessage?: {code: number; reason: string};
}

interface Json {
  data: string;
}

interface Log {
  msgId: string;
  timestamp: number;
  from: string;
  data: string;
}

interface Unread {
  cid: string;
  unread: number;
  /** The id of the newest unread message, which the next fields describe. */
  mid?: string;
  timestamp?: number;
  from?: string;
  data?: string;
}

export const encode = (frame: Frame): string => new GenericCommand(frame).toBase64();

export const decode = (text: string): Frame => plain(GenericCommand.decode(text).toRaw()) as Frame;

/** Removes fields that aren't set, and converts 64-bit integers to numbers. */
function plain(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(plain);
  if (typeof value !== 'object' || value === null) return value;
  if ('low' in value) return Number(value);
  return Object.fromEntries(
    Object.entries(value)
      .filter(([, field]) => field !== null)
      .map(([name, field]) => [name, plain(field)]),
  );
}
