import {act, fireEvent, render, screen, userEvent} from '@testing-library/react-native';
import {passAllThrough, renderRows} from '@/app/cells/cells.fixture';
import {HiddenContext} from '@/app/components/lists/hiddenLists';
import {ListViewLocations} from '@/app/constants/listLocations';
import {open} from '@/app/router';
import {blockPresses} from '@/app/router/PressGuard';
import {SubCommentPreviewList} from './SubCommentPreviewList';

jest.mock('@/app/router', () => ({open: jest.fn()}));
jest.mock('@/app/router/PressGuard', () => ({
  ...jest.requireActual('@/app/router/PressGuard'),
  blockPresses: jest.fn(),
}));
jest.mock('@/app/router/SceneHost', () => ({useScene: () => ({isShowing: () => true})}));

const reply = (id: number) => ({
  id: `r${id}`,
  content: `答${id}`,
  creatorId: `u${id}`,
  nickname: `人${id}`,
  replyTo: 'u0',
  replyToName: '楼主',
  isCreator: id === 1,
});
const row = {
  id: 'c1',
  parent: 'f1',
  parentType: 'feed',
  creatorId: 'u0',
  activeUserId: 'me',
  abstract: '好',
  content: '好',
  likeCount: 2,
};

const operations = {like: jest.fn(), deleteComment: jest.fn(async () => undefined), onOpenOperation: jest.fn()};
const list = (datas: object[]) =>
  renderRows(datas, {location: ListViewLocations.COMMENT_LIST, listCellOpers: passAllThrough(operations)}, operations);

beforeEach(() => jest.clearAllMocks());

test.each([
  [100, 3],
  [101, 4],
])('a comment with %i characters and %i replies links to what it leaves out', async (length, replies) => {
  const abstract = '字'.repeat(length);
  const comments = [1, 2, 3].map(reply);
  await list([{...row, abstract, commentCount: replies, comments}]);
  expect(screen.getByText('不写名字你要上天吗')).toBeTruthy();
  expect(screen.getByText('字'.repeat(100) + (length > 100 ? '...' : ''))).toBeTruthy();
  expect(screen.queryAllByText('查看更多')).toHaveLength(length > 100 ? 1 : 0);
  expect(screen.queryAllByText('··· 查看更多回复')).toHaveLength(replies > 3 ? 1 : 0);
});

test.each([
  [2, 0, 1],
  [2, 2, 0],
  [0, 0, 0],
])('with %i replies, %i of them loaded, the link to all shows %i times', async (commentCount, come, ways) => {
  await list([{...row, commentCount, comments: [1, 2].slice(0, come).map(reply)}]);
  expect(screen.queryAllByText('··· 查看更多回复')).toHaveLength(ways);
});

test.each([
  ['are ignored for a moment', false, 1],
  ['still count if the comment is in a hidden tab', true, 0],
])('when the replies to a comment can’t be loaded, presses %s', (_, isHidden, times) => {
  const replies = (isLoading: boolean) => (
    <HiddenContext value={isHidden}>
      <SubCommentPreviewList parentId="c1" commentCount={2} isLoading={isLoading} onSubCommentPressed={jest.fn()} />
    </HiddenContext>
  );
  const {rerender} = render(replies(true));
  rerender(replies(false));
  expect(blockPresses).toHaveBeenCalledTimes(times);
});

test('a reply keeps text between "<" and ">"', async () => {
  await list([{...row, commentCount: 1, comments: [{...reply(1), content: '甲<乙，丙>丁 >_<'}]}]);
  expect(screen.getByText(/甲<乙，丙>丁 >_</)).toBeTruthy();
});

test('a like is sent once, and taken back if the backend refuses it', async () => {
  let settle = (_error: object) => {};
  operations.like.mockReturnValueOnce(new Promise((_, reject) => (settle = reject)));
  await list([row]);
  const press = () => act(async () => void fireEvent.press(screen.getByLabelText(/喜欢/)));
  await press();
  await press();
  expect(screen.getByLabelText('取消喜欢 3')).toBeTruthy();
  expect(operations.like).toHaveBeenCalledTimes(1);
  await act(async () => settle({code: 1}));
  expect(screen.getByLabelText('喜欢 2')).toBeTruthy();
});

test('a visitor who presses the like button gets to the login', async () => {
  await list([{...row, activeUserId: undefined}]);
  await act(async () => void fireEvent.press(screen.getByLabelText('喜欢 2')));
  expect(open).toHaveBeenCalledWith('LOGIN_VIEW');
  expect(operations.like).not.toHaveBeenCalled();
});

test('an answer to a reply is posted under the first-level comment and names the reply’s author', async () => {
  await list([{...row, comments: [reply(1)], commentCount: 1}]);
  await act(async () => void fireEvent.press(screen.getByLabelText('答1')));
  const [item, options] = operations.onOpenOperation.mock.lastCall!;
  const parentInfo = {id: 'f1', type: 'feed'};
  expect(item).toMatchObject({
    id: 'c1',
    type: 'comment',
    replyTo: 'u1',
    replyToName: '人1',
    content: '答1',
    parentInfo,
  });
  expect(options).toMatchObject({withDelete: true, withModify: false});
  await options.onDeleteComment();
  expect(operations.deleteComment).toHaveBeenCalledWith(
    expect.objectContaining({commentId: 'r1', parentInfo: {id: 'c1', type: 'comment', parentInfo}}),
  );
});

test.each(['好', '答1'])('a long press on %s opens its action sheet', async words => {
  await list([{...row, comments: [reply(1)], commentCount: 1}]);
  jest.useFakeTimers();
  await userEvent.setup().longPress(screen.getByText(new RegExp(`${words}$`)), {duration: 1000});
  jest.useRealTimers();
  expect(operations.onOpenOperation).toHaveBeenCalledTimes(1);
});

test('several empty lines in a row show as one', async () => {
  await list([{...row, abstract: `好${'\n \n'.repeat(30)}　真的\n对`}]);
  expect(screen.getByText('好\n\n　真的\n对', {normalizer: text => text})).toBeTruthy();
});
