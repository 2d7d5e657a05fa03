import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {osName} from '@/app/platform/os';

/**
 * Makes `window.postMessage` send its text to the app, too. `toString` imitates the browser's own function, which some
 * libraries require. `reachesApp` prevents a second replacement: Android may run the script twice.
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

/** On phones, `BridgedWebView` runs this script in its web page. */
export const pageScript = whole(LISTEN, ...fitting);
/** Like `pageScript`, but the page also sends its description for sharing. */
export const shareablePageScript = whole(LISTEN, ...fitting, DESCRIBE);
