import {act, fireEvent, screen} from '@testing-library/react-native';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {ListViewLocations} from '@/app/constants/listLocations';
import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {settle} from '@/backend/testBackend.fixture';
import {passAllThrough, renderRows} from '../cells.fixture';

jest.mock('@/app/router', () => ({open: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));
jest.mock('@/app/services/analytics', () => ({
  collectStatDatas: jest.fn(async () => undefined),
  sendAnalysisEvent: jest.fn(),
}));

const opened = open as unknown as jest.Mock;
const toastTexts = () => (showToast as jest.Mock).mock.calls.map(([toast]) => toast?.text).filter(Boolean);
const sheet = () => opened.mock.calls.find(([scene]) => scene === 'ACTION_SHEET')![1].operations;

const published = {
  status: {id: 's1', type: 'postFeed', feedId: 'a1', sourceId: 'u1'},
  feed: {id: 'a1', active: 1, title: '雨后的操场', abstract: '水珠从屋檐落下来'},
  source: {id: 'u1', nickname: '林小满'},
};
const forwarded = {...published, status: {...published.status, type: 'repostFeed', message: '写得真好'}};

beforeEach(() => jest.clearAllMocks());

const showTimeline = (row: object, operations: Record<string, jest.Mock> = {}, passed: object = {}) => {
  const config = {
    location: ListViewLocations.DYNAMIC_LIST,
    listCellOpers: passAllThrough(operations),
    listCellProps: passAllThrough(passed),
  };
  return renderRows([row], config, {...operations, ...passed});
};

test('an entry opens its article or its own page, and its author’s profile', async () => {
  const {unmount} = await showTimeline(published);
  fireEvent.press(screen.getByText('雨后的操场'));
  fireEvent.press(screen.getByText('林小满'));
  unmount();
  await showTimeline(forwarded);
  fireEvent.press(screen.getByText('写得真好'));
  fireEvent.press(screen.getByText('雨后的操场'));
  expect(opened.mock.calls.map(([scene, props]) => [scene, props.feedId ?? props.statusId ?? props.userId])).toEqual([
    ['FEED_DETAIL', 'a1'],
    ['PERSONAL_PROFILE', 'u1'],
    ['TIME_LINE_DETAIL', 's1'],
    ['FEED_DETAIL', 'a1'],
  ]);
});

test('an entry without an author opens no profile', async () => {
  await showTimeline({...published, source: {}});
  fireEvent.press(screen.getByText('不写名字你要上天吗'));
  expect(open).not.toHaveBeenCalled();
});

test('an article that a column has accepted shows the column instead of the author', async () => {
  const group = {id: 'g1', subType: 'interest', name: '草木小传'};
  const status = {...published.status, type: 'contributeAndRepostFeed'};
  await showTimeline({...published, status, group, source: {id: 'gu', type: 'abstract'}});
  const [name] = screen.getAllByText('[专栏]草木小传');
  fireEvent.press(name);
  expect(opened.mock.lastCall).toEqual([
    'GROUP_DETAIL_VIEW',
    expect.objectContaining({groupId: 'g1', groupType: 'interest'}),
  ]);
});

test.each([
  ['activity', 'ACTIVITY_PRACTICE_DETAILS'],
  ['classSite', 'GROUP_DETAIL_VIEW'],
  ['campus', 'CAMPUS_DETAIL'],
  ['plate', 'PLATE_HOME_VIEW'],
])('the tag of a group of the kind %s opens %s', async (subType, scene) => {
  await showTimeline({...published, group: {id: 'g1', subType, name: '春天'}});
  fireEvent.press(screen.getByText(/春天$/));
  expect(opened.mock.lastCall).toEqual([scene, expect.objectContaining({groupId: 'g1'})]);
});

test('a message is cut after 140 characters', async () => {
  const {unmount} = await showTimeline({...forwarded, status: {...forwarded.status, message: '字'.repeat(140)}});
  expect(screen.queryByText('查看详情')).toBeNull();
  unmount();
  await showTimeline({...forwarded, status: {...forwarded.status, message: '字'.repeat(141)}});
  expect(screen.getByText(`${'字'.repeat(140)}...`)).toBeTruthy();
  expect(screen.getByText('查看详情')).toBeTruthy();
});

test('quick presses on the like button count once', async () => {
  let answer: (() => void) | undefined;
  const likeTimeline = jest.fn(() => new Promise<void>(resolve => (answer = resolve)));
  await showTimeline(published, {likeTimeline});
  const begun = Date.now();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(begun);
  fireEvent.press(screen.getByText('喜欢'));
  fireEvent.press(screen.getByText('喜欢'));
  expect(likeTimeline).toHaveBeenCalledTimes(1);
  await act(async () => answer?.());
  expect(toastTexts()).toEqual(['喜欢成功']);
  fireEvent.press(screen.getByText('喜欢'));
  expect(likeTimeline).toHaveBeenCalledTimes(1);
  clock.mockReturnValue(begun + 1000);
  fireEvent.press(screen.getByText('喜欢'));
  expect(likeTimeline).toHaveBeenCalledTimes(2);
  jest.restoreAllMocks();
});

test.each([
  ['done', async () => ({code: 0, message: ''}), ['删除动态成功']],
  ['refused', async () => ({code: 5, message: '不行'}), []],
  ['failed', async () => Promise.reject(new Error('no network')), ['删除动态失败']],
])('deleting an entry shows a toast, unless the backend refuses: %s', async (_how, answer, toasts) => {
  const deleteTimeline = jest.fn(answer as () => Promise<unknown>);
  await showTimeline(published, {deleteTimeline}, {haveDeleteStatusPermission: true});
  fireEvent.press(screen.getByLabelText('更多'));
  sheet()[0].event();
  await act(async () => (showDialog as jest.Mock).mock.lastCall[0].onConfirm());
  expect(deleteTimeline).toHaveBeenCalledWith({statusId: 's1'});
  expect(toastTexts()).toEqual(toasts);
});

test('other users can only report an entry', async () => {
  await showTimeline(published);
  fireEvent.press(screen.getByLabelText('更多'));
  const [{event, ...entry}] = sheet();
  event();
  expect(entry).toEqual({text: '举报动态', color: Colors.Kermes});
  expect(opened.mock.lastCall).toEqual([
    'CHOOSE_REASON',
    expect.objectContaining({statusId: 's1', ratoutType: 'status'}),
  ]);
});

test('a comment can be answered, and deleted with the permission', async () => {
  const operations = {replyComment: jest.fn(), deleteComment: jest.fn()};
  const passed = {haveDeleteCommentPerm: true, statusId: 's1'};
  const config = {
    location: ListViewLocations.DYNAMIC_COMMENT_LIST,
    listCellOpers: passAllThrough(operations),
    listCellProps: passAllThrough(passed),
  };
  const row = {comment: {id: 'c1', text: '我也记得', parentType: 'status'}, creator: published.source};
  await renderRows([row], config, {...operations, ...passed});
  fireEvent.press(screen.getByText('我也记得'));
  expect(sheet().map(({text}: {text: string}) => text)).toEqual(['回复', '复制', '删除']);
  sheet()[0].event();
  sheet()[2].event();
  expect(operations.replyComment).toHaveBeenCalledWith(published.source);
  expect(operations.deleteComment.mock.lastCall[0]).toMatchObject({
    commentId: 'c1',
    parentInfo: {id: 's1', type: 'status'},
  });
});

// an unhandled rejection would fail this test, too
test('a failed deletion of a comment shows no message', async () => {
  const operations = {deleteComment: jest.fn(async () => Promise.reject(new Error('no network')))};
  const passed = {haveDeleteCommentPerm: true};
  const config = {
    location: ListViewLocations.DYNAMIC_COMMENT_LIST,
    listCellOpers: passAllThrough(operations),
    listCellProps: passAllThrough(passed),
  };
  await renderRows([{comment: {id: 'c1', text: '我也记得'}, creator: published.source}], config, {
    ...operations,
    ...passed,
  });
  fireEvent.press(screen.getByText('我也记得'));
  sheet()[2].event();
  await settle();
  expect(operations.deleteComment).toHaveBeenCalledTimes(1);
  expect(toastTexts()).toEqual([]);
});
