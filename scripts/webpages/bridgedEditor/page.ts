import {exposeToApp, sendToApp} from '../bridge';
import {Body} from '../writing/Body';
import {Cover} from '../writing/Cover';
import {registerPickedPicture} from '../writing/pictures';
import {Title} from '../writing/Title';
import {throttle} from '../writing/throttle';
import {applyCommand, watchFormats} from './commands';

const byId = (id: string) => document.getElementById(id) as HTMLElement;
const send = (type: string, payload?: string | number) =>
  sendToApp(payload === undefined ? type : `${type}#${payload}`);

const PAUSE = 300;
const UNTIL_LAID_OUT = 300;

const titleField = byId('title') as HTMLTextAreaElement;
const waiting = byId('waiting');

const body: Body = new Body(byId('text'), {
  edit: throttle(() => {
    const {content, wordCount} = body.value;
    send('COUNTER', wordCount);
    send('CONTENTS', content);
  }, PAUSE),
  say: text => send('SAY', text),
});
const title = new Title(titleField, {
  edit: throttle(() => send('TITLE_START_EDIT', title.value), PAUSE),
  leave: () => body.quill.focus(),
});
const cover = new Cover({
  choose: () => send('COVER_OPEN_PICKER'),
  remove: () => send('COVER_DELETE'),
});
titleField.addEventListener('focus', () => send('TITLE_GET_FOCUS'));
body.quill.root.addEventListener('focus', () => send('CONTENT_GET_FOCUS'));
watchFormats(body, status => send('STATUS', JSON.stringify(status)));

function preInsert() {
  body.markPlace();
  waiting.hidden = false;
}
function insert(kind: 'image' | 'video', address: string) {
  waiting.hidden = true;
  // without a URL the message only hides the loading indicator, for instance after a failed upload
  if (address) body.insert(kind, address);
}

const lose_focus = () => body.afterWord(() => (document.activeElement as HTMLElement | null)?.blur());

/**
 * What to do for each message from the application, by the message's prefix. The rest of the message is the argument.
 */
const functions: Record<string, (text: string) => void> = {
  'COVER_START_UPLOAD#': path => cover.show(path, 0),
  'COVER_UPLOAD_PROGRESS#': percent => cover.show(cover.address, Number(percent)),
  'COVER_END_UPLOAD#': url => cover.show(url),
  'LOAD_DRAFT_COVER#': url => cover.show(url),
  'editTitle#': text => {
    title.value = text;
  },
  'editStr#': html => {
    body.load(html);
    send('COUNTER', body.value.wordCount);
  },
  'preInsertImg#': preInsert,
  'preInsertVideo#': preInsert,
  'editImg#': url => insert('image', url),
  'editVideo#': url => insert('video', url),
};

exposeToApp({
  receive(text: string) {
    if (text === 'HIDE_KEYBOARD') return lose_focus();
    const prefix = Object.keys(functions).find(known => text.startsWith(known));
    if (prefix) functions[prefix](text.slice(prefix.length));
    else applyCommand(body, text);
  },
  knowPicture: registerPickedPicture,
});

setTimeout(() => {
  send('LOAD_DRAFT');
  send('LOAD_DATA_END');
}, UNTIL_LAID_OUT);
