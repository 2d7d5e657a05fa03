/** @jest-environment node */
import storage from 'expo-sqlite/kv-store';
import {setStore} from '@/app/services/currentStore';
import {testBackend} from '@/backend/testBackend';
import {withLine} from '@/packages/messaging/withLine';
import {loginWithPwd} from '@/packages/user/actions/session';
import {createAppStore} from './createAppStore';
import {restoreFromPersistence} from './persistSetup';

jest.mock('@/packages/messaging/withLine', () => ({withLine: jest.fn(async () => true)}));
const {texts} = storage as unknown as {texts: Map<string, string>};

test.each([
  ['an answer', {answer: {datas: [], feedList: [], userList: [], groupList: []}}],
  ['a refusal', {error: {code: 1, message: 'refused'}}],
])('the line of messages waits for the first rows, which end in %s', async (_what, outcome) => {
  texts.clear();
  (withLine as jest.Mock).mockClear();
  const backend = await testBackend();
  const store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  backend.control.answer({func: 'wexaFetchUserTimelineDatas', delay: 400, ...outcome});
  const begin = Date.now();
  await store.dispatch(restoreFromPersistence());
  expect(backend.control.calls().some(({func}) => func === 'wexaFetchUserTimelineDatas')).toBe(true);
  expect(Date.now() - begin).toBeGreaterThanOrEqual(390);
  expect(Date.now() - begin).toBeLessThan(2900);
  expect(withLine).toHaveBeenCalledTimes(1);
});

test('the line of messages asks again for code that did not come', async () => {
  (withLine as jest.Mock).mockClear();
  (withLine as jest.Mock).mockResolvedValueOnce(false);
  await testBackend();
  const store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  await store.dispatch(restoreFromPersistence());
  expect(withLine).toHaveBeenCalledTimes(1);
  await new Promise(resolve => setTimeout(resolve, 3200));
  expect(withLine).toHaveBeenCalledTimes(2);
});
