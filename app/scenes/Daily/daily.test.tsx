import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {RefreshControl} from 'react-native';
import {Provider} from 'react-redux';
import {open} from '@/app/router';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import type {DailyCard} from '@/packages/common/contract/daily';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {DailyArticleCard} from './cards/DailyArticleCard';
import {DailyAuthorCardWrapper} from './cards/DailyAuthorCard';
import DailyArchiveContainer from './DailyArchiveContainer';
import DailyHomeContainer from './DailyHomeContainer';
import {DailyListContentView} from './DailyListContentView';
import DailyPreviewContainer from './DailyPreviewContainer';
import {fetchDailyByDate} from './data/dailyActions';
import {getMonthDailyBasic, type PlainDaily} from './data/dailySelectors';
import {monthBefore, monthKey, newestFirst, thisMonth} from './months';

jest.mock('@/app/platform/WebView', () => ({WebView: () => null}));
jest.mock('@/app/router', () => ({open: jest.fn(), pop: jest.fn(), setStatusBar: jest.fn()}));

const BY_TIME = 'wexaFetchDailyReportByTime';
const refused = {code: 1, message: 'refused'};

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

beforeEach(async () => {
  jest.clearAllMocks();
  backend = await createTestBackend();
  store = createAppStore();
});

beforeAll(() => jest.spyOn(console, 'warn').mockImplementation());

const show = async (Page: ComponentType) => {
  const view = render(
    <Provider store={store as any}>
      <Page />
    </Provider>,
  );
  await settle();
  return view;
};
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await settle();
};
const pull = async () => {
  act(() => void screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
  await settle();
};
const shownDays = () => {
  const days = new Map(backend.db.find('DailyReport').map(({objectId, day}) => [objectId, day]));
  return store
    .getState()
    .daily.dailyIds.toArray()
    .map(id => days.get(id));
};
const newestDays = (count: number) =>
  backend.db
    .find('DailyReport')
    .map(({day}) => day)
    .sort()
    .reverse()
    .slice(0, count);

test('issues load one by one, without a gap after a failure, and restart at the newest after a refresh', async () => {
  backend.control.answer({func: BY_TIME, error: refused, times: 1});
  await show(DailyHomeContainer);
  await press('点击重新加载');
  backend.control.answer({func: BY_TIME, error: refused, times: 1});
  await press('点击查看上一期');
  await press('点击查看上一期');
  await press('点击查看上一期');
  expect(shownDays()).toEqual(newestDays(3));

  backend.control.answer({func: BY_TIME, answer: {data: []}, times: 1});
  await press('点击查看上一期');
  screen.getByText('已经到底了');
  await pull();
  expect(shownDays()).toEqual(newestDays(1));
  await press('点击查看上一期');
  expect(shownDays()).toEqual(newestDays(2));
});

test('older issues show whom the reader follows, on the daily home and on their own page', async () => {
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName('林小满'))}));
  const {unmount} = await show(DailyHomeContainer);
  await press('点击查看上一期');
  await press('点击查看上一期');
  expect(shownDays()).toHaveLength(3);
  expect(screen.queryAllByText('–')).toHaveLength(0);
  unmount();

  const {objectId} = backend.db.first('DailyReport', {day: newestDays(6)[5]})!;
  await show(() => <DailyPreviewContainer dailyId={objectId} title="" />);
  screen.getAllByText(/关注/);
  expect(screen.queryAllByText('–')).toHaveLength(0);
});

test('a refresh that fails, or runs while an older issue is loading, leaves no gap', async () => {
  await show(DailyHomeContainer);
  await press('点击查看上一期');
  store.dispatch({type: 'REQUEST_CACHE_CLEAR'});
  backend.control.answer({func: BY_TIME, error: refused, times: 1});
  await pull();
  await press('点击查看上一期');
  expect(shownDays()).toEqual(newestDays(3));

  const arrive = delayResponse(backend, {func: BY_TIME});
  fireEvent.press(screen.getByText('点击查看上一期'));
  await pull();
  await arrive();
  expect(shownDays()).toEqual(newestDays(1));
});

test.each([
  ['the daily home', DailyHomeContainer],
  ['the archive', DailyArchiveContainer],
])('%s shows a message if there are no issues', async (_name, Page) => {
  backend.control.answer({func: BY_TIME, answer: {data: []}});
  await show(Page);
  screen.getByText('暂无数据');
});

test('a month that failed to load is requested again, and a stored one is not', async () => {
  const first = thisMonth();
  const second = monthBefore(first);
  const third = monthBefore(second);
  const months = () => screen.getAllByText(/^\d{4}\.\d+$/).map(({props}) => props.children);
  const {unmount} = await show(DailyArchiveContainer);
  backend.control.answer({func: BY_TIME, error: refused, times: 1});
  await press('加载上个月');
  expect(months()).toEqual([monthKey(first)]);
  await press('加载上个月');
  expect(months()).toEqual([first, second].map(monthKey));
  unmount();

  await show(DailyArchiveContainer);
  await press('加载上个月');
  expect(months()).toEqual([first, second, third].map(monthKey));
});

test('a month that was stored before it ended is completed', async () => {
  const before = monthBefore(thisMonth());
  const data = [{objectId: 'early', title: '月初'}] as any;
  backend.control.answer({func: BY_TIME, answer: {data}, times: 1});
  await store.dispatch(fetchDailyByDate({fetchType: 'basic', ...before}));
  store.dispatch({type: 'REQUEST_CACHE_CLEAR'});
  await show(DailyArchiveContainer);
  const {data: issues} = getMonthDailyBasic(store.getState()).find(({key}) => key === monthKey(before))!;
  expect(issues.length).toBeGreaterThan(20);
});

test('months are sorted across years', () => {
  const keys = ['2026.9', '2026.10', '2025.12', '2026.1'].map(key => ({key}));
  expect(newestFirst(keys).map(({key}) => key)).toEqual(['2026.10', '2026.9', '2026.1', '2025.12']);
  expect(monthBefore({year: 2026, month: 1})).toEqual({year: 2025, month: 12});
});

const article = {type: 1, feedId: 'f', feedTitle: '外婆的秤', userId: 'u', editorSaying: '好'} as DailyCard;
const title = {type: 6, title: ' 今日 好文 '} as DailyCard;
const passage = {type: 7, info: '<p>字</p>'} as DailyCard;

test.each<[string, DailyCard[], boolean, boolean]>([
  ['an article has an end marker', [title, article], false, true],
  ['an article has no end marker if it is the last issue', [title, article], true, false],
  ['a rich text has an end marker', [passage], false, true],
  ['a section title has no end marker', [article, title], false, false],
])('an issue that ends with %s', async (_name, content, isLast, hasEnd) => {
  // the count becomes negative if comments are deleted while their issue isn't loaded
  const daily = {objectId: 'd', commentCount: -3, content} as unknown as PlainDaily;
  await show(() => <DailyListContentView dailyData={daily} isLast={isLast} />);
  expect(screen.queryByText('已阅') !== null).toBe(hasEnd);
  screen.getByLabelText('评论 0');
  if (content.includes(title)) screen.getByText('今日好文');
  fireEvent.press(screen.getByLabelText('喜欢 0'));
  expect(open).toHaveBeenLastCalledWith('LOGIN_VIEW');
  expect(backend.control.calls().filter(({func}) => func === 'wexaPostLike')).toEqual([]);
});

test('an author without an id opens no profile, not even the reader’s own', async () => {
  await show(() => <DailyAuthorCardWrapper {...({nickname: '无名', articleCount: -1} as any)} activeUserId="me" />);
  screen.getByText('作品 0 · 字数 0 · 喜欢度 ');
  fireEvent.press(screen.getByText('无名'));
  expect(open).not.toHaveBeenCalled();
});

test.each([
  ['plate', '[版块] 海', 'PLATE_HOME_VIEW', {groupId: 'g', from: '1-0-d'}],
  ['interest', '[专栏] 海', 'GROUP_DETAIL_VIEW', {groupId: 'g', groupType: 'interest', from: '1-0-d'}],
  ['classSite', '[专栏] 海', 'GROUP_DETAIL_VIEW', {groupId: 'g', groupType: 'classSite', from: '1-0-d'}],
  ['activity', '[专栏] 海', 'ACTIVITY_PRACTICE_DETAILS', {groupId: 'g', groupType: 'activity', from: ''}],
  ['campus', '[专栏] 海', 'CAMPUS_DETAIL', {groupId: 'g', groupName: '海', from: ''}],
  ['homework', '[专栏] 海', 'GROUP_DETAIL_VIEW', {groupId: 'g', groupType: 'homework', from: ''}],
])('an article from a %s has a link to that group', async (groupType, label, scene, props) => {
  const data = {...article, groupId: 'g', groupName: '海', groupType} as any;
  await show(() => <DailyArticleCard data={data} dailyId="d" />);
  fireEvent.press(screen.getByText(label));
  expect(open).toHaveBeenLastCalledWith(scene, props);
});
