import {useRef} from 'react';
import {osName} from '@/app/platform/os';
import {ifSameUser} from '@/app/services/currentStore';
import {outcome} from '@/packages/common/outcome';
import type {LoginProvidedProps} from '@/packages/user/containers/LoginContainer';
import type {ThirdData} from './useThirdPartyAccount';

interface Binding {
  phone: string;
  randCode: string;
  /** The number has an account already: the WeChat or QQ account is joined to it. */
  isUserRegistered: boolean;
}

type Registered = {ok: true; bound?: Binding} | {ok: false; error: any};

type Props = Pick<LoginProvidedProps, 'checkUserBindedWithThird' | 'loginThroughThird' | 'registerThroughThird'> & {
  thirdData: ThirdData;
};

/** Returns a function that registers a user by his WeChat or QQ account, with or without a phone number. */
export function useThirdRegistration(props: Props) {
  /** The last failed attempt. The backend may have completed it all the same, so the next attempt checks that first. */
  const failedAttempt = useRef<{binding?: Binding}>(undefined);
  const {platform: authType, openid: openId, uid: unionId, access_token: accessToken, ...rest} = props.thirdData;
  const {expires_at: expiresAt, nickname = '', gender, avatar = ''} = rest;
  const account = {authType, openId, unionId};

  return async (binding?: Binding): Promise<Registered> => {
    if (failedAttempt.current) {
      const checked = await ifSameUser(outcome(props.checkUserBindedWithThird, account));
      if (!checked?.ok) return checked ?? {ok: false, error: {}};
      if (checked.value.isBinded) {
        const entered = await outcome(props.loginThroughThird, {...account, accessToken, expiresAt});
        return entered.ok ? {ok: true, bound: failedAttempt.current.binding} : entered;
      }
    }
    const made = await outcome(props.registerThroughThird, {
      ...account,
      accessToken,
      expiresAt,
      nickname,
      gender,
      avatar,
      registerFrom: osName,
      bindUserFlag: Boolean(binding),
      ...binding,
    });
    failedAttempt.current = made.ok ? undefined : {binding};
    return made.ok ? {ok: true, bound: binding} : made;
  };
}
