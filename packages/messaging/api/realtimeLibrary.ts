import type {DateInput} from '@/packages/common/dateFormat';
import {loadOnce} from '@/packages/common/useLazyModule';
import {withTimeout} from '@/packages/common/withTimeout';
import {type ServiceCommand, UnreadTracker} from './unreadTracker';

/** A message of the realtime library. If its type isn't registered, only `content` is set. */
export interface RemoteMessage {
  id?: string;
  from?: string;
  cid?: string;
  timestamp?: DateInput;
  content?: unknown;
  type?: number;
  text?: string;
  attributes?: {[name: string]: any};
}

export interface RemoteConversation {
  id: string;
  members?: string[];
  unreadMessagesCount?: number;
  /** Standard and custom fields in one object. */
  toFullJSON(): {[field: string]: any};
  send(message: RemoteMessage): Promise<RemoteMessage>;
  read(): Promise<unknown>;
  queryMessages(options: {
    limit?: number;
    startTime?: Date;
    startMessageId?: string;
    endTime?: Date;
  }): Promise<RemoteMessage[]>;
}

interface ConversationQuery {
  exists(key: string): this;
  equalTo(key: string, value: unknown): this;
  greaterThanOrEqualTo(key: string, value: unknown): this;
  lessThanOrEqualTo(key: string, value: unknown): this;
  lessThan(key: string, value: unknown): this;
  containsMembers(ids: string[]): this;
  containedIn(key: string, values: string[]): this;
  limit(count: number): this;
  skip(count: number): this;
  descending(key: string): this;
  find(): Promise<RemoteConversation[]>;
}

/** A client of the realtime service, which belongs to one user. */
export interface IMClient {
  id: string;
  close(): Promise<void>;
  getConversation(id: string): Promise<RemoteConversation>;
  /** Conversations that no longer exist are null. */
  getConversations(ids: string[]): Promise<(RemoteConversation | null)[]>;
  /** Makes a conversation object without a request. */
  parseConversation(fields: object): Promise<RemoteConversation>;
  /** Resolves with the ids of those users who are connected. */
  ping(ids: string[]): Promise<string[]>;
  createConversation(options: {
    members: string[];
    unique?: boolean;
    [field: string]: unknown;
  }): Promise<RemoteConversation>;
  getQuery(): ConversationQuery;
  on(event: string, listener: (...told: any[]) => void): this;
  off(event: string, listener?: (...told: any[]) => void): this;
}

interface Factory {
  createIMClient(
    userId: string,
    options: {signatureFactory: () => Promise<{signature: string; timestamp: number; nonce: string}>},
  ): Promise<IMClient>;
  register(classes: unknown[]): void;
  /** Private in the library. Resolves with its current connection. */
  _open(): Promise<{close(): void; on(event: 'message', hear: (command: ServiceCommand) => void): void}>;
  pause(): void;
  resume(): void;
  /** Throws unless the library is waiting for its next reconnect. */
  retry(): void;
}

interface Library {
  Realtime: new (options: object) => Factory;
  TypedMessage: new () => RemoteMessage;
  messageType(type: number): (messageClass: unknown) => void;
}

/** Loaded late, because only signed-in users need it. */
const load = () => import('leancloud-realtime') as unknown as Promise<Library>;

export const realtimeLibrary = () => loadOnce(load);

interface Connection {
  factory: Factory;
  unreadTracker: UnreadTracker;
  reconnectCount: number;
  isDisconnected: boolean;
  /** The library is trying to reconnect. */
  isReconnecting: boolean;
}

const connections = new WeakMap<IMClient, Connection>();

/** Ends the connection of a client that couldn't be opened or closed. The library itself would keep it open. */
export const closeFactory = (factory: Factory): Promise<void> =>
  factory
    ._open()
    .then(connection => connection.close())
    .catch(() => undefined);

/**
 * Counts the unread messages of a connection from its beginning, because the service may report them before the client
 * is ready.
 */
export function trackUnread(factory: Factory, userId: string): UnreadTracker {
  const tracker = new UnreadTracker(userId);
  factory._open().then(
    connection => connection.on('message', tracker.onCommand),
    () => undefined,
  );
  return tracker;
}

/** Records a client's connection and its state. */
export function trackConnection(client: IMClient, factory: Factory, tracker: UnreadTracker) {
  const connection: Connection = {
    factory,
    unreadTracker: tracker,
    reconnectCount: 0,
    isDisconnected: false,
    isReconnecting: false,
  };
  connections.set(client, connection);
  const change = (changes: Partial<Connection>) => () => void Object.assign(connection, changes);
  for (const event of ['disconnect', 'offline']) client.on(event, change({isDisconnected: true}));
  client.on('retry', change({isReconnecting: true}));
  client.on('schedule', change({isReconnecting: false}));
  client.on('reconnect', () => {
    connection.reconnectCount += 1;
    connection.isDisconnected = false;
    connection.isReconnecting = false;
  });
}

export const closeConnection = (client: IMClient) => closeFactory(connections.get(client)!.factory);
export const unreadTrackerOf = (client: IMClient) => connections.get(client)!.unreadTracker;

/**
 * Whether the library is trying to reconnect. If a client is paused during that, the library opens a second connection
 * and loses both.
 */
export const isReconnecting = (client: IMClient) => Boolean(connections.get(client)?.isReconnecting);

export const isDisconnected = (client: IMClient) => Boolean(connections.get(client)?.isDisconnected);

/** Disconnects until `resumeConnection`. No messages are received meanwhile, and the service keeps them as unread. */
export const pauseConnection = (client: IMClient) => connections.get(client)?.factory.pause();
export const resumeConnection = (client: IMClient) => connections.get(client)?.factory.resume();

/**
 * Reconnects at once. After several tries the library would wait for minutes, which is too long for a user who is
 * waiting.
 */
function retryConnection(client: IMClient) {
  try {
    connections.get(client)?.factory.retry();
  } catch {
    // the library is already reconnecting, or is paused
  }
}

/** The events with which a reconnect ends. */
const ENDS = ['reconnect', 'reconnecterror', 'close'];

/**
 * Whether a client is connected, after waiting at most `patience` milliseconds for a reconnect. Listens to the client,
 * because its connection reports a reconnect before the session is open.
 */
export function waitUntilConnected(client: IMClient, patience: number): Promise<boolean> {
  if (!isDisconnected(client)) return Promise.resolve(true);
  return new Promise(resolve => {
    const end = () => {
      clearTimeout(timer);
      for (const event of ENDS) client.off(event, end);
      resolve(!isDisconnected(client));
    };
    const timer = setTimeout(end, patience);
    for (const event of ENDS) client.on(event, end);
    retryConnection(client);
  });
}

const isTimeout = (error: unknown) => /^Command Timeout/.test((error as Error | undefined)?.message ?? '');

/**
 * Runs a command, and replaces the connection if the service doesn't respond. The library takes minutes to notice a
 * dead connection, and until then every command would take 20 seconds to fail.
 */
export async function reconnectOnTimeout<T>(client: IMClient, work: () => Promise<T>): Promise<T> {
  const renew = reconnectorOf(client);
  try {
    return await work();
  } catch (error) {
    if (isTimeout(error)) renew();
    throw error;
  }
}

/**
 * Returns a function that replaces the client's connection, unless a reconnect has already replaced it since: the new
 * connection may be sending.
 */
function reconnectorOf(client: IMClient) {
  const countBefore = connections.get(client)?.reconnectCount;
  return () => {
    if (isDisconnected(client) || connections.get(client)?.reconnectCount !== countBefore) return;
    pauseConnection(client);
    resumeConnection(client);
  };
}

/**
 * Tests the connection when the user returns, and replaces a dead one. A user who only waits for messages sends no
 * command that would show that the connection is dead.
 */
export async function checkConnection(client: IMClient) {
  if (isDisconnected(client)) {
    retryConnection(client);
    return;
  }
  const renew = reconnectorOf(client);
  const isAnswered = () => true;
  if (!(await withTimeout(client.ping([client.id]).then(isAnswered, isAnswered)))) renew();
}
