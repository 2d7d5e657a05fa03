import type {CloudFunctions, CommonParams, ParamsOf} from '@/packages/common/contract';
import type {UserType} from '@/packages/common/contract/shapes';

// The types of everything that requests may contain. `validateRequest` reads them at run time: it refuses other types
// and drops fields that aren't named here. Import only from the contract: changes elsewhere don't renew the cache of
// `validateRequest`.

export type FunctionBodies = {[N in keyof CloudFunctions]: CloudFunctions[N]['params'] & CommonParams};

interface Phone {
  mobilePhoneNumber: string;
}

interface Email {
  email: string;
}

/** The bodies of the service's own requests, by route. */
export interface RequestBodies {
  'POST /functions/:name': object;
  'POST /batch': {requests: {method: string; path: string; body?: object; params?: object}[]};
  'POST /stats/open/collect': unknown;

  'POST /users': Partial<Phone & Email> & {
    username: string;
    password: string;
    nickname?: string;
    registerFrom?: string;
    /** The id of the `UserDetail` that the client library has just stored. */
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

/** The fields that clients may write into stored objects without a cloud function. */
export interface DirectWrites {
  _User: Partial<Phone & Email> & {
    username?: string;
    nickname?: string;
    avatar?: string;
    gender?: 0 | 1;
    type?: UserType;
    // Accepted, but ignored: a client can't prove them.
    mobilePhoneVerified?: boolean;
    emailVerified?: boolean;
  };
  UserDetail: Partial<Omit<ParamsOf<'wexaUpdateUserDetailInfo'>, 'id'>>;
  GroupMember: {penName: string};
}

export interface RequestTypes extends FunctionBodies, RequestBodies, DirectWrites {}
