import {library} from '@/packages/common/cloud/library';
import {tellSessionMissed} from '@/packages/common/cloud/run';
import type {DateInput} from '@/packages/common/dateFormat';
import {toDate} from '@/packages/common/dateFormat';
import {withPatience} from '@/packages/common/withPatience';
import {conversationTypes, isNormalMsg} from '../MessengerConstants';
import type {Conversation, Place} from '../records/Conversation';
import type {Message} from '../records/Message';
import {messagingFunction} from './cloudFunctions';
import {pareseConversationList, parseRemoteConversation, parseRemoteMessage, parseRemoteNotification} from './parsers';
import {type RealtimeSettings, RestServerConfig} from './RestServerConfig';
import {hangUp, hearNews, type IMClient, overLine, realtimeLibrary, watchLine} from './realtimeLibrary';
import {messageClasses} from './sending';

const FIRST_ANSWER = 30000;

const INVALID_SESSION = 211;

let currentClient: IMClient | undefined;
let lastUser: string | undefined;

/** The client that was made last, or another one for its user. */
export const anyClient = async () => currentClient ?? (lastUser ? initMessageClient({userId: lastUser}) : undefined);

/** Proves to the service that this user may open the line. */
async function sign() {
  const AV = await library();
  const token = AV.User.current()?.getSessionToken();
  try {
    return await (AV as any).request({method: 'POST', path: '/rtm/sign', data: {session_token: token}});
  } catch (error: any) {
    // who only chats calls no function that would be refused
    if (error?.code === INVALID_SESSION) tellSessionMissed();
    throw error;
  }
}

/** Where the service is; a local one answers at the backend's own address. */
function placeOf({serverURL}: RealtimeSettings) {
  const [, scheme, host] = /^(https?):\/\/(.*)$/.exec(serverURL ?? '') ?? [];
  return {server: host, ...(scheme === 'http' && {RTMServers: `ws://${host}`})};
}

/**
 * Opens a user's line. Each has a connection of his own: one whose first try failed never comes to life, and in a shared
 * one a client that was closed opens its session again.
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
      ...placeOf(settings),
    });
    factory.register([...classes.values()]);
    const news = hearNews(factory, userId);
    let client: IMClient | undefined;
    try {
      client = await withPatience(factory.createIMClient(userId, {signatureFactory: sign}), FIRST_ANSWER);
    } finally {
      if (!client) hangUp(factory);
    }
    if (!client) return undefined;
    watchLine(client, factory, news);
    currentClient = client;
    return client;
  } catch (error) {
    console.debug('error is ', (error as Error)?.message);
    return undefined;
  }
}

interface ConversationsAsked {
  client: IMClient;
  userId: string;
  minType?: number;
  maxType?: number;
  lastUpdatedAt?: DateInput;
  limit?: number;
  page?: number;
}

/**
 * The conversations of a user that were spoken in, newest first, and the question how many there are. Where that is left
 * open there is one more than came, if there can be.
 */
export async function fetchLcConversations({
  client,
  userId,
  minType,
  maxType,
  lastUpdatedAt,
  limit = 40,
  page = 0,
}: ConversationsAsked): Promise<{convers: Conversation[]; count: () => Promise<number>}> {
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
  const convers = pareseConversationList(await overLine(client, () => asked.find()));
  const least = page * limit + convers.length + (convers.length < limit ? 0 : 1);
  return {convers, count: () => counted.count().catch(() => least)};
}

export interface HistoryAsked {
  conversationId?: string;
  limit?: number;
  /** The page before this message and its time; without them the newest. */
  messageId?: string;
  beforeTime?: DateInput;
}

export async function fetchLcConversationMessages({
  client,
  conversationId,
  limit = 10,
  messageId,
  beforeTime,
}: HistoryAsked & {client?: IMClient}): Promise<Message[]> {
  if (!conversationId) throw {info: 'no convId'};
  if (!client) throw {info: 'no Client'};
  const before = messageId ? {startTime: toDate(beforeTime), startMessageId: messageId} : {};
  return overLine(client, async () => {
    const conversation = await client.getConversation(conversationId);
    return (await conversation.queryMessages({limit, ...before})).map(parseRemoteMessage);
  });
}

/** What was said between two times. */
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

/** The chat of these people, the one they have or a new one; nobody talks to himself. */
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
  return parseRemoteConversation(await overLine(client, () => client.createConversation(options)));
}

export const closeRealtimeClient = ({client}: {client: IMClient}) => client.close();

interface Reading {
  client?: IMClient;
  conversationId: string;
  readTo: Place;
}

/** Its messages up to this one count as read, on all devices. */
export async function onReadConversation({client, conversationId: id, readTo}: Reading) {
  if (!client) return;
  try {
    // the library's own conversation would be read up to whatever has come in since
    const lastMessage = {id: readTo.id, data: '{}'};
    const conversation = await client.parseConversation({id, lastMessageAt: new Date(readTo.time), lastMessage});
    await conversation.read();
    console.debug('对话已标记为已读');
  } catch (error) {
    console.error((error as Error)?.message);
  }
}

/** The conversations that the service leads with everybody. */
export async function fetchUserSystemConversation(
  params: {clientId: string; limit: number},
  client = currentClient,
): Promise<Conversation[]> {
  const ids = await messagingFunction('wexaFetchUserSystemConversation', params);
  if (!ids.length || !client) return [];
  return pareseConversationList(await Promise.all(ids.map(id => client.getConversation(id))));
}
