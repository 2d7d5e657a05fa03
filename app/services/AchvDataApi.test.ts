import storage from 'expo-sqlite/kv-store';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {groupId} from '@/backend/seeds/groups';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {getGroupById} from '@/packages/content/model/group/selectors';
import {loginWithPwd} from '@/packages/user/actions/session';
import {activeUserId} from '@/packages/user/selectors/session';
import {
  fetchCampusAchvData,
  fetchCampusRankData,
  fetchCampusSquareAchvData,
  fetchFindRankAchvData,
  fetchOrBypassCache,
} from './AchvDataApi';
import {setStore} from './currentStore';

const SCHOOL = {groupId: groupId('纸鹤中学')};
let backend: Backend;

beforeEach(async () => {
  (storage as unknown as {texts: Map<string, string>}).texts.clear();
  backend = await createTestBackend();
});

const start = () => {
  const store = createAppStore();
  setStore(store);
  return store;
};
const asked = (func: string) => backend.control.calls().filter(call => call.func === func);

test('fetching a school’s page puts the school into the store, unless the response was cached', async () => {
  const visitors = start();
  const {schoolInfo, ...answer} = await fetchCampusAchvData(SCHOOL);
  expect(answer).not.toHaveProperty('fromCache');
  expect(getGroupById(visitors.getState(), SCHOOL.groupId)).toMatchObject({name: schoolInfo.name});
  expect(asked('wexaFetchCampusAchvData')[0].params).not.toHaveProperty('userId');

  const later = start();
  expect(await fetchCampusAchvData(SCHOOL)).not.toHaveProperty('fromCache');
  expect(getGroupById(later.getState(), SCHOOL.groupId).name).toBeUndefined();

  await later.dispatch(loginWithPwd({username: '13800000013', password: PASSWORD}));
  const {member} = (await fetchCampusAchvData(SCHOOL)).schoolInfo;
  const userId = activeUserId(later.getState());
  expect(asked('wexaFetchCampusAchvData').at(-1)?.params).toMatchObject({userId});
  expect(member?.user.objectId).toBe(userId);
  expect(JSON.stringify(later.getState().group)).toContain(member?.objectId);
});

test.each([
  ['wexaFetchCampusSquareAchvData', () => fetchCampusSquareAchvData(SCHOOL)],
  ['wexaFetchCampusAchvData', () => fetchCampusAchvData(SCHOOL)],
  ['wexaFetchCampusRankData', () => fetchCampusRankData(SCHOOL)],
  ['wexaFetchFindRankAchvData', () => fetchFindRankAchvData({})],
] as const)('a response of %s is only cached if it can be used', async (func, fetchBlock) => {
  start();
  for (const answer of [[], {}]) {
    backend.control.answer({func, answer, times: 1});
    await expect(fetchBlock()).rejects.toThrow('unusable');
  }
  expect(await fetchBlock()).toBeTruthy();
  expect(await fetchBlock()).toBeTruthy();
  expect(asked(func)).toHaveLength(3);
});

test('a cached response isn’t returned after a newer one', async () => {
  start();
  await fetchCampusSquareAchvData(SCHOOL);
  await fetchCampusSquareAchvData({...SCHOOL, noCache: true});
  expect(await fetchCampusSquareAchvData(SCHOOL)).not.toHaveProperty('fromCache');
});

test('a request that was cut off doesn’t block the next one', async () => {
  start();
  await fetchCampusSquareAchvData(SCHOOL);
  const later = Date.now() + 121_000;
  jest.spyOn(Date, 'now').mockImplementation(() => later);
  const answer = delayResponse(backend, {func: 'wexaFetchCampusSquareAchvData'});
  const cutOff = fetchCampusSquareAchvData(SCHOOL);
  await settle();
  await expect(fetchCampusSquareAchvData(SCHOOL)).rejects.toMatchObject({code: -10000});
  expect((await fetchOrBypassCache(fetchCampusSquareAchvData, SCHOOL)).mySchoolInfo.schoolInfo).toMatchObject(SCHOOL);
  await Promise.all([cutOff, answer()]);
  jest.restoreAllMocks();
});
