import {useLayoutEffect, useRef} from 'react';
import {type ShareResult, ShareService, showMissingAppToast} from '@/app/components/share/ShareService';
import type {ThirdPartyAccount} from '@/app/platform/nativeModules';
import {useScene} from '@/app/router';
import type {AuthType} from '@/packages/common/contract/accounts';

/** A WeChat or QQ account that the user has authorized, as `THIRD_BIND_PHONE_VIEW` takes it. */
export interface ThirdData {
  access_token: string;
  expires_at: string | number;
  /** The `unionId`, which only WeChat has. */
  uid?: string;
  openid: string;
  platform: AuthType;
  nickname?: string;
  gender?: string | number;
  avatar?: string;
}

interface AccountHandlers {
  /** Shows or hides the page's loading overlay. */
  animating: (isBusy: boolean) => void;
  /** Called with the authorized account. The loading overlay shows until the returned promise has settled. */
  onAuthorized: (account: ThirdData) => Promise<unknown>;
}

const {platformType, actionType, resultType} = ShareService;

function thirdDataOf(application: number | undefined, account: ThirdPartyAccount): ThirdData | undefined {
  const {token = '', expiresTime = '', unionId, userID, userName, userGender, userIcon} = account;
  if (!userID) return;
  const profile = {nickname: userName, gender: userGender, avatar: userIcon};
  const own = {access_token: token, expires_at: expiresTime, openid: userID, ...profile};
  if (application === platformType.WechatSession) return {...own, uid: unionId, platform: 'weixin'};
  if (application === platformType.QQFriend) return {...own, platform: 'qq'};
}

/** Listens for authorized WeChat and QQ accounts while the page is mounted. */
export function useThirdPartyAccount(handlers: AccountHandlers) {
  const {isShowing} = useScene();
  const isBusy = useRef(false);

  function handleResult(result: number, data: ShareResult) {
    if (!isBusy.current) handlers.animating(false);
    if (result === resultType.fail) showMissingAppToast(data);
    if (result !== resultType.success || data.action !== actionType.login) return;
    ShareService.getUserInfo(data.platformType!, async account => {
      const thirdData = thirdDataOf(data.platformType, account);
      // a double tap authorizes twice: the second result is ignored
      if (!thirdData || isBusy.current || !isShowing()) return;
      isBusy.current = true;
      handlers.animating(true);
      await handlers.onAuthorized(thirdData);
      isBusy.current = false;
      handlers.animating(false);
    });
  }

  const latest = useRef(handleResult);
  useLayoutEffect(() => {
    latest.current = handleResult;
  });
  useLayoutEffect(() => {
    const subscription = ShareService.callBack((result, data) => latest.current(result, data));
    return () => ShareService.removerAllCallback(subscription);
  }, []);
}
