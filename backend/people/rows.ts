import type {Education, TeacherIdentify} from '@/packages/common/contract/education';
import type {CompetitiveColumn, Medal} from '@/packages/common/contract/profiles';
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
      gender?: 0 | 1;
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
    /** A star of the term. */
    Star: {starUserId: string; termCnt: number; curStar: boolean};
    /** Points come and go. */
    Integral: {
      type: 'income' | 'payment' | 'deduction';
      desc: string;
      action: string;
      /** Signed. */
      point: number;
      platform?: string;
      user: string;
      /** What it was earned with. */
      object?: string;
    };
    /**
     * Where people went to school; one record of each person is the default. `grade` is the year that he named when he
     * registered, which says more than the stage.
     */
    Education: Omit<Education, 'objectId' | 'createdAt'> & {user: string; grade?: string};
    TeacherIdentify: TeacherIdentify & {userId: string};
    Medal: Medal & {userId: string};
    /** What people bought and sell in the shop outside the app. */
    Membership: {userId: string; name: string; expires: string};
    PaidColumn: Omit<CompetitiveColumn, 'columnId'> & {userId: string};
    Invite: {inviter: string; invited: string; code: string; status: 'registed' | 'info_completed'; proof?: string};
    _Session: {user: string /** Hashed. */; token: string};
    SmsCode: {phone: string; code: string; expires: string; wrongGuesses?: number};
    /** Without `user` a visitor entered the code. */
    PhoneProof: {phone: string; user?: string; expires: string};
    DevicesToken: {devicesToken?: string; installationId?: string; devicesType: 'ios' | 'android'; userId: string};
    StatData: {event?: string; attr?: object; userId?: string; at: string};
  }
}
