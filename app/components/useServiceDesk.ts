import {useRef, useState} from 'react';
import {useScene} from '@/app/router';
import {openSupportChat} from '@/app/services/chats';
import {showToast} from './overlays/Toast';

/**
 * `ask` requests a chat with customer service, and opens it if the user is still on this page. `isPreparing` is true
 * during the request.
 */
export function useServiceDesk(type: Parameters<typeof openSupportChat>[0]) {
  const {isShowing} = useScene();
  const [isPreparing, setPreparing] = useState(false);
  const isBusy = useRef(false);

  async function ask() {
    if (isBusy.current || !isShowing()) return;
    isBusy.current = true;
    setPreparing(true);
    const isReached = await openSupportChat(type);
    isBusy.current = false;
    setPreparing(false);
    if (!isReached && isShowing()) showToast({text: '网络错误'});
  }
  return {isPreparing, ask};
}
