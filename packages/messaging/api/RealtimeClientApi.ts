import {library} from '@/packages/common/cloud/library';
import {reportSessionRefused} from '@/packages/common/cloud/run';
import type {DateInput} from '@/packages/common/dateFormat';
import {toDate} from '@/packages/common/dateFormat';
import {withTimeout} from '@/packages/common/withTimeout';
import {conversationTypes, isNormalMsg} from '../MessengerConstants';
import type {Conversation, MessagePosition} from '../records/Conversation';
import type {Message} from '../records/Message';
import {runMessagingFunction} from './cloudFunctions';
import {pareseConversationList, parseRemoteConversation, parseRemoteMessage, parseRemoteNotification} from './parsers';
import {type RealtimeSettings, RestServerConfig} from './RestServerConfig';
import {
  closeFactory,
  type IMClient,
  realtimeLibrary,
  reconnectOnTimeout,
  trackConnection,
  trackUnread,
} from './realtimeLibrary';
import {messageClasses} from './sending';

const OPENING_TIMEOUT = 30000;

const INVALID_SESSION = 211;

let currentClient: IMClient | undefined;
let lastUser: string | undefined;

/** The client that was opened last. If none could be opened, tries again for the last user. */
export const getLastClient = async () =>
  currentClient ?? (lastUser ? initMessageClient({userId: lastUser}) : undefined);

/** Fetches the signature without which the service refuses the connection. */
async function sign() {
  const AV = await library();
  const token = AV.User.current()?.getSessionToken();
  try {
    return await (AV as any).request({method: 'POST', path: '/rtm/sign', data: {session_token: token}});
  } catch (error: any) {
    // usually a cloud function reports that the session has ended, but a user who only chats calls none
    if (error?.code === INVALID_SESSION) reportSessionRefused();
    throw error;
  }
}

/**
 * The library's options for the service's URL. Without `RTMServers` the library asks `server` for the URL of the
 * realtime service; a local backend is that service itself.
 */
function serviceOptions({serverURL}: RealtimeSettings) {
  const [, scheme, host] = /^(https?):\/\/(.*)$/.exec(serverURL ?? '') ?? [];
  return {server: host, ...(scheme === 'http' && {RTMServers: `ws://${host}`})};
}

/**
 * Opens a user's realtime client with a factory of its own. A factory whose first connection failed never works again,
 * and a shared one would reopen the sessions of closed clients.
 */
export async function initMessageClient({userId}: {userId: string}): Promise<IMClient | undefined> {
  lastUser = userId;
  try {
    const settings = RestServerConfig.getConfig()!;
    const {Realtime} = await realtimeLibrary();
    const classes = await messageClasses();
    const factory = new Realtime({
      appId: settings.appId,
      appKey: settings.appKey,
      region: 'cn',
      noBinary: true,
      pushOfflineMessages: false,
      ...serviceOptions(settings),
    });
    factory.register([...classes.values()]);
    const tracker = trackUnread(factory, userId);
    let client: IMClient | undefined;
    try {
      client = await withTimeout(factory.createIMClient(userId, {signatureFactory: sign}), OPENING_TIMEOUT);
    } finally {
      if (!client) closeFactory(factory);
    }
    if (!client) return undefined;
    trackConnection(client, factory, tracker);
    currentClient = client;
    return client;
  } catch (error) {
    console.debug('error is ', (error as Error)?.message);
    return undefined;
  }
}

interface ConversationsParams {
  client: IMClient;
  userId: string;
  minType?: number;
  maxType?: number;
  lastUpdatedAt?: DateInput;
  limit?: number;
  page?: number;
}

/**
 * Fetches a page of the user's conversations that have messages, newest first. `count` fetches their total number. If
 * that fails, it returns the number up to this page, plus 1 if the page is full and more may follow.
 */
export async function fetchLcConversations({
  client,
  userId,
  minType,
  maxType,
  lastUpdatedAt,
  limit = 40,
  page = 0,
}: ConversationsParams): Promise<{convers: Conversation[]; count: () => Promise<number>}> {
  const AV = await library();
  const asked = client.getQuery().containsMembers([userId]);
  const counted = new AV.Query('_Conversation').containsAll('m', [userId]);
  for (const query of [asked, counted] as (typeof asked)[]) {
    query.exists('lm');
    if (!minType || !maxType) continue;
    if (minType === maxType) query.equalTo('convType', minType);
    else query.greaterThanOrEqualTo('convType', minType).lessThanOrEqualTo('convType', maxType);
    if (lastUpdatedAt) query.lessThan('updatedAt', toDate(lastUpdatedAt));
  }
  asked.limit(limit).descending('updatedAt');
  if (page) asked.skip(page * limit);
  const convers = pareseConversationList(await reconnectOnTimeout(client, () => asked.find()));
  const least = page * limit + convers.length + (convers.length < limit ? 0 : 1);
  return {convers, count: () => counted.count().catch(() => least)};
}

export interface HistoryParams {
  conversationId?: string;
  limit?: number;
  /** With `messageId` and its time `beforeTime`, the page before that message is fetched, otherwise the newest page. */
  messageId?: string;
  beforeTime?: DateInput;
}

export async function fetchLcConversationMessages({
  client,
  conversationId,
  limit = 10,
  messageId,
  beforeTime,
}: HistoryParams & {client?: IMClient}): Promise<Message[]> {
  if (!conversationId) throw {info: 'no convId'};
  if (!client) throw {info: 'no Client'};
  const before = messageId ? {startTime: toDate(beforeTime), startMessageId: messageId} : {};
  return reconnectOnTimeout(client, async () => {
    const conversation = await client.getConversation(conversationId);
    return (await conversation.queryMessages({limit, ...before})).map(parseRemoteMessage);
  });
}

/** Fetches the messages between two times. */
export async function synchronizeConvMsgs({
  client,
  conversationId,
  beforeTime,
  afterTime,
  isNotification,
}: {
  client: IMClient;
  conversationId: string;
  beforeTime: DateInput;
  afterTime: DateInput;
  isNotification?: boolean;
}): Promise<Message[]> {
  const conversation = await client.getConversation(conversationId);
  const found = await conversation.queryMessages({startTime: toDate(beforeTime), endTime: toDate(afterTime)});
  if (isNotification) return found.map(parseRemoteNotification);
  return found.map(parseRemoteMessage).filter(({type}) => isNormalMsg(type));
}

/** Finds or creates the chat of these users. Resolves with undefined if the user is the only member. */
export async function createLcConversation({
  client,
  memberIds,
  convType = conversationTypes.CONV_NORMAL,
}: {
  client: IMClient;
  memberIds: string[];
  convType?: number;
}): Promise<Conversation | undefined> {
  if (!memberIds.some(id => id !== client.id)) return undefined;
  const options = {members: memberIds, convType, unique: true};
  return parseRemoteConversation(await reconnectOnTimeout(client, () => client.createConversation(options)));
}

export const closeRealtimeClient = ({client}: {client: IMClient}) => client.close();

interface Reading {
  client?: IMClient;
  conversationId: string;
  readTo: MessagePosition;
}

/** Marks the messages up to `readTo` as read, on all devices of the user. */
export async function onReadConversation({client, conversationId: id, readTo}: Reading) {
  if (!client) return;
  try {
    // the library's own conversation object would also mark messages that arrived after `readTo`
    const lastMessage = {id: readTo.id, data: '{}'};
    const conversation = await client.parseConversation({id, lastMessageAt: new Date(readTo.time), lastMessage});
    await conversation.read();
    console.debug('对话已标记为已读');
  } catch (error) {
    console.error((error as Error)?.message);
  }
}

/** Fetches the conversations whose notices go to all users. */
export async function fetchUserSystemConversation(
  params: {clientId: string; limit: number},
  client = currentClient,
): Promise<Conversation[]> {
  const ids = await runMessagingFunction('wexaFetchUserSystemConversation', params);
  if (!ids.length || !client) return [];
  return pareseConversationList(await Promise.all(ids.map(id => client.getConversation(id))));
}
