import type {DateInput} from '@/packages/common/dateFormat';
import {loadOnce} from '@/packages/common/useLoaded';
import {withPatience} from '@/packages/common/withPatience';
import {type Command, UnreadNews} from './unreadNews';

/** A message of the realtime library; one whose kind it doesn't know has only its content. */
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

/** A conversation of the realtime library. */
export interface RemoteConversation {
  id: string;
  members?: string[];
  unreadMessagesCount?: number;
  /** Custom fields stand beside the others. */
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

/** A user's end of the line. */
export interface IMClient {
  id: string;
  close(): Promise<void>;
  getConversation(id: string): Promise<RemoteConversation>;
  /** Those that are gone are missing in their places. */
  getConversations(ids: string[]): Promise<(RemoteConversation | null)[]>;
  /** Makes one without asking the service. */
  parseConversation(fields: object): Promise<RemoteConversation>;
  /** Who of these is on the line. */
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
  /** Not part of what the library offers; answers the connection that it has. */
  _open(): Promise<{close(): void; on(event: 'message', hear: (command: Command) => void): void}>;
  pause(): void;
  resume(): void;
  /** Fails unless it waits for its next try. */
  retry(): void;
}

interface Library {
  Realtime: new (options: object) => Factory;
  TypedMessage: new () => RemoteMessage;
  messageType(type: number): (messageClass: unknown) => void;
}

/** Only who is signed in needs it. */
const load = () => import('leancloud-realtime') as unknown as Promise<Library>;

export const realtimeLibrary = () => loadOnce(load);

interface Line {
  factory: Factory;
  news: UnreadNews;
  /** How often it has come back. */
  returns: number;
  isAway: boolean;
  /** A new connection is being made. */
  isOpening: boolean;
}

const lines = new WeakMap<IMClient, Line>();

/** The library keeps the connection of a client that never came to life, or couldn't be closed; this ends it. */
export const hangUp = (factory: Factory): Promise<void> =>
  factory
    ._open()
    .then(connection => connection.close())
    .catch(() => undefined);

/** Hears from the first word on what a client is told: its first news may come before the client itself. */
export function hearNews(factory: Factory, userId: string): UnreadNews {
  const news = new UnreadNews(userId);
  factory._open().then(
    connection => connection.on('message', news.hear),
    () => undefined,
  );
  return news;
}

/** Remembers by which connection a client speaks, and whether that stands. */
export function watchLine(client: IMClient, factory: Factory, news: UnreadNews) {
  const line: Line = {factory, news, returns: 0, isAway: false, isOpening: false};
  lines.set(client, line);
  const change = (changes: Partial<Line>) => () => void Object.assign(line, changes);
  for (const event of ['disconnect', 'offline']) client.on(event, change({isAway: true}));
  client.on('retry', change({isOpening: true}));
  client.on('schedule', change({isOpening: false}));
  client.on('reconnect', () => {
    line.returns += 1;
    line.isAway = false;
    line.isOpening = false;
  });
}

export const hangUpLine = (client: IMClient) => hangUp(lines.get(client)!.factory);
export const newsOf = (client: IMClient) => lines.get(client)!.news;

/** The library makes a second connection for a client that is paused meanwhile, and then loses both. */
export const isOpening = (client: IMClient) => Boolean(lines.get(client)?.isOpening);

const isAway = (client: IMClient) => Boolean(lines.get(client)?.isAway);

/** Nothing comes in any more, and nothing counts as received. */
export const pauseLine = (client: IMClient) => lines.get(client)?.factory.pause();
export const resumeLine = (client: IMClient) => lines.get(client)?.factory.resume();

/** Somebody is there: after several tries the library would wait for minutes. */
function retryLine(client: IMClient) {
  try {
    lines.get(client)?.factory.retry();
  } catch {
    // it is on its way, or has to stay away
  }
}

/** Of a client that tries to come back. */
const ENDS = ['reconnect', 'reconnecterror', 'close'];

/**
 * Whether the line stands, after some patience. The session is open again only when the client says so; its connection
 * says it too early.
 */
export function isOnLine(client: IMClient, patience: number): Promise<boolean> {
  if (!isAway(client)) return Promise.resolve(true);
  return new Promise(resolve => {
    const end = () => {
      clearTimeout(timer);
      for (const event of ENDS) client.off(event, end);
      resolve(!isAway(client));
    };
    const timer = setTimeout(end, patience);
    for (const event of ENDS) client.on(event, end);
    retryLine(client);
  });
}

const isSilence = (error: unknown) => /^Command Timeout/.test((error as Error | undefined)?.message ?? '');

/**
 * A line may be dead without either end knowing: the library notices it after minutes, and until then each command
 * takes its 20 seconds. After the first one we take a new line.
 */
export async function overLine<T>(client: IMClient, work: () => Promise<T>): Promise<T> {
  const renew = renewal(client);
  try {
    return await work();
  } catch (error) {
    if (isSilence(error)) renew();
    throw error;
  }
}

/** How to replace the connection that a client has now. One that has come since is left alone: it may be sending. */
function renewal(client: IMClient) {
  const returns = lines.get(client)?.returns;
  return () => {
    if (isAway(client) || lines.get(client)?.returns !== returns) return;
    pauseLine(client);
    resumeLine(client);
  };
}

/** Somebody is there again, who may only wait: he asks for nothing that would show whether the line is dead. */
export async function checkLine(client: IMClient) {
  if (isAway(client)) {
    retryLine(client);
    return;
  }
  const renew = renewal(client);
  const isAnswered = () => true;
  if (!(await withPatience(client.ping([client.id]).then(isAnswered, isAnswered)))) renew();
}
