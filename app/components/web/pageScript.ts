import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {osName} from '@/app/platform/os';

/**
 * Our pages speak to the application by `postMessage`, which libraries expect to look like the browser's own. Android may
 * say more than once that a page has loaded.
 */
const LISTEN = `
  var post = window.postMessage;
  if (!post.reachesApp) {
    window.postMessage = function (text) {
      if (typeof text === 'string') window.ReactNativeWebView.postMessage(text);
      return post.apply(window, arguments);
    };
    window.postMessage.reachesApp = true;
    window.postMessage.toString = function () {
      return String(Object.hasOwnProperty).replace('hasOwnProperty', 'postMessage');
    };
  }`;

const FIT = `
  var viewport = document.querySelector('meta[name="viewport"]');
  if (viewport) viewport.content = 'width=${PAGE_WIDTH}, user-scalable=0';`;

const DESCRIBE = `
  var about = document.querySelector('meta[name="description"]');
  if (about) window.ReactNativeWebView.postMessage(JSON.stringify({type: 'share_text', text: about.content}));`;

const whole = (...parts: string[]) => `(function () {${parts.join('')}\n})(); true;`;
const fitting = osName === 'android' ? [FIT] : [];

/** Runs in each page that the application shows. */
export const pageScript = whole(LISTEN, ...fitting);
/** The same; the page also tells what sharing shall say of it. */
export const sharedPageScript = whole(LISTEN, ...fitting, DESCRIBE);
