import type {Unread} from './shapes';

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
  /** Its members; nobody stands here when the system speaks to everybody. */
  m: string[];
  /** Who began it. */
  c: string;
  sys?: boolean;
  unique?: boolean;
  createdAt: string;
  updatedAt: string;
  /** When its last message came; without one it isn't listed. */
  lm?: {__type: 'Date'; iso: string};
  /** 1 a chat, 2 notices of one type, 3 notices of a group to one member, 4 to several. */
  convType: 1 | 2 | 3 | 4;
  type?: NotifyType;
  groupType?: string;
  groupId?: string;
  attrs?: {groupType: string; groupId: string; groupName: string};
}

/** Who answers the questions about classes, columns and schools. */
export type ServiceDesk = 'classSite' | 'interest' | 'school' | 'schoolGuide';

/** Chats, notices and the devices that they reach. */
export interface MessagingFunctions {
  /** Ids of the conversations in which the system speaks to everybody. */
  wexaFetchUserSystemConversation: {params: {clientId: string; limit?: number}; answer: string[]};
  wexaGetMessageServerUserId: {params: {type: ServiceDesk}; answer: {userId: string; nickname: string}};
  /** Has the desk greet him in their chat. */
  wexaSendNormalMSg: {params: {userId: string; convId: string; type: ServiceDesk}; answer: Unread};
  wexaFetchMuteNotifyTypes: {params: {}; answer: {data: NotifyType[]}};
  wexaSetMuteNotifyType: {params: {notifyTypes: NotifyType[]}; answer: Unread};
  wexaRemoveNotifyTypes: {params: {notifyTypes: NotifyType[]}; answer: Unread};
  /** The announcements that he has seen; the same ones come again on every visit. */
  wexaReadBroadCastMessage: {params: {userId: string; messageIds: string[]}; answer: Unread};
  wexaUpdateDeviceToken: {
    params: {
      userId: string;
      /** On iOS. */
      devicesToken?: string;
      /** On Android. */
      installationId?: string;
      devicesType: 'ios' | 'android';
      limitedDevices: 1;
    };
    answer: Unread;
  };
}
