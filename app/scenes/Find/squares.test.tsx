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
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd, logOut} from '@/packages/user/actions/session';
import {type ActivityGroup, activityRows} from './activitySections';
import {CampusSquare} from './CampusSquare';

jest.mock('@/app/router', () => ({open: jest.fn(), useScene: () => undefined}));

const SQUARE = 'wexaFetchCampusSquareAchvData';

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const signIn = async (username: string) => {
  await act(async () => void (await store.dispatch(loginWithPwd({username, password: PASSWORD}))));
  await settle();
};
const pressOwnSchool = () => {
  jest.mocked(open).mockClear();
  fireEvent.press(screen.getByText('我的学校 '));
  return jest.mocked(open).mock.lastCall?.[1];
};
const asked = () => backend.control.calls().filter(({func}) => func === SQUARE);

beforeEach(async () => {
  (storage as unknown as {texts: Map<string, string>}).texts.clear();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
});

const show = async () => {
  render(
    <Provider store={store as any}>
      <CampusSquare />
    </Provider>,
  );
  await settle();
};

test('"my school" opens the user\'s own school, even if the data were loaded for another user', async () => {
  const schoolInfo = {groupId: groupId('潮声中学'), name: '潮声中学'};
  LocalStorage.saveObjData({key: 'CAMPUS_SQUARE_VIEW', value: {mySchoolInfo: {schoolInfo}}});
  backend.control.answer({func: SQUARE, error: {code: 1, message: 'refused'}});
  await show();
  expect(screen.getByText('活跃学校')).toBeTruthy();
  expect(screen.queryByText('我的学校 ')).toBeNull();

  await signIn('13800000001');
  expect(pressOwnSchool()).toBeUndefined();
  backend.control.answer({func: SQUARE});
  await act(async () => void (await store.dispatch(logOut())));
  await signIn('13800000001');
  expect(pressOwnSchool()).toMatchObject({groupId: groupId('纸鹤中学'), groupName: '纸鹤中学', comeFrom: 'find'});
});

test('a user who signs in during a load gets his own school once it has ended', async () => {
  const arrive = delayResponse(backend, {func: SQUARE});
  await show();
  const before = asked().length;
  await signIn('13800000005');
  expect(asked()).toHaveLength(before);
  await arrive();
  expect(pressOwnSchool()).toMatchObject({groupId: groupId('潮声中学')});
});

test('a campus square that could not be loaded can be reloaded', async () => {
  backend.control.answer({func: SQUARE, error: {code: 1, message: 'refused'}});
  await show();
  backend.control.answer({func: SQUARE});
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  expect(screen.getByText('第22期')).toBeTruthy();
});

test('each activity is listed once, running ones first, then ended ones by their end', () => {
  const activity = (id: string, status: string, endTime?: string) => ({id, status, endTime}) as ActivityGroup;
  const groups = [
    activity('old', 'expired', '2026-01-01T00:00:00.000Z'),
    activity('timeless', 'expired'),
    activity('running', 'activated'),
    activity('new', 'expired', '2026-02-01T00:00:00.000Z'),
    activity('running', 'activated'),
    activity('draft', 'other'),
  ];
  const names = activityRows(groups).map(row =>
    'title' in row ? row.title : `${row.group.id}${row.isLast ? '.' : ''}`,
  );
  expect(names).toEqual(['进行中', 'running.', '已结束', 'new', 'old', 'timeless.']);
  expect(activityRows(groups.slice(0, 1)).length).toBe(2);
});
