import '@/app/cells';
import {fireEvent, render, screen} from '@testing-library/react-native';
import type {ComponentProps, ComponentType} from 'react';
import {FlatList} from 'react-native';
import {Provider} from 'react-redux';
import {isOverlayShown} from '@/app/components/overlays/overlayStore';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {PressGuard} from '@/app/router/PressGuard';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {publish} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {submitHomeworkToCorpus} from '@/packages/content/actions/groupActions';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import GroupSearchContributeView from '../Group/contribute/GroupSearchContributeView';
import CorpusDetailContainer from './detail/CorpusDetailContainer';
import ChooseCorpusView from './homework/ChooseCorpusView';
import SubmitHomeworkView from './homework/SubmitHomeworkView';
import AddCorpusWrapper from './sets/AddCorpusWrapper';
import {openAddCorpus} from './sets/openAddCorpus';
import ClassWeeklyCorpusLoader from './weekly/ClassWeeklyCorpusLoader';

const mockScene = {key: 'PAGE', id: 's1', isShowing: () => true};
jest.mock('@/app/platform/WebView', () => ({WebView: () => null}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
  currentScene: () => mockScene,
}));

const GuardedChoice = (props: ComponentProps<typeof ChooseCorpusView>) => (
  <PressGuard>
    <ChooseCorpusView {...props} />
  </PressGuard>
);

const CLASS = groupId('初中2班', '纸鹤中学');

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

beforeAll(() => jest.spyOn(console, 'warn').mockImplementation());
beforeEach(async () => {
  jest.clearAllMocks();
  backend = await createTestBackend();
  store = createAppStore();
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName('沈砚秋'))}));
});
afterEach(() => jest.useRealTimers());

async function show<P extends object>(Scene: ComponentType<P>, props: NoInfer<P>) {
  render(
    <Provider store={store as any}>
      <Scene {...props} />
    </Provider>,
  );
  await settle();
}
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await settle();
};
const toast = () => jest.mocked(showToast).mock.lastCall?.[0]?.text;

test('months are loaded one by one, back to the one in which the class was created', async () => {
  jest.useFakeTimers({now: new Date(2026, 0, 20), doNotFake: ['setTimeout', 'setImmediate', 'queueMicrotask']});
  const func = 'wexaFetchWeeklyCorpusStatDatas';
  const week = (number: number) => ({week: number, articleCount: 2, creatorCount: 1, from: '2026-01-05', to: ''});
  const refused = {func, error: {code: 1, message: 'refused'}, times: 1};
  backend.control.answer(refused);
  await show(ClassWeeklyCorpusLoader, {groupId: CLASS, site: {id: CLASS, createdAt: '2025-11-30T12:00:00Z'}});
  backend.control.answer({func, answer: [week(1), week(2)], times: 1});
  await press('点击重新加载');
  expect(screen.getAllByText(/月第/).map(({props}) => props.children)).toEqual(['1月第2周作业集', '1月第1周作业集']);

  backend.control.answer(refused);
  await press('点击加载更多');
  await press('点击重新加载');
  await press('点击加载更多');
  expect(screen.getAllByText(/^202\d\.\d+$/).map(({props}) => props.children)).toEqual([
    '2026.1',
    '2025.12',
    '2025.11',
  ]);
  expect(screen.getByText('没有更多了')).toBeTruthy();

  fireEvent.press(screen.getByText('1月第1周作业集'));
  const data = {...week(1), year: 2026, month: 1};
  expect(open).toHaveBeenCalledWith('CORPUS_DETAIL_VIEW', expect.objectContaining({data, corpusType: 'weeklyCorpus'}));
});

test('a homework set needs a unique name and a task, neither too long', async () => {
  openAddCorpus(CLASS);
  const [, props] = jest.mocked(open).mock.lastCall as any;
  await show(AddCorpusWrapper, props);
  const fill = (title: string, content: string) => {
    fireEvent.changeText(screen.getByPlaceholderText('输入作文命题'), title);
    fireEvent.changeText(screen.getByPlaceholderText('输入描述(100字以内)'), content);
  };
  const cases: [title: string, content: string, told: string][] = [
    ['', '', '标题不能为空'],
    ['雪', ' ', '内容不能为空'],
    ['雪'.repeat(16), '写', '标题字数不能超过15个'],
    ['雪'.repeat(15), '写'.repeat(101), '内容字数不能超过100个'],
    ['声音收集册', '写', '请勿添加重名文集'],
  ];
  for (const [title, content, told] of cases) {
    fill(title, content);
    await press('发布');
    expect(toast()).toBe(told);
  }
  expect(popIfShowing).not.toHaveBeenCalled();
  fill('雪'.repeat(15), '写'.repeat(100));
  await press('发布');
  expect(toast()).toBe('命题添加成功');
  expect(popIfShowing).toHaveBeenCalledWith('s1', {refresh: {createType: 'success'}});
});

test('the page of a deleted homework set closes; after another failure it stays open', async () => {
  const corpusId = idFromName('corpus:雨天专用');
  backend.control.answer({func: 'wexaFetchCorpusInfo', error: {code: 1, message: 'refused'}, times: 1});
  await show(CorpusDetailContainer, {corpusType: 'corpusTopic', corpusId, groupId: CLASS});
  await settle(250);
  expect(popIfShowing).not.toHaveBeenCalled();
  backend.db.update('Corpus', corpusId, {active: 0});
  await show(CorpusDetailContainer, {corpusType: 'corpusTopic', corpusId, groupId: CLASS});
  expect(toast()).toBe('该内容不存在');
  await settle(250);
  expect(popIfShowing).toHaveBeenCalledWith('s1');
});

test('the sets of the class are offered for the article that was pressed, even if they become known late', async () => {
  const reportSets = delayResponse(backend, {func: 'wexaFetchClassIsHaveCorpus'});
  const accept = delayResponse(backend, {func: 'wexaSubmitHomeworkToClassSite'});
  await show(SubmitHomeworkView, {groupId: CLASS});
  fireEvent.press(screen.getAllByText('提交')[0]);
  await settle();
  // the page for choosing sets doesn't name its article, so no other article can be pressed meanwhile
  expect(isOverlayShown('sheet')).toBe(true);
  await reportSets();
  await accept();
  expect(isOverlayShown('sheet')).toBe(false);
  expect(open).toHaveBeenLastCalledWith('CHOOSE_CORPUS_VIEW', expect.objectContaining({groupId: CLASS}));
});

test('a deleted homework set disappears from the choice when handing in fails', async () => {
  const feedId = publish(
    backend.db,
    {title: '雨', by: '沈砚秋', text: '雨', tags: [], cover: false},
    undefined,
    1,
  ).objectId;
  const handleContributeToCorpus = bindActionCreator(submitHomeworkToCorpus, store.dispatch) as any;
  await show(GuardedChoice, {groupId: CLASS, feedId, handleContributeToCorpus});
  const boxes = screen.getAllByRole('checkbox').slice(0, 2);
  for (const box of boxes) fireEvent.press(box);
  const [name, other] = boxes.map(({props}) => props.accessibilityLabel);
  backend.db.update('Corpus', backend.db.first('Corpus', {group: CLASS, name})!.objectId, {active: 0});
  fireEvent.press(screen.getByText('确认'));
  // `PressGuard` covers the page against a second quick tap
  await screen.findByTestId('cover');
  await settle();
  expect([toast(), screen.queryByLabelText(name)]).toEqual(['提交失败', null]);
  expect(screen.getByRole('checkbox', {name: other, checked: true})).toBeTruthy();
  failNextCall(backend, 'wexaSubmitHomeworkToCorpus', 'not answered');
  await press('确认');
  expect(toast()).toBe('网络错误');
  await settle(500);
  await press('确认');
  expect(toast()).toBe('提交成功');
});

test('the search key finds an article that was not loaded, and the others stay in the list', async () => {
  const texts = Array.from({length: 25}, (_, index) => `第${index + 1}篇`);
  texts.forEach((title, index) => {
    publish(backend.db, {title, by: '沈砚秋', text: title, tags: [], cover: false}, undefined, index + 100);
  });
  const own = {groupId: CLASS, dataType: 'publicFeed', searchType: 'classSite', feedType: '公开文章'} as const;
  await show(GroupSearchContributeView, own);
  const input = screen.getByPlaceholderText('在我的公开文章中搜索');
  fireEvent.changeText(input, '第25篇');
  await settle();
  screen.getByText('在上方输入关键词开始搜索');
  backend.control.answer({func: 'wexaSearchFeedsForHomeworkSubmit', error: {code: 1, message: 'refused'}, times: 1});
  fireEvent(input, 'submitEditing');
  await settle();
  await press('点击重新加载');
  screen.getByText('第25篇');
  fireEvent.changeText(input, '没有这样的字');
  fireEvent(input, 'submitEditing');
  await settle();
  screen.getByText('很遗憾没有找到哦');
  fireEvent.changeText(input, '');
  await settle();
  expect(screen.getAllByText('提交').length).toBeGreaterThan(5);
});

test('selecting the current filter changes nothing; another one shows only its own results', async () => {
  const func = 'wexaFetchGroupHomeworkFeeds';
  await show(CorpusDetailContainer, {groupId: CLASS});
  const choose = async (menu: string, text: string) => {
    await press(menu);
    fireEvent.press(screen.getAllByText(text).at(-1)!);
    await settle();
  };
  await choose('全部标记', '全部标记');
  const reachEnd = async () => {
    const [contentSize, layoutMeasurement] = [{height: 1600}, {height: 600}];
    const page = screen.UNSAFE_getAllByType(FlatList)[0];
    // the list first reports its height while it is empty, then with the loaded rows
    for (const height of [600, 1600]) fireEvent(page, 'contentSizeChange', 360, height);
    fireEvent.scroll(page, {nativeEvent: {contentOffset: {y: 1000}, contentSize, layoutMeasurement}});
    await settle();
  };
  const pages = () => callsOf(backend, func).map(({params}: any) => params.page);
  await reachEnd();
  expect(pages()).toEqual([0, 1]);

  const authors = () => screen.queryAllByText('唐果').length;
  expect(authors()).toBeGreaterThan(0);
  backend.control.answer({func, error: {code: 1, message: 'refused'}, times: 1});
  await choose('默认排序', '分数');
  expect(authors()).toBe(0);
  await press('点击重新加载');
  expect(authors()).toBeGreaterThan(0);
  await reachEnd();
  expect(pages()).toEqual([0, 1, 0, 0, 1]);
});
