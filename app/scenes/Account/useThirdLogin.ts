import {osName} from '@/app/platform/os';
import {open, useScene} from '@/app/router';
import type {BoundActions} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import type {initMessenger, updateDeviceToken} from '@/packages/messaging/actions/MessengerActions';
import type {checkUserBindedWithThird, loginThroughThird} from '@/packages/user/actions/session';
import type {fetchUserPermissions} from '@/packages/user/actions/users';
import {returnAfterLogin} from './returnAfterLogin';
import {type ThirdData, useThirdPartyAccount} from './useThirdPartyAccount';

interface Actions {
  checkUserBindedWithThird: typeof checkUserBindedWithThird;
  loginThroughThird: typeof loginThroughThird;
  fetchUserPermissions: typeof fetchUserPermissions;
  initMessenger: typeof initMessenger;
  updateDeviceToken: typeof updateDeviceToken;
}

export interface ThirdLoginProps extends BoundActions<Actions> {
  /** Shows or hides the page's loading overlay. */
  animating: (isBusy: boolean) => void;
}

/** Signs in with a WeChat or QQ account. If the account is unknown, opens the page that registers its owner. */
export function useThirdLogin(props: ThirdLoginProps) {
  const {id: sceneId, isShowing} = useScene();

  async function logIn(thirdData: ThirdData) {
    const {platform: authType, openid: openId, uid: unionId, access_token, expires_at} = thirdData;
    const account = {authType, openId, unionId};
    const checked = await outcome(props.checkUserBindedWithThird, account);
    if (!checked.ok || !isShowing()) return;
    if (!checked.value.isBinded) return open('THIRD_BIND_PHONE_VIEW', {thirdData});
    const session = {...account, accessToken: access_token, expiresAt: expires_at};
    const entered = await outcome(props.loginThroughThird, session);
    if (!entered.ok) return;
    props.initMessenger();
    props.updateDeviceToken({platform: osName});
    props.fetchUserPermissions({userId: entered.value.userInfo.id!});
    returnAfterLogin(sceneId);
  }

  useThirdPartyAccount({animating: props.animating, onAuthorized: logIn});
}
