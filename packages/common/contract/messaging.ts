import type {Unread} from './shapes';

/** A message from the platform to everybody. */
export interface RawBroadcast {
  msgId: string;
  from: string;
  /** Milliseconds. */
  timestamp: number;
  data: string;
}

/** Chats, notices and the devices that they reach. */
export interface MessagingFunctions {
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
  wexaFetchUserSystemConversation: {params: {clientId: string; limit: number}; answer: string[]};
  wexaGetMessageServerUserId: {
    params: {type: 'classSite' | 'interest' | 'school' | 'schoolGuide'};
    answer: {userId: string; nickname: string};
  };
  wexaSendNormalMSg: {params: {userId: string; convId: string; type: string}; answer: Unread};
  wexaFetchMuteNotifyTypes: {params: {}; answer: {data: string[]}};
  wexaSetMuteNotifyType: {params: {notifyTypes: string[]}; answer: Unread};
  wexaRemoveNotifyTypes: {params: {notifyTypes: string[]}; answer: Unread};
}
