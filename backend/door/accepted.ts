import type {CloudFunctions, CommonParams, ParamsOf} from '@/packages/common/contract';
import type {UserType} from '@/packages/common/contract/shapes';

// What requests may carry. The door reads these types when the backend runs: another type is refused, and what isn't
// named here reaches no handler. They may use the contract and nothing else.

export type FunctionBodies = {[N in keyof CloudFunctions]: CloudFunctions[N]['params'] & CommonParams};

interface Phone {
  mobilePhoneNumber: string;
}

interface Email {
  email: string;
}

/** The service's own requests, by their routes. */
export interface RequestBodies {
  'POST /functions/:name': object;
  'POST /batch': {requests: {method: string; path: string; body?: object; params?: object}[]};
  'POST /stats/open/collect': unknown;

  'POST /users': Partial<Phone & Email> & {
    username: string;
    password: string;
    nickname?: string;
    registerFrom?: string;
    /** Stored just before. */
    detail?: string;
  };
  'POST /login': Partial<Phone & Email> & {username?: string; password?: string; smsCode?: string};
  'POST /requestSmsCode': Phone;
  'POST /requestLoginSmsCode': Phone;
  'POST /requestPasswordResetBySmsCode': Phone;
  'POST /verifySmsCode/:code': Partial<Phone>;
  'POST /verifyMobilePhone/:code': object;
  'PUT /resetPasswordBySmsCode/:code': Partial<Phone> & {password: string};
  'POST /requestEmailVerify': Email;
  'POST /requestPasswordReset': Email;
  'POST /rtm/sign': {session_token: string};

  'POST /fileTokens': {name?: string; mime_type?: string};
  'POST /fileCallback': {token: string; result: boolean};
  'POST /files': {name?: string; url: string; mime_type?: string};
  /** The text of an error report. */
  'POST /files/:name': unknown;

  'POST /classes/:className': object;
  'PUT /classes/:className/:id': object;
}

/** What clients may write into stored objects without a function. */
export interface ClassWrites {
  _User: Partial<Phone & Email> & {
    username?: string;
    nickname?: string;
    avatar?: string;
    gender?: 0 | 1;
    type?: UserType;
    // Clients say so, and it proves nothing.
    mobilePhoneVerified?: boolean;
    emailVerified?: boolean;
  };
  UserDetail: Partial<Omit<ParamsOf<'wexaUpdateUserDetailInfo'>, 'id'>>;
  GroupMember: {penName: string};
}

export interface Accepted extends FunctionBodies, RequestBodies, ClassWrites {}
