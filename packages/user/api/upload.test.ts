/** @jest-environment node */

import AV from 'leancloud-storage/core';
import {PASSWORD} from '@/backend/seeds/people';
import {callsOf, startUserStore} from '../actions/startUserStore.fixture';
import {isMobilePhoneNum} from './phoneNumbers';
import {batchedUploadFiles, getMimeTypeByUri, uploadFile} from './upload';

test.each([
  ['file:///a/b.jpg', 'image/jpeg'],
  ['/a/b.gif', 'image/gif'],
  ['c.mp4', 'video/mp4'],
  ['c.mp3', 'audio/mpeg'],
  ['c.JPG', 'text/plain'],
  ['c.wbr', 'text/plain'],
  ['constructor', 'text/plain'],
])('the MIME type of %s is %s', (uri, type) => expect(getMimeTypeByUri(uri)).toBe(type));

test('only numbers with the older prefixes are treated as mobile numbers', () => {
  const numbers = [
    '13800000000',
    '14800000000',
    '17800000000',
    '16600000000',
    '19900000000',
    '1380000000',
    '138000000001',
  ];
  expect(numbers.map(isMobilePhoneNum)).toEqual([true, true, true, false, false, false, false]);
});

test('files are uploaded in order, and a web URL is only registered', async () => {
  const {backend} = await startUserStore();
  await AV.User.logIn('13800000001', PASSWORD);
  const address = 'https://pictures.test/a.png';
  const uploadPayloads = [
    {fileUri: `data:image/png;base64,${btoa('picture')}`, fileName: 'me.png', propName: 'avatar'},
    {fileUri: address, propName: 'backgroundImg'},
  ];
  const [picture, web] = await batchedUploadFiles({uploadPayloads});
  expect(picture.propName).toBe('avatar');
  expect(picture.savedPos).toMatch(/^http/);
  expect(web).toEqual({...uploadPayloads[1], savedPos: address});

  backend.control.answer({func: 'POST /fileTokens', error: {code: 403, message: '不行'}});
  await expect(uploadFile(uploadPayloads[0])).rejects.toMatchObject({code: 403});
  expect(callsOf(backend, 'POST /files')).toHaveLength(1);
});
