import type {EmptyResponse} from './shapes';

export const msgTypes = {
  MSG_TEXT: -1,
  MSG_SYSTEM: 1,
  MSG_IMAGE: 2,
  MSG_AUDIO: 3,
  MSG_VIDEO: 4,
  MSG_COMMENT: 5,
  MSG_LIKE: 6,
  MSG_HEARSAY: 7,
  MSG_FAV: 8,
  MSG_REVIEW: 9,
  MSG_NOTE_WB: 10,
  MSG_LIVE_SESSION: 11,
  MSG_SITE: 12,
  MSG_RATOUT: 13,
  MSG_FOLLOW: 14,
} as const;

export const conversationTypes = {
  /** A chat of two users. */
  CONV_NORMAL: 1,
  /** Notices of one type. */
  CONV_STATIC: 2,
  /** Notices of a group to one member. `CONV_GROUP_TO_SUBSCRIBERS` is for notices to several. */
  CONV_GROUP_TO_PEER: 3,
  CONV_GROUP_TO_SUBSCRIBERS: 4,
} as const;

/** What a group's notice is about. */
export const groupNotificationTypes = {
  MEMBER_APPLICATION: 1,
  MEMBER_APPLICATION_REPLY: 2,
  MEMBER_APPLICATION_APPROVED: 3,
  MEMBER_APPLICATION_REJECTED: 4,
  CONTRIBUTION_APPLICATION: 5,
  CONTRIBUTION_APPLICATION_REPLY: 6,
  CONTRIBUTION_APPLICATION_APPROVED: 7,
  CONTRIBUTION_APPLICATION_REJECTED: 8,
  GROUP_BROADCAST: 9,
  CONTRIBUTION_FEED_SCORED: 10,
  CONTRIBUTION_FEED_MARKED: 11,
  GROUP_BROADCAST_SPECIAL: 12,
  GROUP_FOLLOWED: 13,
} as const;

/** The types of messages that users send each other, as opposed to notices. */
export const CHAT_MESSAGE_TYPES: readonly number[] = [
  msgTypes.MSG_TEXT,
  msgTypes.MSG_IMAGE,
  msgTypes.MSG_AUDIO,
  msgTypes.MSG_VIDEO,
  msgTypes.MSG_NOTE_WB,
  msgTypes.MSG_LIVE_SESSION,
];

export const notifyStaticLikeType = {NORMAL_LIKE: 0, DELUXE_LIKE: 1} as const;

/** A message from the platform to everybody. */
export interface RawBroadcast {
  msgId: string;
  from: string;
  /** Milliseconds. */
  timestamp: number;
  data: string;
}

/** What a notice is about. */
export type NotifyType = `NOTIFY_TYPE_${
  | 'SYSTEM'
  | 'ANNOUNCEMENT'
  | 'REVIEW'
  | 'COMMENT'
  | 'LIKE'
  | 'FAV'
  | 'FOLLOW'
  | 'STATUS'
  | 'RATOUT'
  | 'HEARSAY'
  | 'SITE'}`;

export interface RawConversation {
  objectId: string;
  name?: string;
  /** The user ids of the members; empty for announcements to everybody. */
  m: string[];
  /** The id of the user who created the conversation. */
  c: string;
  sys?: boolean;
  unique?: boolean;
  createdAt: string;
  updatedAt: string;
  /** The time of the last message. A conversation without messages isn't listed. */
  lm?: {__type: 'Date'; iso: string};
  convType: (typeof conversationTypes)[keyof typeof conversationTypes];
  type?: NotifyType;
  groupType?: string;
  groupId?: string;
  attrs?: {groupType: string; groupId: string; groupName: string};
}

/** The support accounts for questions about classes, columns and schools. */
export type ServiceDesk = 'classSite' | 'interest' | 'school' | 'schoolGuide';

/** Chats, notices and the devices that they reach. */
export interface MessagingFunctions {
  /** The ids of the conversations with announcements to everybody. */
  wexaFetchUserSystemConversation: {params: {clientId: string; limit?: number}; answer: string[]};
  wexaGetMessageServerUserId: {params: {type: ServiceDesk}; answer: {userId: string; nickname: string}};
  /** Lets the support account greet the user in their chat. */
  wexaSendNormalMSg: {params: {userId: string; convId: string; type: ServiceDesk}; answer: EmptyResponse};
  wexaFetchMuteNotifyTypes: {params: {}; answer: {data: NotifyType[]}};
  wexaSetMuteNotifyType: {params: {notifyTypes: NotifyType[]}; answer: EmptyResponse};
  wexaRemoveNotifyTypes: {params: {notifyTypes: NotifyType[]}; answer: EmptyResponse};
  /** Marks announcements as read. The client sends the same ids again on every visit. */
  wexaReadBroadCastMessage: {params: {userId: string; messageIds: string[]}; answer: EmptyResponse};
  wexaUpdateDeviceToken: {
    params: {
      userId: string;
      /** Only on iOS. */
      devicesToken?: string;
      /** Only on Android. */
      installationId?: string;
      devicesType: 'ios' | 'android';
      limitedDevices: 1;
    };
    answer: EmptyResponse;
  };
}
