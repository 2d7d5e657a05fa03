import storage from 'expo-sqlite/kv-store';
import AV from 'leancloud-storage/core';
import {settle} from '@/backend/testBackend.fixture';
import {version} from '@/package.json';
import {fetchFindHomeRecommendData} from './AchvDataApi';
import {isGone, runCloudFunc} from './cloud';
import {CachedCloudCall, removeCache} from './responseCache';

const {texts} = storage as unknown as {texts: Map<string, string>};
const run = jest.spyOn(AV.Cloud, 'run');
const name = 'wexaIsHaveNewVersion';
const call = (params: object) => CachedCloudCall(name, params as never) as Promise<any>;
const entryOf = (key: string) => JSON.parse(texts.get(`wexa_local_storage_prod:${key}`) ?? 'null');

beforeEach(() => {
  texts.clear();
  run.mockReset();
});

test('version and platform are written into the caller’s object; callbacks aren’t sent', async () => {
  run.mockResolvedValue({});
  const params: any = {version: '1', platform: 'web', onSuccess: () => 1};
  await runCloudFunc(name, params);
  expect(params).toMatchObject({version, platform: 'ios', deviceInfo: {}});
  expect(run.mock.lastCall?.[1]).not.toHaveProperty('onSuccess');
});

test('a response is cached for two minutes by its function and parameters', async () => {
  run.mockResolvedValueOnce({old: 1, canUpdate: true}).mockResolvedValueOnce({canUpdate: false});
  const now = jest.spyOn(Date, 'now').mockReturnValue(1e12);
  expect(await call({b: 2, a: 1, list: [1, 2], on: true, from: {x: 1}, version: 'x'})).not.toHaveProperty('fromCache');
  await settle();
  expect(entryOf(`${name}12[object Object]1,2true`)).toMatchObject({status: 'ready'});
  expect(await call({a: 1, b: 2, list: [1, 2], on: true, from: {y: 2}, empty: 0})).toMatchObject({
    old: 1,
    fromCache: true,
  });

  now.mockReturnValue(1e12 + 121_000);
  await call({a: 1, b: 2, list: [1, 2], on: true, from: {}});
  await settle();
  // the new response replaces the cached one completely, so the field `old` is gone
  expect(entryOf(`${name}12[object Object]1,2true`).data).toEqual({canUpdate: false});
  removeCache(name, {a: 1, b: 2, list: [1, 2], on: true, from: {}});
  await settle();
  expect(texts.size).toBe(0);
  now.mockRestore();
});

test('a response that was cached before the clock was set back isn’t used', async () => {
  run.mockResolvedValueOnce({canUpdate: true}).mockResolvedValueOnce({canUpdate: false});
  const now = jest.spyOn(Date, 'now').mockReturnValue(1e12);
  await call({a: 1});
  await settle();
  now.mockReturnValue(1e12 - 86_400_000);
  expect(await call({a: 1})).toEqual({canUpdate: false});
  now.mockRestore();
});

test('a cached array is still an array', async () => {
  run.mockResolvedValueOnce([{cover: 'a'}]);
  await call({a: 1});
  await settle();
  expect(Array.from(await call({a: 1}))).toEqual([{cover: 'a'}]);
  expect(run).toHaveBeenCalledTimes(1);
});

test('a second request for an expired response is refused while one is running; a failure ends that state', async () => {
  const key = `${name}g1`;
  const store = (entry: object) => texts.set(`wexa_local_storage_prod:${key}`, JSON.stringify(entry));
  store({status: 'fetching', data: {a: 1}, expiredAt: Date.now() - 1000});
  await expect(call({groupId: 'g1'})).rejects.toEqual({code: -10000, message: 'fetching is already ongoing'});
  await settle();
  expect(entryOf(key)).toMatchObject({status: 'ready', data: {a: 1}});
  run.mockRejectedValueOnce({code: 1});
  await expect(call({groupId: 'g1'})).rejects.toEqual({code: 1});
  await settle();
  expect(entryOf(key).status).toBe('ready');
});

test('recommendations for different contents are cached separately', async () => {
  run.mockImplementation(async (_name, params: any) => ({data: params.content}));
  const contentOf = (groupId: string) => [{type: 'plate', groupId} as const];
  for (const groupId of ['a', 'b', 'a']) {
    expect(await fetchFindHomeRecommendData({content: contentOf(groupId)})).toMatchObject([{groupId}]);
    await settle();
  }
  expect(run).toHaveBeenCalledTimes(2);
});

test.each([
  [101, true],
  ['101', false],
  ['10002', true],
  [403, true],
  [1, false],
])('the code %p means that something is gone: %p', (code, isIt) => expect(isGone({code})).toBe(isIt));
