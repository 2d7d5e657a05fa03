import {exposeToApp, sendToApp} from '../bridge';
import {Body} from '../writing/Body';
import {Cover} from '../writing/Cover';
import {registerPickedPicture} from '../writing/pictures';
import {Title} from '../writing/Title';
import {throttle} from '../writing/throttle';
import {showTools} from './tools';

const byId = (id: string) => document.getElementById(id) as HTMLElement;
const send = (type: string, payload: unknown = '') =>
  sendToApp(`${type}#${typeof payload === 'string' ? payload : JSON.stringify(payload)}`);

const PAUSE = 300;

const body = new Body(byId('text'), {
  edit: throttle(() => send('GET_CONTENT', body.value), PAUSE),
  say: text => send('SAY', text),
});
const title = new Title(byId('title') as HTMLTextAreaElement, {
  edit: throttle(() => send('GET_TITLE_VALUE', title.value), PAUSE),
  leave: () => body.quill.focus(),
});
const cover = new Cover({
  choose: () => send('OPEN_COVER_IMAGE_PICKER'),
  remove: () => send('DELETE_COVER_IMAGE'),
});

const hideKeyboard = () => body.afterWord(() => (document.activeElement as HTMLElement | null)?.blur());

showTools(document.querySelector('nav')!, body, {
  picture() {
    body.markPlace();
    send('OPEN_CONTENT_IMAGE_PICKER');
  },
  hide: hideKeyboard,
});

exposeToApp({
  setBodyHeight(height: string) {
    document.body.style.height = `${height}px`;
  },
  setKeyboardHeight(height: string) {
    document.body.classList.toggle('typing', Number(height) > 0);
  },
  knowPicture: registerPickedPicture,
  uploadCoverImage: (address: string, percent: string) => cover.show(address, Number(percent)),
  setTitleValue(text: string) {
    title.value = text;
  },
  setContentValue(html: string) {
    body.load(html);
    // loading a text doesn't call `edit`, so the application needs this message to learn the word count
    send('GET_CONTENT', body.value);
  },
  setContentImage: (address: string) => body.insert('image', address),
  getPublishValue: () => send('GET_PUBLISH_VALUE', {cover: cover.address, title: title.value, ...body.value}),
  hideKeyboard,
});
