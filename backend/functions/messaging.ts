import {conversationTypes, type NotifyType, type ServiceDesk} from '@/packages/common/contract/messaging';
import {type Context, requireSelf} from '../context';
import {fail} from '../errors';
import {announcements} from '../notices/notices';
import {distinct} from '../paging';
import {conversationsOf, messagesIn, postMessage, textMessage} from '../realtime/conversations';
import {dayOf, today} from '../times';
import type {Handlers} from './handlers';

declare module '../database' {
  interface Tables {
    ServiceDesk: {type: ServiceDesk; user: string; greeting: string};
  }
}

const deskOf = ({db}: Context, type: ServiceDesk) => db.first('ServiceDesk', {type}) ?? fail(101, '客服暂时不在');

function mute({db, requireMe}: Context, change: (muted: NotifyType[]) => NotifyType[]) {
  const {objectId: userId} = requireMe();
  const existing = db.first('MuteNotify', {userId});
  const notifyTypes = distinct(change(existing?.notifyTypes ?? []));
  if (existing) db.update('MuteNotify', existing.objectId, {notifyTypes});
  else db.create('MuteNotify', {userId, notifyTypes});
  return {};
}

export const messagingFunctions = {
  /** Stores only the latest device of each user, and only the latest user of each device. */
  wexaUpdateDeviceToken({userId, devicesToken, installationId, devicesType}, context) {
    requireSelf(context, userId);
    const {db} = context;
    for (const match of [{userId}, {devicesToken}, {installationId}]) db.removeAll('DevicesToken', match);
    db.create('DevicesToken', {devicesToken, installationId, devicesType, userId});
    return {};
  },

  wexaFetchUserSystemConversation({clientId, limit}, context) {
    const {objectId} = requireSelf(context, clientId);
    const withMessages = conversationsOf(context.db, objectId).filter(({sys, lm}) => sys && lm);
    return withMessages.slice(0, limit).map(conversation => conversation.objectId);
  },

  wexaGetMessageServerUserId({type}, context) {
    const {objectId: userId, nickname} = context.db.getOrThrow('_User', deskOf(context, type).user);
    return {userId, nickname};
  },

  /** Sends the service desk's greeting, but only once a day: the client calls this whenever the chat is opened. */
  wexaSendNormalMSg({userId, convId, type}, context) {
    const {db} = context;
    const {objectId} = requireSelf(context, userId);
    const {user, greeting} = deskOf(context, type);
    const chat = db.getOrThrow('_Conversation', convId);
    if (chat.convType !== conversationTypes.CONV_NORMAL || !chat.m.includes(objectId) || !chat.m.includes(user))
      fail(403);
    const isGreeted = messagesIn(db, convId).some(({from, createdAt}) => from === user && dayOf(createdAt) === today());
    if (!isGreeted) postMessage(db, chat, {from: user, content: textMessage(db.getOrThrow('_User', user), greeting)});
    return {};
  },

  wexaFetchMuteNotifyTypes: (_, {db, requireMe}) => ({
    data: db.first('MuteNotify', {userId: requireMe().objectId})?.notifyTypes ?? [],
  }),

  wexaSetMuteNotifyType: ({notifyTypes}, context) => mute(context, muted => [...muted, ...notifyTypes]),

  wexaRemoveNotifyTypes: ({notifyTypes}, context) =>
    mute(context, muted => muted.filter(type => !notifyTypes.includes(type))),

  wexaReadBroadCastMessage({userId, messageIds}, context) {
    requireSelf(context, userId);
    const {db} = context;
    const seen = new Set(db.find('ReadBroadcast', {userId}).map(({message}) => message));
    for (const {objectId: message} of announcements(db)) {
      if (messageIds.includes(message) && !seen.has(message)) db.create('ReadBroadcast', {userId, message});
    }
    return {};
  },
} satisfies Handlers;
