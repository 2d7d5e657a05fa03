import {useRef, useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import type {Bound} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {onUpdateActivityInfo} from '@/packages/content/actions/activityInfos';
import {clearUserBindedToken, closeRealtimeClient} from '@/packages/messaging/actions/MessengerActions';
import type {ActiveUserGiven} from '@/packages/user/containers/ActiveUserContainer';

/** What a page that signs out injects. */
export const leavingActions = {closeRealtimeClient, clearUserBindedToken, onUpdateActivityInfo};

type LogOutActions = Pick<ActiveUserGiven, 'logOut'> & Bound<typeof leavingActions>;

/** Signs out and leaves nothing of the account behind; what follows the backend's answer isn't waited for. */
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
