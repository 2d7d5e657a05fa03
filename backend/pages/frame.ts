import {NonJsonResponse} from '../rest/routes';

interface PageText {
  title: string;
  /** The text with which the app shares the page. */
  description?: string;
  /** HTML, inserted as it is. */
  body: string;
}

/**
 * A page of the website, shown by the app in a native web view or, in the browser, in a frame. The page exchanges
 * messages with the app, and reports its URL, which the browser client can't read from the frame. With `?told` in its
 * URL it lists the messages that it has received.
 */
export const webPage = ({title, description, body}: PageText) =>
  new NonJsonResponse(
    'text/html; charset=utf-8',
    `<!doctype html><html lang="zh"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title>${description ? `<meta name="description" content="${description}">` : ''}<style>${STYLE}</style>
<main>${body}<section id="news" hidden><h2>应用告诉这一页</h2><ul id="told"></ul></section></main><script>${SCRIPT}</script></html>`,
    true,
  );

const STYLE = `
body{margin:0;background:#f4f7fb;color:#333;font:16px/1.7 -apple-system,"PingFang SC","Microsoft YaHei",sans-serif}
main{max-width:560px;margin:auto;padding:20px 16px 40px}
h1{margin:4px 0 8px;font-size:24px;line-height:1.35}h2{margin:0 0 6px;font-size:15px}p{margin:0 0 12px}
section{margin:16px 0;padding:14px 16px;border-radius:10px;background:#fff}
ul{margin:0;padding-left:20px}#told{font-size:13px;color:#777;overflow-wrap:anywhere}#told:empty::before{content:"还没有告诉什么"}
a{color:#2b95fe}button{display:block;width:100%;margin:12px 0;padding:12px;border:0;border-radius:22px;background:#2b95fe;color:#fff;font-size:16px}
.known [data-tell=jump_login]{display:none}
.head{margin:-20px -16px 16px;padding:28px 16px 22px;background:linear-gradient(135deg,#2b95fe,#7cc4ff);color:#fff}.head p{margin:0;opacity:.9}
.gold{background:linear-gradient(160deg,#fccf0f,#ffe678);color:#5a4300}`;

const SCRIPT = `
const app = window.ReactNativeWebView;
news.hidden = !new URLSearchParams(location.search).has('told');
const isFramed = !app && parent !== window;
const tell = message => (app ? app.postMessage(JSON.stringify(message)) : isFramed && parent.postMessage(JSON.stringify(message), '*'));
const hear = ({data}) => {
  let message;
  try { message = JSON.parse(data); } catch { return; }
  const {type, token, ...more} = message;
  const asked = document.querySelector('[data-tell=ask-platform]');
  if (asked && type === 'reply-platform') asked.textContent = more.platform === 'ios' ? '苹果手机' : '安卓手机';
  if (token) document.body.className = 'known';
  const item = document.createElement('li');
  item.textContent = [type, ...Object.values(more), token && '已登录'].filter(Boolean).join(' · ');
  told.append(item);
};
addEventListener('message', hear);
addEventListener('click', event => {
  const asks = event.target.closest('[data-tell]');
  if (asks) tell({type: asks.dataset.tell});
  const link = event.target.closest('a[href]');
  if (!link || !isFramed) return;
  event.preventDefault();
  tell({frame: {wants: link.href}});
});
if (isFramed) tell({frame: {stands: {address: location.href, title: document.title}}});
const description = document.querySelector('meta[name=description]');
if (isFramed && description) tell({type: 'share_text', text: description.content});
`;
