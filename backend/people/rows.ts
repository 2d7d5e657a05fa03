import type {Education, TeacherIdentify} from '@/packages/common/contract/education';
import type {CompetitiveColumn, Medal} from '@/packages/common/contract/profiles';
import type {EditorRole, UserDetailFields, UserType} from '@/packages/common/contract/shapes';

/** An account at another app, such as WeChat, with which the user can sign in. Stored in `authData`. */
export interface ThirdPartyAccount {
  openId: string;
  unionId?: string;
  accessToken: string;
  expiresAt: string | number;
}

declare module '../database' {
  interface Tables {
    _User: {
      /** The mobile number, the e-mail address or another name. */
      username: string;
      /** Hashed. */
      password?: string;
      nickname: string;
      avatar?: string;
      gender?: 0 | 1;
      type: UserType;
      mobilePhoneNumber?: string;
      mobilePhoneVerified?: boolean;
      email?: string;
      emailVerified?: boolean;
      detail: string;
      authData?: {weixin?: ThirdPartyAccount; qq?: ThirdPartyAccount};
      registerFrom?: string;
      editorRole: EditorRole;
      frozen?: boolean;
    };
    /** Counts aren't stored: `rawUserDetail` computes them. */
    UserDetail: UserDetailFields & {
      /** Missing between the two requests of a registration. */
      userId?: string;
      /** The ids of groups that the user edits, and of classes to which the user belongs. */
      group: string[];
    };
    Follow: {follower: string; followee: string};
    Star: {starUserId: string; termCnt: number; curStar: boolean};
    /** Points that a user earned, spent or lost. */
    Integral: {
      type: 'income' | 'payment' | 'deduction';
      desc: string;
      action: string;
      /** Negative if spent or lost. */
      point: number;
      platform?: string;
      user: string;
      /** The id of the object for which the points were earned. */
      object?: string;
    };
    /**
     * The schools of a user, of which one is the default. `grade` is the year that the user chose when registering
     * (like 初二), which is more precise than the stage in `period`.
     */
    Education: Omit<Education, 'objectId' | 'createdAt'> & {user: string; grade?: string};
    TeacherIdentify: TeacherIdentify & {userId: string};
    Medal: Medal & {userId: string};
    /** `Membership` is what a user has bought in the shop outside the app, `PaidColumn` what a user sells there. */
    Membership: {userId: string; name: string; expires: string};
    PaidColumn: Omit<CompetitiveColumn, 'columnId'> & {userId: string};
    Invite: {inviter: string; invited: string; code: string; status: 'registed' | 'info_completed'; proof?: string};
    _Session: {
      user: string;
      /** Hashed. */
      token: string;
    };
    SmsCode: {phone: string; code: string; expires: string; wrongGuesses?: number};
    /** A verified mobile number. `user` is missing if a visitor entered the code. */
    PhoneProof: {phone: string; user?: string; expires: string};
    DevicesToken: {devicesToken?: string; installationId?: string; devicesType: 'ios' | 'android'; userId: string};
    StatData: {event?: string; attr?: object; userId?: string; at: string};
  }
}
