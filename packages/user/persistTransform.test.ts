import {action, type PlainAction} from '@/packages/common/actions';
import type {RootState} from '@/packages/common/state';
import {persistTransformer} from './persistTransform';
import {UserDetail} from './records/UserDetail';
import {UserInfo} from './records/UserInfo';
import {reducer} from './reducer';
import {activeUserAndToken, getUserPermissions, userDetailById, userInfoById, userLoginTimeById} from './selectors';

/** A fake of the phone's protected storage that records its changes. */
function protectedStorage(token?: string) {
  const store = {
    token,
    writes: [] as string[],
    failing: false,
    get: async () => {
      if (store.failing) throw new Error('locked');
      return store.token;
    },
    set: async (value: string) => {
      store.token = value;
      store.writes.push('set');
    },
    remove: async () => {
      store.token = undefined;
      store.writes.push('remove');
    },
  };
  return store;
}

const after = (actions: PlainAction[], state = reducer(undefined, {type: 'START'})) => actions.reduce(reducer, state);
const users = (count: number) =>
  action('ADD_USER_INFOS', {userList: Array.from({length: count}, (_, n) => new UserInfo({id: `u${n}`}))});
const login = (id: string) =>
  action('LOGIN_SUCCEED', {
    userInfo: new UserInfo({id, nickname: '小满', token: 'secret-token'}),
    userDetail: new UserDetail({id: 'd1', school: '一中', loginInfo: {time: '2020-01-01T00:00:00.000Z'}}),
  });
const permit = (userId: string) =>
  action('ON_PERMISSION_LOADED', {userId, perms: {permissions: {MANAGE_USER: true}, editorRole: 'Level1'}});

/** Saves the state as JSON and restores it, like a restart of the app. */
async function restart(state: ReturnType<typeof after>, secureStore: ReturnType<typeof protectedStorage>) {
  const text = JSON.stringify(await persistTransformer({secureStore}).save(state));
  const user = await persistTransformer({secureStore}).restore(JSON.parse(text));
  return {text, state: {user: after([{type: 'REHYDRATE', payload: {user}}])} as RootState};
}

test('the session survives a restart, with its token in the protected storage only', async () => {
  const secureStore = protectedStorage();
  const {text, state} = await restart(after([users(60), login('u54'), permit('u54'), permit('u2')]), secureStore);
  expect(text).not.toContain('secret-token');
  expect(Object.keys(JSON.parse(text).profiles)).toEqual([...Array.from({length: 50}, (_, n) => `u${n}`), 'u54']);

  expect(activeUserAndToken(state)).toEqual({activeUser: 'u54', token: 'secret-token'});
  expect(state.user.isAutoLogin).toBe(true);
  expect(userInfoById(state, 'u54')).toMatchObject({nickname: '小满', token: undefined});
  expect(userDetailById(state, 'u54').school).toBe('一中');
  expect(userLoginTimeById(state, 'u54')).toBe('2020-01-01T00:00:00.000Z');
  expect([getUserPermissions(state, 'u54'), getUserPermissions(state, 'u2')]).toEqual([{MANAGE_USER: true}, {}]);
  expect(state.user.profiles.size).toBe(51);
});

test('after a sign-out neither session nor permissions are restored, and a token from an earlier installation is removed', async () => {
  const secureStore = protectedStorage('left-token');
  const {state} = await restart(after([login('u1'), permit('u1'), action('LOGIN_OUT', {})]), secureStore);
  expect(secureStore.token).toBeUndefined();
  expect(activeUserAndToken(state)).toEqual({activeUser: undefined, token: undefined});
  expect(state.user.permission.size).toBe(0);
  expect(userInfoById(state, 'u1').nickname).toBe('小满');
});

test('the token of a new registration isn’t in the saved JSON either', async () => {
  const registered = action('REGISTER_SUCCEED', {userInfo: new UserInfo({id: 'u1', token: 'secret-token'})});
  expect((await restart(after([registered]), protectedStorage())).text).not.toContain('secret-token');
});

test('the token is only written when it changes, and stays if the protected storage can’t be read for a while', async () => {
  const secureStore = protectedStorage('secret-token');
  const transform = persistTransformer({secureStore});
  await transform.restore({activeUser: 'u1'});
  await transform.save(after([login('u1')]));
  expect(secureStore.writes).toEqual([]);
  await transform.save(after([]));
  await transform.save(after([]));
  await transform.save(after([login('u1')]));
  expect(secureStore.writes).toEqual(['remove', 'set']);

  secureStore.failing = true;
  const later = persistTransformer({secureStore});
  const user = await later.restore({activeUser: 'u1'});
  const restored = after([{type: 'REHYDRATE', payload: {user}}]);
  await later.save(restored);
  expect(secureStore.token).toBe('secret-token');
  await later.save(after([action('LOGIN_OUT', {})], restored));
  expect(secureStore.token).toBeUndefined();
});

test('a token that an older version saved in plain text still restores the session', async () => {
  const restored = await persistTransformer({secureStore: protectedStorage()}).restore({
    activeUser: 'u1',
    token: 'old',
  });
  expect(restored).toMatchObject({activeUser: 'u1', token: 'old'});
});

test.each([
  undefined,
  null,
  'x',
  [],
  {profiles: 'x', permission: [1]},
  {activeUser: 'u1', profiles: {u1: null, u2: {}}},
])('the saved value %j can be restored without an error', async saved => {
  const user = await persistTransformer({secureStore: protectedStorage()}).restore(saved);
  expect(() => after([{type: 'REHYDRATE', payload: {user}}, login('u1')])).not.toThrow();
});
