import {useEffect, useRef, useState} from 'react';
import {AppState} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {ShareService} from '@/app/components/share/ShareService';
import type {InstalledApps} from '@/app/platform/nativeModules';
import {runCloudFunc} from '@/app/services/cloud';
import {whileHere} from '@/app/services/currentStore';
import type {AuthType} from '@/packages/common/contract/accounts';
import {outcome} from '@/packages/common/outcome';
import type {ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';
import {failureWords} from '../Account/refusalWords';
import {type ThirdData, useOutsideAccount} from '../Account/useOutsideAccount';
import type {Bindings, useBindings} from './useBindings';

const {platformType} = ShareService;

const thirds = {
  weixin: {name: '微信', field: 'isBindWeixin', installed: 'isInstallWechat', application: platformType.WechatSession},
  qq: {name: 'QQ', field: 'isBindQQ', installed: 'isInstallQQ', application: platformType.QQFriend},
} as const satisfies Record<AuthType, object>;

type Props = Pick<ReturnType<typeof useBindings>, 'bindings' | 'read' | 'change'> &
  Pick<ActiveUserGiven, 'checkUserBindedWithThird'> & {installedApps?: InstalledApps};

/** Binds the member's accounts with other applications, and parts them from his own again. */
export function useThirdBinding({bindings, read, change, checkUserBindedWithThird, installedApps}: Props) {
  const [isAway, setAway] = useState(false);
  const [isBinding, setBinding] = useState(false);
  const isUnbinding = useRef(false);

  // the other application tells nothing when it is left without an answer
  useEffect(() => {
    const appState = AppState.addEventListener('change', now => now === 'active' && setAway(false));
    return () => appState.remove();
  }, []);

  async function bind({platform: authType, openid: openId, uid: unionId, ...rest}: ThirdData) {
    const {name, field} = thirds[authType];
    const account = {authType, openId, unionId};
    const checked = await whileHere(outcome(checkUserBindedWithThird, account));
    // it would open the next person's account
    if (!checked?.ok) return;
    if (checked.value.isBinded) {
      // it may be his own, when the answer to its binding was lost
      const own = await outcome(read);
      if (!own.ok || !own.value[field]) showToast({text: `当前${name}已经绑定了其他账号`});
      return;
    }
    const binding = {
      ...account,
      accessToken: rest.access_token,
      expiredAt: rest.expires_at,
      nickname: rest.nickname ?? '',
      gender: rest.gender,
      avatar: rest.avatar ?? '',
    };
    const bound = await whileHere(outcome(() => runCloudFunc('wexaBindUserAuthInfo', binding)));
    if (!bound) return;
    if (!bound.ok) return showToast({text: failureWords(bound.error)});
    showToast({text: bound.value.message, type: 'success'});
    change({[field]: true});
  }

  useOutsideAccount({
    use: bind,
    animating(isBusy) {
      setAway(false);
      setBinding(isBusy);
    },
  });

  async function unbind(authType: AuthType) {
    if (isUnbinding.current) return;
    isUnbinding.current = true;
    const unbound = await outcome(() => runCloudFunc('wexaUnbindUserAuthInfo', {authType}));
    isUnbinding.current = false;
    if (!unbound.ok) return showToast({text: failureWords(unbound.error)});
    change({[thirds[authType].field]: false});
    showToast({text: unbound.value.message, type: 'success'});
  }

  const press = (authType: AuthType) => {
    const {name, field, installed, application} = thirds[authType];
    if (bindings[field]) {
      if (waysIn(bindings) < 2) return tell('该社交账号是目前登录wexa的唯一方式,请先绑定手机后,再进行解绑操作');
      return showDialog({bodyText: `解除绑定后 \n 将无法${name}登录`, onConfirm: () => void unbind(authType)});
    }
    if (installedApps?.[installed] === '1') setAway(true);
    ShareService.authorize(application);
  };
  return {press, isBusy: isAway || isBinding};
}

const waysIn = ({mobilePhoneNumber, email, isBindWeixin, isBindQQ}: Partial<Bindings>) =>
  [mobilePhoneNumber, email, isBindWeixin, isBindQQ].filter(Boolean).length;

/** Both buttons only close it. */
export const tell = (bodyText: string) => showDialog({bodyText, onConfirm: () => undefined});
