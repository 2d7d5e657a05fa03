import {useLayoutEffect, useRef} from 'react';
import {type ShareResult, ShareService, tellMissing} from '@/app/components/share/ShareService';
import type {OutsideAccount} from '@/app/platform/nativeModules';
import {useScene} from '@/app/router';
import type {AuthType} from '@/packages/common/contract/accounts';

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

interface Hearing {
  /** Shows or hides the page's busy layer. */
  animating: (isBusy: boolean) => void;
  /** The page is busy while its promise runs. */
  use: (account: ThirdData) => Promise<unknown>;
}

const {platformType, actionType, resultType} = ShareService;

function thirdDataOf(application: number | undefined, account: OutsideAccount): ThirdData | undefined {
  const {token = '', expiresTime = '', unionId, userID, userName, userGender, userIcon} = account;
  if (!userID) return;
  const profile = {nickname: userName, gender: userGender, avatar: userIcon};
  const own = {access_token: token, expires_at: expiresTime, openid: userID, ...profile};
  if (application === platformType.WechatSession) return {...own, uid: unionId, platform: 'weixin'};
  if (application === platformType.QQFriend) return {...own, platform: 'qq'};
}

/** Hears of whoever has shown, in another application, who he is there; for as long as the page stands. */
export function useOutsideAccount(hearing: Hearing) {
  const {isShowing} = useScene();
  const isBusy = useRef(false);

  function hear(result: number, data: ShareResult) {
    if (!isBusy.current) hearing.animating(false);
    if (result === resultType.fail) tellMissing(data);
    if (result !== resultType.success || data.action !== actionType.login) return;
    ShareService.getUserInfo(data.platformType!, async account => {
      const thirdData = thirdDataOf(data.platformType, account);
      // of two quick presses the second one comes too late
      if (!thirdData || isBusy.current || !isShowing()) return;
      isBusy.current = true;
      hearing.animating(true);
      await hearing.use(thirdData);
      isBusy.current = false;
      hearing.animating(false);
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
