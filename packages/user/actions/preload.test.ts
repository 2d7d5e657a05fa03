/** @jest-environment node */
import {idFromName} from '@/backend/ids';
import {settle} from '@/backend/testBackend.fixture';
import {getUserEditorRole} from '../selectors/permissions';
import {userDetailById, userInfoById} from '../selectors/session';
import {preloadData, registerPreload} from './preload';
import {startUserStore} from './startUserStore.fixture';

test('preloading stores the responses that succeed, and requests no user data for a visitor', async () => {
  const {backend, store} = await startUserStore();
  const load = async (userId: string | undefined, ...preloadFuncs: string[]) => {
    store.dispatch(preloadData({userId, preloadFuncs}));
    await settle();
  };
  const before = store.getState();
  await load(undefined, 'fetchUserPermissions', 'fetchUserInfo', 'of another kind');
  expect(backend.control.calls()).toEqual([]);
  expect(store.getState()).toBe(before);

  const teacher = idFromName('沈砚秋');
  backend.control.answer({func: 'wexaGetUserPermissions', error: {code: 1, message: 'no'}, times: 1});
  registerPreload('greeting', {
    load: async () => '你好',
    actions: greeting => [{type: 'UPDATE_USER_BASIC_INFO', payload: {userInfo: {id: 'u1', nickname: greeting}}}],
  });
  registerPreload('unreadable', {load: async () => ({}), actions: (answer: any) => answer.rows.map(String)});
  await load(teacher, 'fetchUserPermissions', 'fetchUserInfo', 'unreadable', 'greeting');
  expect(getUserEditorRole(store.getState(), teacher)).toBeUndefined();
  expect(userInfoById(store.getState(), teacher).nickname).toBe('沈砚秋');
  expect(userDetailById(store.getState(), teacher).school).toBe('纸鹤中学');
  expect(userInfoById(store.getState(), 'u1').nickname).toBe('你好');

  await load(teacher, 'fetchUserPermissions');
  expect(getUserEditorRole(store.getState(), teacher)).toBe('Level3');
});
