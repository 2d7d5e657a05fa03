import {useRef, useState} from 'react';
import {useScene} from '@/app/router';
import {openServiceDesk} from '@/app/services/chats';
import {showToast} from './overlays/Toast';

/** `ask` opens a chat with customer service if the user stays on the page. Meanwhile, `isPreparing` is true. */
export function useServiceDesk(type: Parameters<typeof openServiceDesk>[0]) {
  const {isShowing} = useScene();
  const [isPreparing, setPreparing] = useState(false);
  const isBusy = useRef(false);

  async function ask() {
    if (isBusy.current || !isShowing()) return;
    isBusy.current = true;
    setPreparing(true);
    const isReached = await openServiceDesk(type, isShowing);
    isBusy.current = false;
    setPreparing(false);
    if (!isReached && isShowing()) showToast({text: '网络错误'});
  }
  return {isPreparing, ask};
}
