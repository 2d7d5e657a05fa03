import type {Backend} from '@/backend/backend';
import {inProcessTransport} from '@/backend/inProcess';
import {createTestBackend} from '@/backend/testBackend.fixture';
import {initLibrary} from '@/packages/common/cloud/library';
import {batchedUploadFiles, getMimeTypeByUri, getUploadFilePayload, uploadFile} from './upload';

let backend: Backend;
let sent: {data: any; name: string}[];
let steps: number[];

/**
 * On phones, the app passes only the path of a file, and the system reads the file during the upload. Here, a `Blob`
 * takes the place of the file's content.
 */
beforeEach(async () => {
  backend = await createTestBackend();
  sent = [];
  steps = [100];
  const transport = inProcessTransport(backend);
  initLibrary(
    {appId: 'app', appKey: 'key', serverURL: 'http://backend.test'},
    {
      ...transport,
      upload(url, file, options) {
        sent.push({data: file.data, name: file.name});
        for (const percent of steps) options?.onprogress?.({loaded: percent, total: 100, percent});
        return transport.upload(url, {...file, data: new Blob(['picture'])}, options);
      },
    },
  );
});

test('on phones, a file is uploaded as its URI, name and type', async () => {
  const uploaded = await uploadFile({fileUri: '/var/x.png', platform: 'ios', feedId: 'f1'});
  expect(sent).toEqual([{name: 'x.png', data: {uri: 'file:///var/x.png', name: 'x.png', type: 'image/png'}}]);
  expect(uploaded).toMatchObject({fileUri: '/var/x.png', feedId: 'f1'});
  expect(uploaded.savedPos).toMatch(/^http:\/\/backend\.test\/files\/\w+\.png$/);

  await uploadFile({fileUri: 'file:///var/y.mov', mime: 'video/quicktime', fileName: 'film.mov'});
  expect(sent[1].data).toEqual({uri: 'file:///var/y.mov', name: 'film.mov', type: 'video/quicktime'});
});

test('on phones, a picture in a `data:` URI is also uploaded as its URI, name and type', async () => {
  const forms = FormData.prototype as {getParts?: () => unknown};
  forms.getParts = () => [];
  const fileUri = 'data:image/png;base64,AA==';
  await uploadFile({fileUri, mime: 'image/png', fileName: 'picture.png'}).finally(() => delete forms.getParts);
  expect(sent).toEqual([{name: 'picture.png', data: {uri: fileUri, name: 'picture.png', type: 'image/png'}}]);
});

test('a file that has a web URL is recorded, not uploaded', async () => {
  const {savedPos} = await uploadFile({fileUri: 'https://example.org/a/spring.png'});
  expect([savedPos, sent]).toEqual(['https://example.org/a/spring.png', []]);
  expect(backend.control.objects('_File').at(-1)).toMatchObject({name: 'spring.png'});
});

test('progress is reported in steps of more than 2 percent, and for several files as their average', async () => {
  steps = [1, 2, 3.5, 50, 97, 98, 99, 100];
  const one: number[] = [];
  await uploadFile({fileUri: '/a.png', onProgress: ({percent}) => one.push(percent)});
  expect(one).toEqual([3.5, 50, 97, 98, 99, 100]);

  steps = [100];
  const both: number[] = [];
  const uploadPayloads = [{fileUri: '/a.png'}, {fileUri: '/b.png'}];
  const uploaded = await batchedUploadFiles({uploadPayloads, onProgress: ({percent}) => both.push(percent)});
  expect(both).toEqual([50, 100]);
  expect(uploaded.map(({fileUri}) => fileUri)).toEqual(['/a.png', '/b.png']);
});

test('a refused upload fails with the backend’s error, and the whole batch with it', async () => {
  backend.control.answer({func: 'POST /fileTokens', error: {code: 403, message: 'Forbidden'}});
  await expect(uploadFile({fileUri: '/a.png'})).rejects.toMatchObject({code: 403});
  await expect(batchedUploadFiles({uploadPayloads: [{fileUri: '/a.png'}]})).rejects.toMatchObject({code: 403});
});

test('the type of a file depends on its ending, in lower case', () => {
  const types = ['a.jpeg', 'b.gif', 'c.JPG', 'none', 'd.mp3'].map(getMimeTypeByUri);
  expect(types).toEqual(['image/jpeg', 'image/gif', 'text/plain', 'text/plain', 'audio/mpeg']);
});

test('getUploadFilePayload finds the files among the fields of an object', () => {
  const avatar = {type: 'file', fileUri: '/a.png', fileName: 'a.png'};
  expect(getUploadFilePayload({avatar, nickname: '小满', detail: undefined, cover: null}, 'ios')).toEqual([
    {propName: 'avatar', platform: 'ios', fileUri: '/a.png', fileName: 'a.png'},
  ]);
});
