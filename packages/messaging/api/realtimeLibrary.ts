import type {DateInput} from '@/packages/common/dateFormat';
import {loadOnce} from '@/packages/common/useLoaded';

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
  _open(): Promise<{close(): void}>;
  pause(): void;
  resume(): void;
}

interface Library {
  Realtime: new (options: object) => Factory;
  TypedMessage: new () => RemoteMessage;
  messageType(type: number): (messageClass: unknown) => void;
}

/** Only who is signed in needs it. */
const load = () => import('leancloud-realtime') as unknown as Promise<Library>;

export const realtimeLibrary = () => loadOnce(load);

const factories = new WeakMap<IMClient, Factory>();
const away = new WeakSet<IMClient>();

/** The library keeps the connection of a client that never came to life; this ends it. */
export const hangUp = (factory: Factory): Promise<void> =>
  factory
    ._open()
    .then(connection => connection.close())
    .catch(() => undefined);

/** Remembers by which connection a client speaks, and whether that stands. */
export function watchLine(client: IMClient, factory: Factory) {
  factories.set(client, factory);
  for (const event of ['disconnect', 'offline']) client.on(event, () => away.add(client));
  client.on('reconnect', () => away.delete(client));
}

/** Nothing comes in any more, and nothing counts as received. */
export const pauseLine = (client: IMClient) => factories.get(client)?.pause();
export const resumeLine = (client: IMClient) => factories.get(client)?.resume();

/** Of a client that tries to come back. */
const ENDS = ['reconnect', 'reconnecterror'];

/**
 * Whether the line stands, after some patience. The session is open again only when the client says so; its connection
 * says it too early.
 */
export function isOnLine(client: IMClient, patience: number): Promise<boolean> {
  if (!away.has(client)) return Promise.resolve(true);
  return new Promise(resolve => {
    const end = () => {
      clearTimeout(timer);
      for (const event of ENDS) client.off(event, end);
      resolve(!away.has(client));
    };
    const timer = setTimeout(end, patience);
    for (const event of ENDS) client.on(event, end);
  });
}

const isSilence = (error: unknown) => /^Command Timeout/.test((error as Error | undefined)?.message ?? '');

/**
 * A line may be dead without either end knowing: the library notices it after minutes, and until then each command
 * takes its 20 seconds. After the first one we take a new line.
 */
export async function overLine<T>(client: IMClient, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    if (isSilence(error) && !away.has(client)) {
      pauseLine(client);
      resumeLine(client);
    }
    throw error;
  }
}
