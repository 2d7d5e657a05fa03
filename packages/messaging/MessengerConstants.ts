import {
  CHAT_MESSAGE_TYPES,
  groupNotificationTypes,
  msgTypes,
  type NotifyType,
} from '@/packages/common/contract/messaging';

export {
  conversationTypes,
  groupNotificationTypes,
  msgTypes,
  notifyStaticLikeType,
} from '@/packages/common/contract/messaging';

/** The progress of sending a message. */
export const msgStatus = {
  MSG_CREATED: 0,
  MSG_SENDING: 1,
  MSG_SEND_SUCCESSED: 2,
  MSG_SEND_FAILED: 3,
  MSG_UPLOADING: 4,
  MSG_UPLOAD_SUCCESSED: 5,
  MSG_UPLOAD_FAILED: 6,
} as const;

export const sessionMessageStatus = {
  SESSION_CREATED: 1,
  SESSION_ING: 2,
  SESSION_PAUSED: 3,
  SESSION_END_WAITING: 4,
  SESSION_REJECTED: 101,
  SESSION_CANCELED: 102,
  SESSION_ENDED: 103,
} as const;

export const sessionOperationCode = {
  SESSION_CREATE_REQUEST: 1,
  SESSION_NOTICE: 2,
  SESSION_CREATE_ACCEPT: 3,
  SESSION_PAUSE: 4,
  SESSION_CREATE_REJECT: 5,
  SESSION_CREATE_CANCEL: 6,
  SESSION_END_REQUEST: 7,
  SESSION_END_CANCEL: 8,
  SESSION_END_REJECT: 9,
  SESSION_END_ACCEPT: 10,
} as const;

export const IMClientStatus = {
  INITIAL: 0,
  OFFLINE: 1,
  DISCONNECT: 2,
  CREATED: 3,
  ONLINE: 4,
  RECONNECT: 5,
} as const;

export const NOTIFY_TYPE_REVIEW = 'NOTIFY_TYPE_REVIEW' satisfies NotifyType;
export const NOTIFY_TYPE_COMMENT = 'NOTIFY_TYPE_COMMENT' satisfies NotifyType;
export const NOTIFY_TYPE_LIKE = 'NOTIFY_TYPE_LIKE' satisfies NotifyType;
export const NOTIFY_TYPE_FAV = 'NOTIFY_TYPE_FAV' satisfies NotifyType;
export const NOTIFY_TYPE_HEARSAY = 'NOTIFY_TYPE_HEARSAY' satisfies NotifyType;
export const NOTIFY_TYPE_SITE = 'NOTIFY_TYPE_SITE' satisfies NotifyType;
export const NOTIFY_TYPE_SYSTEM = 'NOTIFY_TYPE_SYSTEM' satisfies NotifyType;
export const NOTIFY_TYPE_ANNOUNCEMENT = 'NOTIFY_TYPE_ANNOUNCEMENT' satisfies NotifyType;
export const NOTIFY_TYPE_RATOUT = 'NOTIFY_TYPE_RATOUT' satisfies NotifyType;
export const NOTIFY_TYPE_FOLLOW = 'NOTIFY_TYPE_FOLLOW' satisfies NotifyType;
export const NOTIFY_TYPE_STATUS = 'NOTIFY_TYPE_STATUS' satisfies NotifyType;

const isOneOf =
  (...known: number[]) =>
  (value: number | undefined) =>
    known.includes(value as number);

const {MSG_IMAGE, MSG_AUDIO, MSG_VIDEO, MSG_NOTE_WB, MSG_LIVE_SESSION} = msgTypes;
const {MSG_REVIEW, MSG_COMMENT, MSG_LIKE, MSG_FAV, MSG_HEARSAY, MSG_SITE, MSG_SYSTEM} = msgTypes;

/** Whether messages of this type are sent by users to each other. */
export const isNormalMsg = isOneOf(...CHAT_MESSAGE_TYPES);
/** Whether messages of this type have a file. */
export const isMediaMsg = isOneOf(MSG_IMAGE, MSG_AUDIO, MSG_VIDEO, MSG_NOTE_WB);
/** Whether messages of this type are notices. */
export const isNotification = isOneOf(MSG_REVIEW, MSG_COMMENT, MSG_LIKE, MSG_FAV, MSG_HEARSAY, MSG_SITE, MSG_SYSTEM);
export const isSessionMessage = isOneOf(MSG_LIVE_SESSION);
export const isSessionEnded = isOneOf(
  sessionMessageStatus.SESSION_REJECTED,
  sessionMessageStatus.SESSION_CANCELED,
  sessionMessageStatus.SESSION_ENDED,
);
/**
 * Whether a group's notice is a broadcast, or an application to join or contribute. The list of notices leaves these
 * out, because they have pages of their own.
 */
export const isGroupReviewNotification = isOneOf(
  groupNotificationTypes.MEMBER_APPLICATION,
  groupNotificationTypes.CONTRIBUTION_APPLICATION,
  groupNotificationTypes.GROUP_BROADCAST,
);

const notificationTypes: Record<number, string> = {
  [MSG_REVIEW]: NOTIFY_TYPE_REVIEW,
  [MSG_COMMENT]: NOTIFY_TYPE_COMMENT,
  [MSG_LIKE]: NOTIFY_TYPE_LIKE,
  [MSG_FAV]: NOTIFY_TYPE_FAV,
  [MSG_SITE]: NOTIFY_TYPE_SITE,
  [MSG_SYSTEM]: NOTIFY_TYPE_SYSTEM,
};

export function fromMsgTypeToNotificationType(type: number): string | undefined {
  if (!(type in notificationTypes)) console.debug('unknown notify type:', type);
  return notificationTypes[type];
}
