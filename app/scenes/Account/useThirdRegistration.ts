import {useRef} from 'react';
import {osName} from '@/app/platform/os';
import {whileHere} from '@/app/services/currentStore';
import {outcome} from '@/packages/common/outcome';
import type {LoginGiven} from '@/packages/user/containers/LoginContainer';
import type {ThirdData} from './useOutsideAccount';

interface Binding {
  phone: string;
  randCode: string;
  /** Whether the number has an account, which the outside one joins. */
  isUserRegistered: boolean;
}

type Registered = {ok: true; bound?: Binding} | {ok: false; error: any};

type Props = Pick<LoginGiven, 'checkUserBindedWithThird' | 'loginThroughThird' | 'registerThroughThird'> & {
  thirdData: ThirdData;
};

/** Makes a member of an outside account, with a number or without, and answers what was bound. */
export function useThirdRegistration(props: Props) {
  /** What was asked for when no good answer came: it may have been done all the same. */
  const unanswered = useRef<{binding?: Binding}>(undefined);
  const {platform: authType, openid: openId, uid: unionId, access_token: accessToken, ...rest} = props.thirdData;
  const {expires_at: expiresAt, nickname = '', gender, avatar = ''} = rest;
  const account = {authType, openId, unionId};

  return async (binding?: Binding): Promise<Registered> => {
    if (unanswered.current) {
      const checked = await whileHere(outcome(props.checkUserBindedWithThird, account));
      if (!checked?.ok) return checked ?? {ok: false, error: {}};
      if (checked.value.isBinded) {
        const entered = await outcome(props.loginThroughThird, {...account, accessToken, expiresAt});
        return entered.ok ? {ok: true, bound: unanswered.current.binding} : entered;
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
    unanswered.current = made.ok ? undefined : {binding};
    return made.ok ? {ok: true, bound: binding} : made;
  };
}
