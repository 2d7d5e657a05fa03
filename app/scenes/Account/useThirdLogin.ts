import {useLayoutEffect, useRef} from 'react';
import {type ShareResult, ShareService, tellMissing} from '@/app/components/share/ShareService';
import type {OutsideAccount} from '@/app/platform/nativeModules';
import {osName} from '@/app/platform/os';
import {currentScene, open, useScene} from '@/app/router';
import type {Bound} from '@/packages/common/Container';
import type {AuthType} from '@/packages/common/contract/accounts';
import {outcome} from '@/packages/common/outcome';
import type {initMessenger, updateDeviceToken} from '@/packages/messaging/actions/MessengerActions';
import type {checkUserBindedWithThird, loginThroughThird} from '@/packages/user/actions/session';
import type {fetchUserPermissions} from '@/packages/user/actions/users';
import {leaveSignedIn} from './leaveSignedIn';

/** An account with another application, as it opens the page that makes a member of it. */
export interface ThirdData {
  access_token: string;
  expires_at: string | number;
  /** Only WeChat has it. */
  uid?: string;
  openid: string;
  platform: AuthType;
  nickname?: string;
  gender?: string | number;
  avatar?: string;
}

interface Actions {
  checkUserBindedWithThird: typeof checkUserBindedWithThird;
  loginThroughThird: typeof loginThroughThird;
  fetchUserPermissions: typeof fetchUserPermissions;
  initMessenger: typeof initMessenger;
  updateDeviceToken: typeof updateDeviceToken;
}

export interface ThirdLoginProps extends Bound<Actions> {
  /** Shows or hides the page's busy layer. */
  animating: (isBusy: boolean) => void;
}

const {platformType, actionType, resultType} = ShareService;

function thirdDataOf(application: number | undefined, account: OutsideAccount): ThirdData | undefined {
  const {token = '', expiresTime = '', unionId, userID} = account;
  if (!userID) return;
  const own = {access_token: token, expires_at: expiresTime, openid: userID};
  if (application === platformType.WechatSession) return {...own, uid: unionId, platform: 'weixin'};
  if (application === platformType.QQFriend) return {...own, platform: 'qq'};
}

/** Signs in whoever has shown, in another application, who he is; a stranger goes on to bind his number. */
export function useThirdLogin(props: ThirdLoginProps) {
  const {id: sceneId} = useScene();
  const isBusy = useRef(false);
  const isShowing = () => currentScene()?.id === sceneId;

  async function enter(thirdData: ThirdData, {userName, userGender, userIcon}: OutsideAccount) {
    const {platform: authType, openid: openId, uid: unionId, access_token, expires_at} = thirdData;
    const account = {authType, openId, unionId};
    const checked = await outcome(props.checkUserBindedWithThird, account);
    if (!checked.ok || !isShowing()) return;
    if (!checked.value.isBinded) {
      const profile = {nickname: userName, gender: userGender, avatar: userIcon};
      return open('THIRD_BIND_PHONE_VIEW', {thirdData: {...thirdData, ...profile}});
    }
    const session = {...account, accessToken: access_token, expiresAt: expires_at};
    const entered = await outcome(props.loginThroughThird, session);
    if (!entered.ok) return;
    props.initMessenger();
    props.updateDeviceToken({platform: osName});
    props.fetchUserPermissions({userId: entered.value.userInfo.id!});
    leaveSignedIn(sceneId);
  }

  function hear(result: number, data: ShareResult) {
    if (result === resultType.fail) tellMissing(data);
    if (result !== resultType.success || data.action !== actionType.login) return;
    ShareService.getUserInfo(data.platformType!, async account => {
      const thirdData = thirdDataOf(data.platformType, account);
      // of two quick presses the second one comes too late
      if (!thirdData || isBusy.current || !isShowing()) return;
      isBusy.current = true;
      props.animating(true);
      await enter(thirdData, account);
      isBusy.current = false;
      props.animating(false);
    });
  }

  const latest = useRef(hear);
  useLayoutEffect(() => {
    latest.current = hear;
  });
  useLayoutEffect(() => {
    const subscription = ShareService.callBack((result, data) => latest.current(result, data));
    return () => ShareService.removerAllCallback(subscription);
  }, []);
}
