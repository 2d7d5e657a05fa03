import {useEffect, useRef, useState} from 'react';
import {AppState} from 'react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {ShareService} from '@/app/components/share/ShareService';
import type {InstalledApps} from '@/app/platform/nativeModules';
import {runCloudFunc} from '@/app/services/cloud';
import {ifSameUser} from '@/app/services/currentStore';
import type {AuthType} from '@/packages/common/contract/accounts';
import {isRefused} from '@/packages/common/contract/refusals';
import {outcome} from '@/packages/common/outcome';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {actionErrorMessage} from '../Account/errorMessage';
import {type ThirdData, useThirdPartyAccount} from '../Account/useThirdPartyAccount';
import type {Bindings, useBindings} from './useBindings';

const {platformType} = ShareService;

const thirds = {
  weixin: {name: '微信', field: 'isBindWeixin', installed: 'isInstallWechat', application: platformType.WechatSession},
  qq: {name: 'QQ', field: 'isBindQQ', installed: 'isInstallQQ', application: platformType.QQFriend},
} as const satisfies Record<AuthType, object>;

type Props = Pick<ReturnType<typeof useBindings>, 'bindings' | 'read' | 'change'> &
  Pick<ActiveUserProvidedProps, 'checkUserBindedWithThird'> & {installedApps?: InstalledApps};

/** Binds WeChat and QQ accounts to the user's account, and unbinds them. */
export function useThirdBinding({bindings, read, change, checkUserBindedWithThird, installedApps}: Props) {
  const [isAway, setAway] = useState(false);
  const [isBinding, setBinding] = useState(false);
  const isUnbinding = useRef(false);

  // if the user returns from WeChat or QQ without deciding, the app gets no result: hide the loading overlay
  useEffect(() => {
    const appState = AppState.addEventListener('change', now => now === 'active' && setAway(false));
    return () => appState.remove();
  }, []);

  async function reportFailure(error: any) {
    showToast({text: actionErrorMessage(error)});
    // without a response, the backend may have changed the bindings all the same
    if (!isRefused(error)) await outcome(read);
  }

  async function bind({platform: authType, openid: openId, uid: unionId, ...rest}: ThirdData) {
    const {name, field} = thirds[authType];
    const account = {authType, openId, unionId};
    const checked = await ifSameUser(outcome(checkUserBindedWithThird, account));
    // another user may have signed in meanwhile: the account must not be bound to his
    if (!checked?.ok) return;
    if (checked.value.isBinded) {
      // the account may already be bound to this user, if the response was lost
      const own = await ifSameUser(outcome(read));
      if (!own) return;
      if (!own.ok) return showToast({text: actionErrorMessage(own.error)});
      if (!own.value[field]) showToast({text: `当前${name}已经绑定了其他账号`});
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
    const bound = await ifSameUser(outcome(() => runCloudFunc('wexaBindUserAuthInfo', binding)));
    if (!bound) return;
    if (!bound.ok) return reportFailure(bound.error);
    showToast({text: bound.value.message, type: 'success'});
    change({[field]: true});
  }

  useThirdPartyAccount({
    onAuthorized: bind,
    animating(isBusy) {
      setAway(false);
      setBinding(isBusy);
    },
  });

  async function unbind(authType: AuthType) {
    if (isUnbinding.current) return;
    isUnbinding.current = true;
    const unbound = await ifSameUser(outcome(() => runCloudFunc('wexaUnbindUserAuthInfo', {authType})));
    isUnbinding.current = false;
    if (!unbound) return;
    if (!unbound.ok) return reportFailure(unbound.error);
    change({[thirds[authType].field]: false});
    showToast({text: unbound.value.message, type: 'success'});
  }

  const press = (authType: AuthType) => {
    const {name, field, installed, application} = thirds[authType];
    if (bindings[field]) {
      if (countLoginMethods(bindings) < 2)
        return showMessage('该社交账号是目前登录wexa的唯一方式,请先绑定手机后,再进行解绑操作');
      return showDialog({bodyText: `解除绑定后 \n 将无法${name}登录`, onConfirm: () => void unbind(authType)});
    }
    if (installedApps?.[installed] === '1') setAway(true);
    ShareService.authorize(application);
  };
  return {press, isBusy: isAway || isBinding};
}

const countLoginMethods = ({mobilePhoneNumber, email, isBindWeixin, isBindQQ}: Partial<Bindings>) =>
  [mobilePhoneNumber, email, isBindWeixin, isBindQQ].filter(Boolean).length;

/** Shows a message in a dialog. Both buttons only close it. */
export const showMessage = (bodyText: string) => showDialog({bodyText, onConfirm: () => undefined});
