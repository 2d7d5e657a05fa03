import type {EditorRole, UserDetailFields, UserType} from '@/packages/common/contract/shapes';

export interface OutsideAccount {
  openId: string;
  unionId?: string;
  accessToken: string;
  expiresAt: string | number;
}

declare module '../database' {
  interface Tables {
    _User: {
      /** The mobile number, the e-mail address or a made name. */
      username: string;
      /** Hashed. */
      password?: string;
      nickname: string;
      avatar?: string;
      gender: 0 | 1;
      type: UserType;
      mobilePhoneNumber?: string;
      mobilePhoneVerified?: boolean;
      email?: string;
      emailVerified?: boolean;
      detail: string;
      authData?: {weixin?: OutsideAccount; qq?: OutsideAccount};
      registerFrom?: string;
      editorRole: EditorRole;
      frozen?: boolean;
    };
    /** Counts aren't stored: `rawUserDetail` counts what there is. */
    UserDetail: UserDetailFields & {
      /** Absent between the two requests of a registration. */
      userId?: string;
      /** Groups that he owns or edits and classes that he belongs to. */
      group: string[];
    };
    Follow: {follower: string; followee: string};
    _Session: {user: string /** Hashed. */; token: string};
    SmsCode: {phone: string; code: string; expires: string};
    DevicesToken: {devicesToken?: string; installationId?: string; devicesType: 'ios' | 'android'; userId: string};
    StatData: {event?: string; attr?: object; userId?: string; at: string};
  }
}
