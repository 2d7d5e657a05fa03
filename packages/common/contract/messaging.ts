import type {Unread} from './shapes';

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
}
