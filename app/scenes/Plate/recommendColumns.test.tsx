import {fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {showToast} from '@/app/components/overlays/Toast';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {groupId} from '@/backend/seeds/groups';
import {asDoubleTap, createTestBackend, settle} from '@/backend/testBackend.fixture';
import {fetchGroupDetail} from '@/packages/content/actions/groupActions';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import RecommendColumnSearch from './RecommendColumnSearch';

jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({pop: jest.fn(), setStatusBar: jest.fn(), open: jest.fn(), currentScene: jest.fn()}));

const PLATE = groupId('成长习作');
const OWN = '教室第三排';
const OTHER = '海边来信';

let backend: Backend;

const press = async (text: string) => {
  fireEvent.press(screen.getAllByText(text)[0]);
  await settle();
};
const search = async (text: string) => {
  const input = screen.getByPlaceholderText('输入专栏名或标签');
  fireEvent.changeText(input, text);
  fireEvent(input, 'submitEditing');
  await settle();
};
const told = () => jest.mocked(showToast).mock.calls.map(([toast]) => toast?.text);

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  const store = createAppStore();
  setStore(store as any);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName('沈砚秋'))}));
  await store.dispatch(fetchGroupDetail({groupId: PLATE}));
  backend.control.answer({
    func: 'wexaFetchRelatedGroupsForPlate',
    error: {code: 1, message: '不行'},
    times: 1,
  });
  const userId = backend.db.getOrThrow('Group', PLATE).abstUser;
  render(
    <Provider store={store as any}>
      <RecommendColumnSearch groupId={PLATE} userId={userId} isGroupAdmin />
    </Provider>,
  );
  await settle();
  await press('点击重新加载');
});

test('a search shows the found columns, a reload button if it fails, and the plate’s own columns if it finds none', async () => {
  screen.getByText(OWN);
  await search('海边');
  expect([screen.queryByText(OTHER), screen.queryByText(OWN)]).toEqual([expect.anything(), null]);
  backend.control.answer({func: 'wexaSearchGroups', error: {code: 1, message: '不行'}, times: 1});
  await search('没有这样的专栏');
  expect(screen.queryByText(OWN)).toBeNull();
  await press('点击重新加载');
  screen.getByText(OWN);
});

test('a double tap recommends a found column once, and a later tap withdraws it', async () => {
  await search('海边');
  backend.control.answer({func: 'wexaRecommendGroupIntoThisGroup', error: {code: 1, message: '不行'}, times: 1});
  await press('添加');
  const button = screen.getByText('添加');
  await asDoubleTap(async () => {
    fireEvent.press(button);
    fireEvent.press(button);
    await settle();
    expect(told()).toEqual(['推荐失败', '推荐成功']);
    // another quick tap doesn't withdraw the recommendation
    await press('已添加');
  });
  expect(callsOf(backend, 'wexaRecommendGroupIntoThisGroup')).toHaveLength(2);
  await press('已添加');
  screen.getByText('添加');
  expect(callsOf(backend, 'wexaUnrecGroupByGroupId')).toHaveLength(1);
});
