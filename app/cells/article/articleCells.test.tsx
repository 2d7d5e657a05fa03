import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageConfig} from '@/app/components/lists/pageConfig';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {ListViewLocations} from '@/app/constants/listLocations';
import {open} from '@/app/router';
import {endsLike} from '@/packages/common/outcome';
import {addFeedFav} from '@/packages/content/actions/feedFavourites';
import * as titles from '../parts/TitleView';
import '@/app/cells';

jest.mock('@/app/router', () => ({open: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));

const opened = open as unknown as jest.Mock;
const author = {id: 'u1', nickname: '林小满', avatar: 'https://example.org/a.png', gender: 0};
const feed = {id: 'a1', title: '雨后的操场', active: 1, category: 'originalFeed', readCount: -3, reviewCount: 2};
const from = {source: 'mine', subSource: 'fav', objectId: 'me'};

beforeEach(() => jest.clearAllMocks());

async function show(rows: object[], config: PageConfig = {}, props: object = {}) {
  const list = (datas: object[]) => (
    <PageContent
      datas={datas}
      from={from}
      disableFetchDatas
      pageConfig={{
        listPropName: 'datas',
        location: ListViewLocations.MY_COLLECTED_ARTICLES,
        listCellProps: {from: 'from'},
        ...config,
      }}
      {...props}
    />
  );
  const view = render(list(rows));
  await act(async () => undefined);
  return {...view, update: (datas: object[]) => view.rerender(list(datas))};
}

test('a press opens the article or its author, told where it was', async () => {
  await show([{feed, creator: author}]);
  fireEvent.press(screen.getByText('雨后的操场'));
  fireEvent.press(screen.getByText('林小满'));
  expect(opened.mock.calls).toEqual([
    ['FEED_DETAIL', {feedType: 'article', feedId: 'a1', from: '2-3-me'}],
    ['PERSONAL_PROFILE', {userId: 'u1', from: '2-0-me'}],
  ]);
});

test('an anonymous author is neither named nor linked', async () => {
  await show([{feed: {...feed, anonymousFlag: true}, creator: author}]);
  expect(screen.queryByText('林小满')).toBeNull();
  fireEvent.press(screen.getByText('匿名用户'));
  fireEvent.press(screen.getByLabelText('头像'));
  expect(opened.mock.calls.filter(([scene]) => scene !== 'FEED_DETAIL')).toEqual([]);
});

test('a row may be the article itself; a deleted one says so and keeps its counts', async () => {
  await show([{...feed, active: 2, totalCommentCount: '4'}]);
  for (const text of ['雨后的操场', '已删除', '6']) expect(screen.getByText(text)).toBeTruthy();
  expect(screen.getAllByText('0')).toHaveLength(2);
});

test('when one article changes, the others aren’t drawn again', async () => {
  const drawn = jest.spyOn(titles, 'TitleView');
  const rows = ['a', 'b', 'c'].map(id => ({feed: {...feed, id, title: id}, creator: author}));
  const {update} = await show(rows);
  expect(drawn).toHaveBeenCalledTimes(3);
  drawn.mockClear();
  update(rows.map(row => (row.feed.id === 'b' ? {...row, feed: {...row.feed, title: 'B'}} : row)));
  expect(drawn.mock.calls.map(([{title}]) => title)).toEqual(['B']);
});

const answers: [string, (params: any) => Promise<unknown>, unknown[]][] = [
  ['done', async ({onSuccess}) => onSuccess({}), [{text: '取消收藏成功', type: 'success'}]],
  ['failed', async ({onFailed}) => onFailed({code: 1}), [{text: '取消收藏失败'}]],
  ['refused', async () => undefined, []],
];

test.each(answers)('a favourite is taken back from the sheet: %s', async (_how, answer, toasts) => {
  const deleteFeedFav = endsLike(addFeedFav, jest.fn(answer));
  const sheet = {actionSheetOptions: ['取消收藏', '取消'], listCellOpers: {deleteFeedFav: 'deleteFeedFav'}};
  await show([{feed, creator: author, activeUserId: 'me'}], sheet, {deleteFeedFav});
  fireEvent(screen.getByText('雨后的操场'), 'longPress');
  opened.mock.calls[0][1].operations[0].event();
  expect(deleteFeedFav).not.toHaveBeenCalled();
  await act(async () => (showDialog as jest.Mock).mock.calls[0][0].onConfirm());
  expect(deleteFeedFav.mock.calls[0][0]).toMatchObject({feedId: 'a1', userId: 'me'});
  expect((showToast as jest.Mock).mock.calls.map(([toast]) => toast).filter(({text}) => text)).toEqual(toasts);
});
