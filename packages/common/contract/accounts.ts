import type {RawUserDetail, SessionUser} from './shapes';

export type AuthType = 'weixin' | 'qq';

/** A WeChat or QQ account. */
export interface ExternalAccount {
  authType: AuthType;
  openId: string;
  unionId?: string;
}

/** The gender as WeChat or QQ sends it: 1 or "m" is male, 0 or "f" is female. */
type ThirdGender = number | string;

interface ThirdSession extends ExternalAccount {
  accessToken: string;
  expiresAt: number | string;
}

export interface AccountFunctions {
  wexaCheckNickname: {params: {nickname: string}; answer: {code: number; msg?: string}};
  wexaRegisterWithVerifyMobile: {
    params: {
      userAttrs: {
        type: 'normal';
        gender: 0 | 1;
        username: string;
        password: string;
        nickname: string;
        registerFrom: string;
      };
      phone: string;
      randCode: string;
    };
    answer: SessionUser;
  };
  wexaCheckUserBindedWithThird: {params: ExternalAccount; answer: {isBinded: boolean}};
  wexaLoginThroughThird: {params: ThirdSession; answer: {userInfo: SessionUser; userDetail?: RawUserDetail}};
  wexaRegisterThroughThird: {
    params: ThirdSession & {
      registerFrom: string;
      nickname: string;
      gender?: ThirdGender;
      avatar: string;
      /**
       * True to register with the phone number `phone`, which `randCode` verifies; false to register without a number.
       */
      bindUserFlag: boolean;
      phone?: string;
      randCode?: string;
      /** True if `phone` has an account already, to which the WeChat or QQ account is added. */
      isUserRegistered?: boolean;
    };
    answer: {userInfo: SessionUser};
  };
  wexaFetchUserBindedInfo: {
    params: {};
    answer: {
      data: {id: string; mobilePhoneNumber?: string; email?: string; isBindWeixin: boolean; isBindQQ: boolean};
    };
  };
  wexaBindUserAuthInfo: {
    params: ExternalAccount & {
      accessToken: string;
      expiredAt: number | string;
      nickname: string;
      gender?: ThirdGender;
      avatar: string;
    };
    answer: {message: string};
  };
  wexaUnbindUserAuthInfo: {params: {authType: AuthType}; answer: {message: string}};
  wexaLoginWithSessionToken: {params: {token: string}; answer: {userInfo: SessionUser; userDetail?: RawUserDetail}};
}
