import {cloudFile} from '@/packages/common/cloud/files';
import {getClientInfo} from '@/packages/common/cloud/run';
import {msgStatus, msgTypes} from '../MessengerConstants';
import type {Message, MsgStatus} from '../records/Message';
import {locateFile} from './localFiles';
import {parseRemoteMessage} from './parsers';
import {type IMClient, type RemoteMessage, realtimeLibrary, reconnectOnTimeout} from './realtimeLibrary';

/** A chat message to be sent. */
export interface ChatPayload {
  conversationId: string;
  type: number;
  text: string;
  /** `localUri` is the file's path on the device. */
  attributes?: {[name: string]: any};
  fileName?: string;
  duration?: number;
  senderNickname?: string;
  senderId?: string;
  /** Only for a message that is sent again. */
  msgId?: string;
}

export interface SendingPayload extends ChatPayload {
  client: IMClient;
  /** The message's own id. The service doesn't store a second message with the same id. */
  msgId: string;
  uploading(): void;
  onprogress(progress: {percent?: number}): void;
  uploadSuccess(addresses: {[name: string]: string}): void;
  sending(): void;
}

/** Thrown if a message couldn't be sent. `code` becomes the status of the message. */
export class SendFailure extends Error {
  constructor(readonly code: MsgStatus) {
    super('message not sent');
  }
}

const {MSG_TEXT, MSG_IMAGE, MSG_AUDIO, MSG_VIDEO, MSG_NOTE_WB, MSG_LIVE_SESSION} = msgTypes;
const {MSG_REVIEW, MSG_COMMENT, MSG_LIKE, MSG_FAV, MSG_HEARSAY, MSG_SITE, MSG_SYSTEM} = msgTypes;

const REGISTERED = [
  ...[MSG_TEXT, MSG_IMAGE, MSG_AUDIO, MSG_VIDEO, MSG_NOTE_WB, MSG_LIVE_SESSION],
  ...[MSG_REVIEW, MSG_COMMENT, MSG_LIKE, MSG_FAV, MSG_HEARSAY, MSG_SITE, MSG_SYSTEM],
];

type MessageClass = new () => RemoteMessage;
let made: Map<number, MessageClass> | undefined;

/** The library's class for each message type. */
export async function messageClasses(): Promise<Map<number, MessageClass>> {
  const {TypedMessage, messageType} = await realtimeLibrary();
  made ??= new Map(
    REGISTERED.map(type => {
      const Kind = class extends TypedMessage {};
      messageType(type)(Kind);
      return [type, Kind];
    }),
  );
  return made;
}

async function upload(
  {fileName, localUri}: {fileName?: string; localUri: string},
  onprogress: SendingPayload['onprogress'],
): Promise<string> {
  const file = await cloudFile({fileUri: await locateFile(localUri), fileName, platform: getClientInfo().platform});
  const saved = await file.save({onprogress} as object);
  return saved.url();
}

export async function sendTypedMessage(
  client: IMClient,
  conversationId: string,
  {type, text, attributes, id}: {type: number; text: string; attributes: object; id?: string},
): Promise<Message> {
  const classes = await messageClasses();
  const message = new (classes.get(type) ?? classes.get(MSG_TEXT)!)();
  Object.assign(message, {text, attributes, id});
  const conversation = await client.getConversation(conversationId);
  return parseRemoteMessage(await conversation.send(message));
}

/** For each message type with files, the function that uploads them. */
const uploaders: {[type: number]: (payload: SendingPayload) => Promise<{[name: string]: unknown}>} = {
  [MSG_IMAGE]: uploadOne,
  [MSG_AUDIO]: uploadOne,
  [MSG_VIDEO]: uploadOne,
  [MSG_NOTE_WB]: uploadNote,
};

async function uploadOne({type, attributes, fileName, duration, ...payload}: SendingPayload) {
  const localUri = attributes?.localUri;
  if (!localUri) throw new SendFailure(msgStatus.MSG_SEND_FAILED);
  payload.uploading();
  const uri = await upload({fileName, localUri}, payload.onprogress);
  payload.uploadSuccess({uri});
  return {mediaId: uri, ...(type !== MSG_IMAGE && {duration: duration ?? attributes?.duration})};
}

const NOTE_FILES = [
  {address: 'audUri', prefix: 'aud', before: 0},
  {address: 'wbUri', prefix: 'wb', before: 33},
  {address: 'courseUri', prefix: 'course', before: 66},
];

async function uploadNote({attributes, ...payload}: SendingPayload) {
  if (!attributes) throw new SendFailure(msgStatus.MSG_SEND_FAILED);
  payload.uploading();
  const addresses: {[name: string]: string} = {};
  for (const {address, prefix, before} of NOTE_FILES) {
    const file = {fileName: attributes[`${prefix}LocalName`], localUri: attributes[`${prefix}LocalAddress`]};
    addresses[address] = await upload(file, ({percent = 0}) => payload.onprogress({percent: percent / 3 + before}));
  }
  payload.uploadSuccess(addresses);
  const {whiteboardId, forReadyTime, courseLocalName} = attributes;
  return {...addresses, noteWbId: courseLocalName.split('/')[0], whiteboardId, forReadyTime};
}

/** Uploads the files of a chat message and then sends it. Rejects with a `SendFailure`. */
export async function sendLcTypeMessage(payload: SendingPayload): Promise<Message> {
  const {client, conversationId, type, text, msgId} = payload;
  const send = (kind: number, attributes: object) =>
    reconnectOnTimeout(client, () =>
      sendTypedMessage(client, conversationId, {
        type: kind,
        text,
        attributes: {...attributes, localId: msgId},
        id: msgId,
      }),
    );
  const failsAs = (code: MsgStatus) => (error: unknown) => {
    throw error instanceof SendFailure ? error : new SendFailure(code);
  };

  if (type === MSG_LIVE_SESSION) {
    return send(type, {...payload.attributes}).catch(failsAs(msgStatus.MSG_SEND_FAILED));
  }
  const sender = {senderNickname: payload.senderNickname ?? '', senderId: payload.senderId ?? ''};
  const uploadFiles = uploaders[type];
  if (!uploadFiles) {
    payload.sending();
    return send(MSG_TEXT, sender).catch(failsAs(msgStatus.MSG_SEND_FAILED));
  }
  try {
    const attributes = await uploadFiles(payload);
    payload.sending();
    return await send(type, {...attributes, ...sender});
  } catch (error) {
    return failsAs(msgStatus.MSG_UPLOAD_FAILED)(error);
  }
}
