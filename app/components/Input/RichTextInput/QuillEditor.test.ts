import {formatHtml} from '@/app/services/HtmlTextUtils';
import {uploadFile} from '@/app/services/upload';
import {settle} from '@/backend/testBackend.fixture';
import {showToast} from '../../overlays/Toast';
import {QuillEditor} from './QuillEditor';

jest.mock('@/app/services/upload', () => ({uploadFile: jest.fn()}));
jest.mock('../../overlays/Toast', () => ({showToast: jest.fn()}));

const PHOTO = {path: 'file:///a.jpg', mime: 'image/jpeg', width: 9, height: 9, data: 'AA=='};
const ADDRESS = 'https://files.test/a.jpg';

function open(initialValue?: object, Editor = QuillEditor) {
  const calls: string[][] = [];
  const editCallback = jest.fn();
  const pickCallback = jest.fn();
  const editor = new Editor({
    call: (...call) => calls.push(call),
    openImageSheet: jest.fn(),
    showKeyboard: jest.fn(),
    props: () => ({initialValue, editCallback, pickCallback}),
  });
  editor.onLoad();
  return {
    editor,
    editCallback,
    pickCallback,
    called: (name: string) => calls.filter(call => call[0] === name).map(call => call[1]),
  };
}

test('a web page that loads again gets the current text, not the initial one', () => {
  const {editor, called} = open({cover: {url: '/tmp/a.jpg'}, title: ' 旧 ', content: formatHtml("<p>it's</p>")});
  editor.onMessage('GET_TITLE_VALUE# 新 # 题 ');
  editor.onMessage('GET_CONTENT#{"content":"<p>新</p>","wordCount":1}');
  editor.onLoad();
  expect(called('setTitleValue')).toEqual(['旧', '新 # 题']);
  expect(called('setContentValue')).toEqual(["<p>it's</p>", '<p>新</p>']);
  expect(called('uploadCoverImage')).toEqual(['', '']);
});

test('of several publish requests only the last runs, after the web page has sent its text', () => {
  const {editor} = open();
  const [first, last] = [jest.fn(), jest.fn()];
  const answer = 'GET_PUBLISH_VALUE#{"cover":"https://a.cn/b.png","title":" 题 ","content":"","wordCount":0}';
  editor.onMessage(answer);
  editor.setPublishValueCallback({params: {}, callback: first});
  editor.setPublishValueCallback({params: {privacy: true}, callback: last});
  editor.getPublishValue();
  editor.onMessage(answer);
  expect(first).not.toHaveBeenCalled();
  expect(last.mock.calls).toEqual([[{privacy: true}]]);
  expect(editor.publishValue).toMatchObject({cover: {localPath: '', url: 'https://a.cn/b.png'}, title: '题'});
});

test('a cover that was removed during its upload does not come back', async () => {
  const {editor, called} = open();
  let finish = (_: object) => {};
  jest.mocked(uploadFile).mockReturnValueOnce(new Promise(resolve => (finish = resolve as any)) as any);
  editor.onMessage('OPEN_COVER_IMAGE_PICKER#');
  const upload = editor.onPicked(PHOTO);
  await settle();
  const {localPath} = editor.publishValue.cover;
  expect(localPath).toMatch(/^picked:/);
  editor.onMessage('DELETE_COVER_IMAGE#');
  finish({savedPos: ADDRESS});
  await upload;
  expect(editor.publishValue.cover).toEqual({localPath: '', url: ''});
  expect(called('uploadCoverImage')).toEqual([localPath]);
});

test('pickCallback gets the place of the picture while the picker is open', () => {
  const {editor, pickCallback} = open();
  for (const request of ['OPEN_COVER_IMAGE_PICKER#', 'OPEN_CONTENT_IMAGE_PICKER#']) {
    editor.onMessage(request);
    for (const isPicking of [true, false]) editor.onPicking(isPicking);
  }
  expect(pickCallback.mock.calls).toEqual([['cover'], [undefined], ['text'], [undefined]]);
});

test('pictures whose upload failed stay in the draft and are uploaded after a restart', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const upload = jest.mocked(uploadFile);
  upload.mockRejectedValue(new Error('no network'));
  const {editor, called} = open();
  const hold = (content: string) => editor.onMessage(`GET_CONTENT#${JSON.stringify({content, wordCount: 1})}`);
  editor.onMessage('OPEN_COVER_IMAGE_PICKER#');
  await editor.onPicked(PHOTO);
  editor.onMessage('OPEN_CONTENT_IMAGE_PICKER#');
  await editor.onPicked(PHOTO);
  const [inserted] = called('setContentImage');
  hold(`<p>一<img src="${inserted}"></p>`);
  expect(jest.mocked(showToast).mock.calls).toEqual([[{text: '网络错误'}], [{text: '网络错误'}]]);
  expect(await editor.uploadPictures()).toBe(false);

  const {cover, content} = editor.publishValue;
  const draft = {cover: {url: cover.localPath}, title: '', content: formatHtml(content)};
  upload.mockReset().mockImplementation(async payload => ({...payload, savedPos: ADDRESS}));
  let again = {} as ReturnType<typeof open>;
  // imports the modules anew, as after a restart: only stored data remains
  jest.isolateModules(() => {
    again = open(draft, require('./QuillEditor').QuillEditor);
  });
  expect(await again.editor.uploadPictures()).toBe(true);
  expect(again.editor.publishValue).toMatchObject({cover: {url: ADDRESS}, content: `<p>一<img src="${ADDRESS}"></p>`});
  expect(upload.mock.calls.map(([{fileUri}]) => fileUri)).toEqual(Array(2).fill('data:image/jpeg;base64,AA=='));
});

test('a picture that is pasted from another text is shown, and uploaded only once', async () => {
  const upload = jest.mocked(uploadFile);
  upload.mockReset().mockReturnValueOnce(new Promise(() => {}));
  const from = open();
  from.editor.onMessage('OPEN_CONTENT_IMAGE_PICKER#');
  from.editor.onPicked(PHOTO);
  await settle();
  const [address] = from.called('setContentImage');
  const {editor, called} = open();
  const content = `<p>一<img src="${address}"></p>`;
  for (const wordCount of [1, 2]) editor.onMessage(`GET_CONTENT#${JSON.stringify({content, wordCount})}`);
  await settle();
  expect(called('knowPicture')).toEqual([address]);
  expect(upload).toHaveBeenCalledTimes(1);
});

test('a cover whose picture is on another device stays in the draft', async () => {
  const url = `picked:${'0'.repeat(32)}`;
  const {editor} = open({cover: {url}, title: '题', content: ''});
  expect(await editor.uploadPictures()).toBe(false);
  await settle();
  expect(editor.publishValue.cover).toEqual({localPath: url, url: ''});
});
