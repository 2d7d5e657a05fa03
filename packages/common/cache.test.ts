import {applyMiddleware, legacy_createStore as createStore} from 'redux';
import {thunk} from 'redux-thunk';
import type {Dispatch} from './actions';
import {Cache, type CacheableCall} from './cache';
import {combineSlices} from './slices';

function setUp() {
  const store = createStore(combineSlices({[Cache.reducerKey]: Cache.reducer}) as any, applyMiddleware(thunk));
  const calls: object[] = [];
  const wrapper: CacheableCall = async params => {
    calls.push(params);
    if (params.fail) throw {code: 1};
    return {n: calls.length};
  };
  wrapper.cloudFuncName = 'wexaFetchFeedContent';
  const fetch = (params: object, from = wrapper) =>
    Cache.fetchPromise(store.dispatch as Dispatch, store.getState as any, from, params);
  return {store, calls, wrapper, fetch};
}

afterEach(() => jest.useRealTimers());

test('a response is cached until something changes or a minute has passed', async () => {
  jest.useFakeTimers({now: 0});
  const {store, calls, fetch} = setUp();
  const first = await fetch({feedId: 'f1', from: {source: 'a'}, requiredKeys: ['feedId'], onSuccess: () => 1});
  expect(await fetch({feedId: 'f1', from: {source: 'b'}, requiredKeys: ['feedId']})).toBe(first);
  await fetch({feedId: 'f1', page: 0});
  await fetch({feedId: 'f1', page: 1});
  expect(calls).toHaveLength(3);

  store.dispatch(Cache.clearCache());
  await fetch({feedId: 'f1', requiredKeys: ['feedId']});
  expect(calls).toHaveLength(4);

  jest.setSystemTime(61_000);
  await fetch({feedId: 'f1', requiredKeys: ['feedId']});
  await fetch({feedId: 'f1', requiredKeys: ['feedId'], noCache: true});
  expect(calls).toHaveLength(6);
});

test('a request with `noCache` removes the older entries', async () => {
  jest.useFakeTimers({now: 0});
  const {calls, fetch} = setUp();
  await fetch({list: 'before'});
  jest.setSystemTime(10);
  await fetch({feedId: 'f1', noCache: true});
  await fetch({list: 'after'});
  for (const params of [{list: 'after'}, {feedId: 'f1'}]) await fetch(params);
  expect(calls).toHaveLength(3);
  await fetch({list: 'before'});
  expect(calls).toHaveLength(4);
});

test('wrappers of the same function have separate entries, and failures are not cached', async () => {
  const {calls, wrapper, fetch} = setUp();
  const other: CacheableCall = Object.assign(async () => 'other', {cloudFuncName: wrapper.cloudFuncName});
  await fetch({id: 'x'});
  expect(await fetch({id: 'x'}, other)).toBe('other');
  await expect(fetch({fail: true})).rejects.toEqual({code: 1});
  await expect(fetch({fail: true})).rejects.toEqual({code: 1});
  expect(calls).toHaveLength(3);
});

test('a response that was requested before a change is not cached', async () => {
  const {store, calls, fetch} = setUp();
  const early = fetch({feedId: 'f1'});
  store.dispatch(Cache.clearCache());
  await early;
  await fetch({feedId: 'f1'});
  expect(calls).toHaveLength(2);
});

test('equal calls during a request share it, unless something has changed or `noCache` is set', async () => {
  const {store, calls, fetch} = setUp();
  const both = await Promise.all([fetch({feedId: 'f1'}), fetch({feedId: 'f1'})]);
  expect([both[0] === both[1], calls.length]).toEqual([true, 1]);
  const refreshCount = [fetch({feedId: 'f1', noCache: true}), fetch({feedId: 'f1', noCache: true})];
  expect(calls).toHaveLength(3);
  await Promise.all(refreshCount);

  const early = fetch({feedId: 'f2'});
  store.dispatch(Cache.clearCache());
  const late = fetch({feedId: 'f2'});
  expect(calls).toHaveLength(5);
  await Promise.all([early, late]);

  const failing = [fetch({fail: true}), fetch({fail: true})];
  expect(await Promise.allSettled(failing)).toEqual(Array(2).fill({status: 'rejected', reason: {code: 1}}));
  await expect(fetch({fail: true})).rejects.toEqual({code: 1});
  expect(calls.filter(params => 'fail' in params)).toHaveLength(2);
});
