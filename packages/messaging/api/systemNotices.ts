import {library} from '@/packages/common/cloud/library';
import {msgTypes, NOTIFY_TYPE_COMMENT, NOTIFY_TYPE_LIKE} from '../MessengerConstants';
import {getLastClient} from './RealtimeClientApi';
import type {IMClient} from './realtimeLibrary';
import {sendTypedMessage} from './sending';

const {MSG_REVIEW, MSG_COMMENT, MSG_LIKE, MSG_FAV, MSG_HEARSAY, MSG_SITE} = msgTypes;
const SENT: number[] = [MSG_REVIEW, MSG_COMMENT, MSG_LIKE, MSG_FAV, MSG_HEARSAY, MSG_SITE];

/** The column of `UserNotifyConversation` that contains the id of a user's conversation, by message type. */
const columnOfMessage: {[type: number]: string | undefined} = {[MSG_COMMENT]: 'comment', [MSG_LIKE]: 'like'};
const columnOfNotice: {[type: string]: string | undefined} = {
  [NOTIFY_TYPE_COMMENT]: 'comment',
  [NOTIFY_TYPE_LIKE]: 'like',
};

interface SystemNotice {
  toPeers: string[];
  type: number;
  notificationType: string;
  text: string;
  content: object;
}

/** Finds or creates the user's conversation for notices of this type. */
async function conversationFor(client: IMClient, {toPeers, type, notificationType}: SystemNotice) {
  const AV = await library();
  const [userId] = toPeers;
  const found = await new AV.Query('UserNotifyConversation').equalTo('userId', userId).first();
  const noted = found && columnOfNotice[notificationType];
  if (found && !noted) return undefined;
  const known = noted && (found.get(noted) as string | undefined);
  if (known) return known;
  const {id} = await client.createConversation({members: toPeers, unique: false});
  const column = columnOfMessage[type];
  if (column) {
    const row = found ?? new (AV.Object.extend('UserNotifyConversation'))();
    row.set({userId, [column]: id});
    row.save().catch((error: {code?: number}) => console.debug(error?.code));
  }
  return id;
}

/** Sends a notice from the client. A backend that writes its own notices refuses this. */
export async function sendSystemMsg(notice: SystemNotice): Promise<void> {
  const {type, text, content} = notice;
  if (!SENT.includes(type)) return;
  const client = await getLastClient();
  const conversationId = client && (await conversationFor(client, notice));
  if (conversationId) await sendTypedMessage(client, conversationId, {type, text, attributes: content});
}
