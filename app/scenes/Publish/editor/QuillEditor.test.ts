import {formatHtml} from '@/app/services/HtmlTextUtils';
import {uploadFile} from '@/app/services/upload';
import {QuillEditor} from './QuillEditor';

jest.mock('@/app/services/upload', () => ({uploadFile: jest.fn()}));

const PHOTO = {path: 'file:///a.jpg', mime: 'image/jpeg', width: 9, height: 9, data: 'AA=='};
const ADDRESS = 'https://files.test/a.jpg';

function open(initialValue?: object) {
  const calls: string[][] = [];
  const editCallback = jest.fn();
  const editor = new QuillEditor({
    call: (...call) => calls.push(call),
    openImageSheet: jest.fn(),
    showKeyboard: jest.fn(),
    props: () => ({initialValue, editCallback}),
  });
  editor.onLoad();
  return {editor, editCallback, called: (name: string) => calls.filter(call => call[0] === name).map(call => call[1])};
}

test('a page that loads again gets what was written, not what was opened', () => {
  const {editor, called} = open({cover: {url: '/tmp/a.jpg'}, title: ' 旧 ', content: formatHtml("<p>it's</p>")});
  editor.onMessage('GET_TITLE_VALUE# 新 # 题 ');
  editor.onMessage('GET_CONTENT#{"content":"<p>新</p>","wordCount":1}');
  editor.onLoad();
  expect(called('setTitleValue')).toEqual(['旧', '新 # 题']);
  expect(called('setContentValue')).toEqual(["<p>it's</p>", '<p>新</p>']);
  expect(called('uploadCoverImage')).toEqual(['', '']);
});

test('the last request runs once the page has answered', () => {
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

test('a cover that was removed during its upload stays away', async () => {
  const {editor, called} = open();
  let finish = (_: object) => {};
  jest.mocked(uploadFile).mockReturnValue(new Promise(resolve => (finish = resolve as any)) as any);
  editor.onMessage('OPEN_COVER_IMAGE_PICKER#');
  const upload = editor.onPicked(PHOTO);
  expect(editor.publishValue.cover).toEqual({localPath: PHOTO.path, url: ''});
  editor.onMessage('DELETE_COVER_IMAGE#');
  finish({savedPos: ADDRESS});
  await upload;
  expect(editor.publishValue.cover).toEqual({localPath: '', url: ''});
  expect(called('uploadCoverImage')).toEqual([PHOTO.path]);
});
