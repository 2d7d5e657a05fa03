import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ComponentProps} from 'react';
import {FlatList} from 'react-native';
import {Provider} from 'react-redux';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {articleRanks, reviewRanks} from '@/app/constants/RankBoardConfig';
import {open} from '@/app/router';
import {TRANSITION_TIME} from '@/app/router/animationStyle';
import {fetchFindRankAchvData, fetchOrBypassCache} from '@/app/services/AchvDataApi';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import DataListScene from './DataListScene';
import {ReviewCommentRankCell} from './ReviewCommentRankCell';
import {UserRankCell} from './UserRankCell';

jest.mock('@/app/router', () => ({open: jest.fn(), pop: jest.fn(), setStatusBar: jest.fn()}));

const ROWS = 'wexaFetchRankDatas';

describe('a row', () => {
  test.each([
    ['rankByArticleCount', {articleCount: 1200}, '999+'],
    ['rankByArticleCount', {articleCount: -3}, '0'],
    ['rankByLikeDegree', {likeDegree: 999}, '999'],
  ])('ranked by %s with %j shows %s', (rule, counts, said) => {
    const store = createAppStore();
    render(
      <Provider store={store as any}>
        <UserRankCell data={{userId: 'u1', ...counts}} rankData={{title: '', rule}} isLastIndex />
      </Provider>,
    );
    expect(screen.getByText(said)).toBeTruthy();
  });

  test('of a review whose article was deleted opens only the review', () => {
    const row = {reviewId: 'r1', reviewCreator: 'u1', reviewCreatorName: '温故', feedTitle: ' 潮水 ', rankCount: 0};
    render(<ReviewCommentRankCell data={row} rankData={reviewRanks.rankByLikeCount} />);
    expect(screen.queryByText('0')).toBeNull();
    fireEvent.press(screen.getByText('《潮水》'));
    fireEvent.press(screen.getByLabelText('查看'));
    expect(open).toHaveBeenLastCalledWith(
      'COMMENT_DETAIL',
      expect.objectContaining({
        id: 'r1',
        commentType: 'review',
        parentInfo: {},
        creator: expect.objectContaining({id: 'u1'}),
      }),
    );
    expect(open).not.toHaveBeenCalledWith('FEED_DETAIL', expect.anything());
  });
});

describe('a ranking', () => {
  let backend: Backend;
  const store = createAppStore();
  const begin = (props: ComponentProps<typeof DataListScene>) =>
    render(
      <Provider store={store as any}>
        <DataListScene {...props} />
      </Provider>,
    );
  const show = async (props: ComponentProps<typeof DataListScene>) => {
    begin(props);
    await settle(TRANSITION_TIME);
  };
  const list = () => screen.UNSAFE_getByType(RefreshListView).props;

  beforeEach(async () => {
    backend = await createTestBackend();
  });

  test('starts with its first rows again after a pull to refresh', async () => {
    const ids = () => [...list().data!].map((row: {feedId?: string}) => row.feedId);
    await show({rankData: {...articleRanks.rankByReadCount, period: 'All'}});
    expect(screen.getByText('全部')).toBeTruthy();
    const first = ids();
    expect(first).toHaveLength(10);
    await act(async () => list().loadMoreDatas!());
    await settle();
    expect(ids()).toHaveLength(20);
    await act(async () => list().refreshDatas!());
    await settle();
    expect(ids().slice(0, 10)).toEqual(first);
  });

  test('keeps its order when a page loads late, and continues after another scene has reloaded it', async () => {
    const rankData = {...articleRanks.rankByReadCount, period: 'All'};
    const {UNSAFE_getByType: find} = begin({rankData});
    await settle(TRANSITION_TIME);
    const first = () => find(RefreshListView).props;
    const ids = () => [...first().data!].map((row: {feedId?: string}) => row.feedId);
    const readOn = async () => {
      await act(async () => first().loadMoreDatas!());
      await settle();
    };
    while (first().hasMoreDatas) await readOn();
    const all = ids();
    expect(all.length).toBeGreaterThan(20);

    await act(async () => first().refreshDatas!());
    await settle();
    await readOn();
    const arrive = delayResponse(backend, {func: ROWS});
    await act(async () => void first().loadMoreDatas!());
    await act(async () => first().refreshDatas!());
    await arrive();
    expect(ids()).toEqual(all.slice(0, 20));

    while (first().hasMoreDatas) await readOn();
    await show({rankData});
    expect(ids()).toEqual(all.slice(0, 10));
    while (first().hasMoreDatas) await readOn();
    expect(ids()).toEqual(all);
  });

  test('with stored rows loads its second page, even if the list reaches its end before the first page has loaded', async () => {
    const rankData = {...articleRanks.rankByReadCount, period: 'weekly'};
    await show({rankData});
    screen.unmount();
    begin({rankData});
    act(() => screen.UNSAFE_getByType(FlatList).props.onEndReached());
    await settle(TRANSITION_TIME);
    const pages = backend.control.calls().flatMap(({func, params}) => (func === ROWS ? [(params as any).page] : []));
    expect(pages).toEqual([0, 1]);
  });

  test('of a group shows an author’s pen name to himself, but not to visitors', async () => {
    const creator = {id: idFromName('林小满'), nickname: '本名'};
    const datas = [{feedId: 'f1', feed: {id: 'f1', title: '潮水'}, creator, creatorId: creator.id, penName: '笔名'}];
    const ofGroup = {
      rankData: {type: 'RANK_GROUP_ARTICLE', rule: 'rankByReadCount', title: '最多阅读', period: 'weekly'},
      groupId: backend.db.first('Group', {subType: 'classSite'})!.objectId,
    };
    const answer = {func: ROWS, answer: {datas, totalCnt: 1}, times: 1};
    backend.control.answer(answer);
    await show(ofGroup);
    expect(screen.queryByText('全部身份')).toBeNull();
    expect(screen.getByText('本名')).toBeTruthy();
    await act(async () => store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD})));
    backend.control.answer(answer);
    await show(ofGroup);
    expect(screen.getByText('笔名')).toBeTruthy();
  });
});

test('the ranking board loads even if an earlier request is still running', async () => {
  const backend = await createTestBackend();
  await fetchFindRankAchvData({});
  // the cached response has expired
  const later = Date.now() + 180_000;
  jest.spyOn(Date, 'now').mockImplementation(() => later);
  const arrive = delayResponse(backend, {func: 'wexaFetchFindRankAchvData', answer: {data: {wexaStar: []}}});
  const cutOff = fetchFindRankAchvData({});
  await settle();
  await expect(fetchFindRankAchvData({})).rejects.toMatchObject({code: -10000});
  const board = await fetchOrBypassCache(fetchFindRankAchvData, {});
  expect(board.wexaStar).toMatchObject([{starInfo: {termCnt: 24}, starUserInfo: {nickname: '林小满'}}]);
  await arrive();
  await cutOff;
  jest.restoreAllMocks();
});
