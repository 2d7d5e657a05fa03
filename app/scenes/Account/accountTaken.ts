import {showDialog} from '@/app/components/overlays/DialogManager';
import {open} from '@/app/router';

/** Whether a registration was refused because the number has an account. */
export const isPhoneTakenError = (error: any) =>
  error?.code === 202 || error?.errCode === 1 || error?.msg === 'Already Registered';

/** Offers the login to a user whose phone number has an account. `leave` is called before the login opens. */
export const showPhoneTakenDialog = (leave?: () => void) =>
  showDialog({
    bodyText: '你的手机号已注册WEXA \n 可通过账户密码进行登录',
    confirmText: '登录',
    onConfirm() {
      leave?.();
      open('LOGIN_VIEW', {type: 'replace'});
    },
  });
