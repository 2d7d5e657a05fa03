import {useRef, useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import type {BoundActions} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {onUpdateActivityInfo} from '@/packages/content/actions/activityInfos';
import {clearUserBindedToken, closeRealtimeClient} from '@/packages/messaging/actions/MessengerActions';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

/** The actions that a page has to inject for `useLogOut`. */
export const signOutActions = {closeRealtimeClient, clearUserBindedToken, onUpdateActivityInfo};

type LogOutActions = Pick<ActiveUserProvidedProps, 'logOut'> & BoundActions<typeof signOutActions>;

/** Signs out, closes the realtime connection and releases the push token. Only signing out is awaited. */
export function useLogOut(props: LogOutActions) {
  const isBusy = useRef(false);
  const [isLeaving, setLeaving] = useState(false);

  async function leave({silent}: {silent?: boolean} = {}) {
    if (isBusy.current) return;
    const setBusy = (busy: boolean) => {
      isBusy.current = busy;
      setLeaving(busy);
    };
    setBusy(true);
    const left = await outcome(() => props.logOut());
    setBusy(false);
    if (!left.ok) {
      if (!silent) showToast({text: left.error?.code === -1 ? '网络错误' : '登出失败'});
      return;
    }
    props.closeRealtimeClient();
    props.clearUserBindedToken({platform: osName});
    props.onUpdateActivityInfo({clearMyContributeList: true});
    open('HOME_TABS', {type: 'reset'});
  }
  return {isLeaving, leave};
}
