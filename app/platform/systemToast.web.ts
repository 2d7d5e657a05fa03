import {osName} from './os';

const DURATION = 2000;
const LOOK = `position:fixed;left:50%;bottom:96px;transform:translateX(-50%);padding:10px 18px;border-radius:20px;
  background:rgba(0,0,0,.75);color:white;font:14px sans-serif;z-index:1000;pointer-events:none`;

export function showSystemToast(text: string) {
  if (osName !== 'android') return;
  const notice = document.createElement('div');
  notice.setAttribute('role', 'status');
  notice.style.cssText = LOOK;
  notice.textContent = text;
  document.body.append(notice);
  setTimeout(() => notice.remove(), DURATION);
}
