import {List, Map} from 'immutable';
import {timeOf} from '@/packages/common/dateFormat';
import {isPlainObject} from '@/packages/common/reuseEqual';
import {isObject, number, parse, text} from '@/packages/common/schemas';
import {conversationTypes, isMediaMsg, msgStatus} from '../MessengerConstants';
import {Conversation} from '../records/Conversation';
import {Message, messageAttributes} from '../records/Message';
import {gmtTextOf} from '../records/times';
import type {RemoteConversation, RemoteMessage} from './realtimeLibrary';

const fieldsOf = (value: unknown) => (isObject(value) ? value : {});

/** Converts a received message. Another user's client has written it, so its fields may have any type. */
function messageFrom(remote: RemoteMessage, body: {type?: unknown; text?: unknown; attributes?: unknown}): Message {
  const type = parse(number, body.type);
  const attributes = messageAttributes(body.attributes);
  const mediaId = attributes.get('mediaId');
  const time = remote.timestamp ? timeOf(remote.timestamp) : undefined;
  return new Message({
    id: remote.id,
    from: remote.from,
    conversation: remote.cid,
    timestamp: gmtTextOf(remote.timestamp),
    time,
    status: msgStatus.MSG_SEND_SUCCESSED,
    type,
    text: parse(text, body.text),
    attributes: isMediaMsg(type) && mediaId ? attributes.set('uri', mediaId) : attributes,
  });
}

export function parseRemoteMessage(remote: RemoteMessage): Message {
  const {content} = remote;
  if (!isObject(content)) return messageFrom(remote, remote);
  return messageFrom(remote, {
    type: content._lctype ?? content.type,
    text: content._lctext ?? content.text,
    attributes: content._lcattrs ?? content.attrs,
  });
}

/** Parses a notice, whose fields have other names than those of a chat message. */
export function parseRemoteNotification(remote: RemoteMessage): Message {
  const {type, text: words, attrs} = fieldsOf(remote.content);
  return messageFrom(remote, {type, text: words, attributes: attrs});
}

/** The fields that every conversation has. All others are custom fields. */
const OWN_FIELDS = [
  ...['id', 'members', 'lastMessageAt', 'lastDeliveredAt', 'lastReadAt', 'lastMessage', 'unreadMessagesCount'],
  ...['creator', 'system', 'transient', 'createdAt', 'updatedAt', 'name', 'unique', 'muted', 'mutedMembers'],
];

export function parseRemoteConversation(remote: RemoteConversation, withUnread = false): Conversation {
  const {id, members, name, system, lastMessageAt, createdAt, updatedAt, ...rest} = remote.toFullJSON();
  const custom = Object.fromEntries(Object.entries(rest).filter(([field]) => !OWN_FIELDS.includes(field)));
  return new Conversation({
    id,
    name: parse(text, name),
    members: List<string>(members),
    lastMessageAt: gmtTextOf(lastMessageAt),
    createdAt: gmtTextOf(createdAt),
    updatedAt: gmtTextOf(updatedAt),
    unreadCount: withUnread ? (remote.unreadMessagesCount ?? 0) : 0,
    system: Boolean(system),
    loadMoreMaxTime: gmtTextOf(createdAt),
    type: parse(text, custom.type),
    convType: parse(number, custom.convType),
    attributes: Map<string, any>({...(isPlainObject(custom.attrs) ? custom.attrs : {}), ...custom}),
  });
}

/** Parses conversations, except those of groups without a `groupType`. */
export const pareseConversationList = (
  conversations: readonly (RemoteConversation | undefined | null)[],
  withUnread = false,
): Conversation[] =>
  conversations
    .flatMap(remote => (remote ? parseRemoteConversation(remote, withUnread) : []))
    .filter(
      ({convType, attributes}) =>
        (convType !== undefined && convType < conversationTypes.CONV_GROUP_TO_PEER) || attributes.get('groupType'),
    );
