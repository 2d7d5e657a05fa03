import {act, fireEvent, render, screen} from '@testing-library/react-native';
import storage from 'expo-sqlite/kv-store';
import {Provider} from 'react-redux';
import {open} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {LocalStorage} from '@/app/services/LocalStorage';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {groupId} from '@/backend/seeds/groups';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {addEducationRecord} from '@/packages/user/actions/education';
import {loginWithPwd} from '@/packages/user/actions/session';
import CampusDetailScene from './CampusDetailScene';
import CampusSquareScene from './CampusSquareScene';
import {CampusRanking} from './detail/CampusRanking';
import {useCampusData} from './detail/useCampusData';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  setStatusBar: jest.fn(),
  useScene: () => ({isShowing: () => true}),
  useIsShowing: () => true,
}));

const SCHOOL = groupId('纸鹤中学');
const refused = {code: 1, message: 'refused'};

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

beforeEach(async () => {
  (storage as unknown as {texts: Map<string, string>}).texts.clear();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
});

const onMembers = jest.fn();
let load: () => Promise<void>;

function Ranking() {
  const {pageData, hasFailed, rankFetchDatas} = useCampusData({groupId: SCHOOL, onMembers});
  load = rankFetchDatas;
  return <CampusRanking groupId={SCHOOL} campusData={pageData} hasFailed={hasFailed} reload={rankFetchDatas} />;
}

test('the ranking of a school shows a spinner, a failure, its data, and cached data on the next visit', async () => {
  backend.control.answer({func: 'wexaFetchCampusRankData', error: refused});
  const first = render(<Ranking />);
  expect(screen.getByLabelText('加载中')).toBeTruthy();
  await act(load);
  backend.control.answer({func: 'wexaFetchCampusRankData'});
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  expect(screen.getByText('查看全部班级(12)')).toBeTruthy();
  expect(screen.getByText('学校名师')).toBeTruthy();
  expect(onMembers.mock.lastCall[0]).toContain(backend.db.first('_User', {nickname: '裴远山'})?.objectId);
  first.unmount();

  backend.control.answer({func: 'wexaFetchCampusAchvData', error: refused});
  render(<Ranking />);
  await settle();
  expect(screen.getByText('查看全部班级(12)')).toBeTruthy();
});

test('a school whose `group` slice was not saved shows from the cache after a restart, and one press reloads all of it', async () => {
  const visit = () =>
    render(
      <Provider store={store as any}>
        <CampusDetailScene groupId={SCHOOL} />
      </Provider>,
    );
  const first = visit();
  await settle();
  first.unmount();

  store = createAppStore();
  setStore(store);
  // the cached responses have expired
  const later = Date.now() + 130_000;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => later);
  const loads = ['wexaGetGroupInfo_2', 'wexaFetchCampusAchvData', 'wexaFetchContentFlowDatas'];
  for (const func of loads) backend.control.answer({func, error: refused});
  visit();
  await settle();
  expect(screen.getAllByText('纸鹤中学')).not.toHaveLength(0);

  for (const func of loads) backend.control.answer({func});
  const before = backend.control.calls().length;
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  const again = backend.control.calls().slice(before);
  expect(again.map(({func}) => func)).toEqual(expect.arrayContaining(loads));
  clock.mockRestore();
});

test('cached data that is read after the responses does not replace them', async () => {
  let tell: ((error?: unknown, kept?: unknown) => void) | undefined;
  const {getObjData} = LocalStorage;
  const reading = jest.spyOn(LocalStorage, 'getObjData').mockImplementation(request => {
    if (request.key.startsWith('CAMPUS_HOME')) tell = request.callback;
    else getObjData(request);
  });
  render(<Ranking />);
  await act(load);
  act(() => tell?.(undefined, {rankData: {newestArticle: []}}));
  expect(screen.getByText('活跃班级')).toBeTruthy();
  reading.mockRestore();
});

test('the campus square shows the school of the signed-in user, not the cached school of the previous user', async () => {
  const left = {groupId: groupId('潮声中学'), name: '潮声中学', articCnt: 77};
  LocalStorage.saveObjData({key: 'CAMPUS_SQUARE_VIEW', value: {mySchoolInfo: {schoolInfo: left}}});
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  backend.control.answer({func: 'wexaFetchCampusSquareAchvData', error: refused});
  render(
    <Provider store={store as any}>
      <CampusSquareScene />
    </Provider>,
  );
  await settle();
  expect(screen.queryByText(/77篇作品/)).toBeNull();
  fireEvent.press(screen.getByText('前往我的学校'));
  expect(open).not.toHaveBeenCalled();
});

test('the campus square reloads when the user adds his school', async () => {
  await store.dispatch(loginWithPwd({username: '13800000026', password: PASSWORD}));
  render(
    <Provider store={store as any}>
      <CampusSquareScene />
    </Provider>,
  );
  await settle();
  expect(screen.getByText('去设置')).toBeTruthy();
  const userId = backend.db.first('_User', {nickname: '新来的同学'})?.objectId ?? '';
  const school = {schoolCode: 'S001', schoolName: '纸鹤中学', period: '初中', beginTime: [2026, 9], endTime: [2029, 6]};
  await act(() => store.dispatch(addEducationRecord({userId, ...school} as any)));
  await settle();
  fireEvent.press(screen.getByText('前往我的学校'));
  expect(open).toHaveBeenCalledWith('CAMPUS_DETAIL', expect.objectContaining({groupId: SCHOOL}));
});
