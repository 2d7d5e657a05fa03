import proto from 'leancloud-realtime/proto/message-compiled.js';

const {GenericCommand} = proto.push_server.messages2;

/** A command of the client library or a response, with details in the field of its name, such as `convMessage`. */
export interface Frame {
  cmd: 'session' | 'conv' | 'direct' | 'ack' | 'unread' | 'logs' | 'error' | 'read' | 'echo';
  op?: 'open' | 'opened' | 'close' | 'closed' | 'start' | 'started' | 'query' | 'results';
  /** The number of a command, repeated in the response. Events have none. */
  i?: number;
  peerId?: string;
  sessionMessage?: {
    s?: string;
    t?: number;
    n?: string;
    st?: string;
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
