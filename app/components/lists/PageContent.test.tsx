import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native';
import {memo, type Ref, useState} from 'react';
import {Text, View} from 'react-native';
import {Provider} from 'react-redux';
import {legacy_createStore as createStore} from 'redux';
import {blockPresses} from '@/app/router/PressGuard';
import {settle} from '@/backend/testBackend.fixture';
import {Container} from '@/packages/common/Container';
import {onLoadRetryFailed} from '@/packages/common/useLazyModule';
import type {CellProps} from './cell';
import {registerCells} from './cellRegistry';
import {PageContent} from './PageContent';
import type {AnyProps, PageConfig, PageContentHandle, PageContentProps} from './pageConfig';
import type {RefreshListViewHandle} from './RefreshListView';

jest.mock('@/app/router/PressGuard', () => ({blockPresses: jest.fn()}));
jest.mock('@/app/router/SceneHost', () => ({useScene: () => ({isShowing: () => true})}));

interface Item {
  id: string;
}

const rowsOf = (...ids: string[]): Item[] => ids.map(id => ({id}));
const renders: string[] = [];

/**
 * Shows its `id` and, after "born", the `id` with which it was mounted. If they differ, React has reused the cell for
 * another row.
 */
const Cell = memo(({id, passedProps, operations}: CellProps<Item>) => {
  const [first] = useState(id);
  renders.push(id);
  const {handleReject: remove} = operations;
  return (
    <Text onPress={() => remove?.(id)}>
      {`${id} born ${first}${passedProps.isLastRow ? ' last' : ''} ${passedProps.from ?? ''}`.trim()}
    </Text>
  );
});
registerCells({test: Cell, lazy: async () => ({default: Cell})});

const list = {current: null as RefreshListViewHandle | null};
const getListRef = (attached: RefreshListViewHandle | null) => {
  list.current = attached;
};
const config: PageConfig<AnyProps> = {listPropName: 'datas', location: 'test', empty: {desc: '还未发布任何作品'}};

const Page = ({pageConfig, ref, ...props}: Partial<PageContentProps<AnyProps>> & {ref?: Ref<PageContentHandle>}) => (
  <PageContent pageConfig={{...config, ...pageConfig}} getListRef={getListRef} ref={ref} {...props} />
);

const pull = () => act(async () => list.current!.innerListView!.props.refreshControl!.props.onRefresh!());
const loadMore = () => act(async () => list.current?.onLoadMoreDatas());

beforeEach(() => {
  renders.length = 0;
});

test('a list requests page after page, and repeats a request that failed', async () => {
  const answers = [
    async () => ({length: 10, totalCnt: 25}),
    async () => undefined,
    async () => Promise.reject(new Error('no network')),
    async ({onFailed}: any) => {
      onFailed({code: 1});
      return {length: 0, totalCnt: 0};
    },
    async () => ({length: 10, totalCnt: 25}),
    async () => ({length: 0, totalCnt: 25}),
  ];
  const asked: any[] = [];
  const fetchDatas = (params: any) => {
    asked.push(params);
    return answers[asked.length - 1](params);
  };
  render(<Page datas={rowsOf('a')} fetchDatas={fetchDatas} pageConfig={{fetchDataParams: {userId: 'u'}}} />);
  await settle();
  for (let times = 0; times < 7; times += 1) await loadMore();

  expect(asked.map(({page, pagingMode, userId}) => [page, pagingMode, userId])).toEqual([
    [0, 'pageLoad', 'u'],
    [1, 'pullLoad', 'u'],
    [1, 'pullLoad', 'u'],
    [1, 'pullLoad', 'u'],
    [1, 'pullLoad', 'u'],
    [2, 'pullLoad', 'u'],
  ]);
  expect(screen.getByText('我是有底线的')).toBeTruthy();
});

test.each([
  [{length: 1, totalCnt: 5}, [0, 1]],
  [{length: 1, totalCnt: 1}, [0]],
  [undefined, [0]],
])('the second page is requested only if the first has loaded and isn’t the last: %j', async (first, expected) => {
  const asked: number[] = [];
  let answer = (_: unknown) => {};
  const fetchDatas = ({page}: any) => {
    asked.push(page);
    return page ? Promise.resolve({length: 0}) : new Promise(resolve => (answer = resolve));
  };
  render(<Page datas={rowsOf('a')} fetchDatas={fetchDatas} />);
  await loadMore();
  expect(asked).toEqual([0]);
  await act(async () => answer(first));
  await settle();
  expect(asked).toEqual(expected);
  expect(screen.queryByText('加载中...')).toBeNull();
});

test.each([
  ['more rows at the backend', {length: 1, totalCnt: 5}, '自动加载更多'],
  ['all rows loaded', {length: 1, totalCnt: 1}, '我是有底线的'],
  ['an empty page, whatever the total', {length: 0, totalCnt: 5}, '我是有底线的'],
  ['no total in the response', {length: 1}, '自动加载更多'],
])('with %s (%j) the footer of the list shows "%s"', async (_, result, text) => {
  render(<Page datas={rowsOf('a')} fetchDatas={async () => result} />);
  await settle();
  expect(screen.getByText(text)).toBeTruthy();
});

test('if the first page fails, the user can reload it below the rows that were stored before', async () => {
  const asked: number[] = [];
  const fetchDatas = async ({page}: any) => {
    asked.push(page);
    return asked.length === 1 ? undefined : {length: 1, totalCnt: 1};
  };
  render(<Page datas={rowsOf('a')} fetchDatas={fetchDatas} />);
  await settle();
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  expect(asked).toEqual([0, 0]);
  expect(screen.getByText('我是有底线的')).toBeTruthy();
});

test('the footer offers to reload a further page that failed, but not while that page is loading', async () => {
  const answers = [{length: 1, totalCnt: 5}, undefined, new Promise<never>(() => undefined)];
  render(<Page datas={rowsOf('a')} fetchDatas={async () => answers.shift()} />);
  await settle();
  await loadMore();
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  expect(screen.getByText('加载中...')).toBeTruthy();
  expect(screen.queryByText('点击重新加载')).toBeNull();
});

test('a user without access to the rows sees an empty list and no offer to reload', async () => {
  const fetchDatas = async ({onFailed}: any) => onFailed({code: 403});
  render(<Page fetchDatas={fetchDatas} />);
  await settle();
  expect(screen.getByText('还未发布任何作品')).toBeTruthy();
});

test('one press reloads everything that failed on a page', async () => {
  const asked: string[] = [];
  const fetchOf = (name: string) => async () => {
    asked.push(name);
    return asked.length < 4 ? undefined : {length: 0};
  };
  const names = ['a', 'b', 'c'];
  render(
    <View>
      {names.map(name => (
        <Page key={name} fetchDatas={fetchOf(name)} />
      ))}
    </View>,
  );
  await settle();
  fireEvent.press(screen.getAllByText('点击重新加载')[1]);
  await settle();
  expect(asked.slice(3).sort()).toEqual(names);
});

test('if the code of a cell fails to load a second time, this is reported', async () => {
  const hear = jest.fn();
  onLoadRetryFailed(hear);
  registerCells({gone: () => Promise.reject(new Error('404'))});
  render(<Page pageConfig={{location: 'gone'}} datas={rowsOf('a')} fetchDatas={async () => ({length: 1})} />);
  await settle();
  expect(hear).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  expect(hear).toHaveBeenCalledTimes(1);
});

test('a list that could not be loaded says so, and reloads without the cache', async () => {
  const fetchDatas = jest.fn<any, any>(async () => undefined);
  const {rerender} = render(<Page fetchDatas={fetchDatas} />);
  expect(screen.getByLabelText('加载中')).toBeTruthy();
  await settle();
  expect(screen.getByText('网络错误')).toBeTruthy();

  fetchDatas.mockResolvedValue({length: 0, totalCnt: 0});
  fireEvent.press(screen.getByText('点击重新加载'));
  expect(screen.getByLabelText('加载中')).toBeTruthy();
  await settle();
  expect(screen.getByText('还未发布任何作品')).toBeTruthy();
  expect(fetchDatas.mock.calls.map(([{noCache}]) => noCache)).toEqual([undefined, true]);

  const page = {current: null as PageContentHandle | null};
  rerender(<Page fetchDatas={fetchDatas} datas={rowsOf('a')} ref={page} />);
  fetchDatas.mockRejectedValue(new Error('no network'));
  await act(async () => page.current?.refreshDatas());
  expect(screen.getByText('a born a last')).toBeTruthy();
});

test('the callbacks are called in the same order after every load', async () => {
  const told: unknown[] = [];
  const fetchDatas = jest.fn<any, any>(async () => ({length: 1, totalCnt: 9}));
  const pageConfig = {
    refreshDataDone: (result: unknown, page: PageContentHandle) => told.push('done', result, page.props.userId),
    onReadFollowFeed: () => told.push('read'),
  };
  const {unmount} = render(
    <Page
      userId="u"
      datas={rowsOf('a')}
      fetchDatas={fetchDatas}
      pageConfig={pageConfig}
      onFetchDataDone={result => told.push(result)}
    />,
  );
  await settle();
  fetchDatas.mockRejectedValue(new Error('no network'));
  await loadMore();
  const good = {length: 1, totalCnt: 9};
  expect(told).toEqual(['done', good, 'u', 'read', {...good, total: 1}, 'done', undefined, 'u', 'read', {total: 1}]);

  const late = loadMore();
  unmount();
  await late;
  expect(told).toHaveLength(10);
});

test('a row keeps its state when a row before it is removed, and re-renders only when it has changed', async () => {
  const all = rowsOf('a', 'b', 'c');
  const removed: string[] = [];
  const page = (datas: Item[], from = 'here') => (
    <Page
      datas={datas}
      source={from}
      fetchDatas={async () => ({length: 3, totalCnt: 3})}
      pageConfig={{
        listCellOpers: {handleReject: (id = '') => removed.push(id + datas.length)},
        listCellProps: {from: 'source'},
      }}
    />
  );
  const {rerender} = render(page(all));
  await settle();
  renders.length = 0;
  rerender(page([...all]));
  expect(renders).toEqual([]);

  rerender(page(all.slice(1)));
  expect(screen.getByText('b born b here')).toBeTruthy();
  fireEvent.press(screen.getByText('c born c last here'));
  expect(removed).toEqual(['c2']);

  renders.length = 0;
  rerender(page(all.slice(1), 'there'));
  expect(renders).toEqual(['b', 'c']);
});

test('special rows show at their positions, and maxDataLength limits the number of rows', async () => {
  const fetchDatas = jest.fn<any, any>(async () => ({length: 3}));
  const recommend = [
    {position: 0, item: {id: 'x'}},
    {position: 9, item: {id: 'y'}},
  ];
  render(
    <Page
      datas={rowsOf('a', 'b', 'a')}
      fetchDatas={fetchDatas}
      specialDatas={{recommend}}
      pageConfig={{maxDataLength: 4}}
    />,
  );
  await settle();
  expect(screen.getAllByText(/born/).map(({props}) => props.children)).toEqual([
    'x born x',
    'a born a',
    'b born b',
    'a born a last',
  ]);
  expect(fetchDatas).toHaveBeenCalledWith(expect.objectContaining({limit: 4}));
});

test('the list view receives only the props that are meant for it', () => {
  render(<Page datas={rowsOf('a')} disableFetchDatas onRefresh={jest.fn()} inverted scrollEnabled={false} />);
  const {props} = list.current!.innerListView as unknown as {props: object};
  expect(props).toMatchObject({scrollEnabled: false});
  for (const name of ['onRefresh', 'inverted', 'datas']) expect(props).not.toHaveProperty(name);
});

test('a list shows a spinner until the code of its cell has loaded', async () => {
  render(<Page datas={rowsOf('a')} disableFetchDatas pageConfig={{location: 'lazy'}} />);
  expect(screen.getByLabelText('加载中')).toBeTruthy();
  await settle();
  expect(screen.getByText('a born a last')).toBeTruthy();
});

test('onFetchDataDone gets a total that includes the rows just stored by the load', async () => {
  const store = createStore((state: Item[] = [], action: any) => action.rows ?? state);
  const spec = {
    props: (datas: any) => ({datas}),
    methods: () => ({
      fetchDatas: async () => {
        await new Promise(resolve => setTimeout(resolve, 5));
        store.dispatch({type: 'STORE', rows: rowsOf('a', 'b')});
        return {length: 2, totalCnt: 2};
      },
    }),
  };
  const told = jest.fn();
  render(
    <Provider store={store}>
      <Container spec={spec as any} component={PageContent} pageConfig={config} onFetchDataDone={told} />
    </Provider>,
  );
  await waitFor(() => expect(told).toHaveBeenCalledWith({length: 2, totalCnt: 2, total: 2}, expect.anything()));
  expect(await screen.findByText('我是有底线的')).toBeTruthy();
});

/** Renders a list whose rows are in a store. The backend has nine rows and sends three per page. */
function renderStoredList(
  countOf = (rows: Item[], _page: number): number | undefined => rows.length,
  sendsLength = true,
) {
  let stored = rowsOf(...'abcdefghi');
  const asked: number[] = [];
  const store = createStore((state: Item[] = [], action: any) => action.rows ?? state);
  const replaceRows = (rows: Item[]) => act(async () => void store.dispatch({type: 'STORE', rows}));
  let pageDelay = Promise.resolve();
  const load = async ({page, pagingMode}: any) => {
    asked.push(page);
    await (page && pageDelay);
    const rows = stored.slice(page * 3, page * 3 + 3);
    const before = pagingMode === 'pageLoad' ? [] : store.getState();
    store.dispatch({type: 'STORE', rows: [...new Set([...before, ...rows])]});
    return {...(sendsLength && {length: rows.length}), totalCnt: countOf(stored, page)};
  };
  const spec = {props: (datas: any) => ({datas}), methods: () => ({fetchDatas: load})};
  const {unmount} = render(
    <Provider store={store}>
      <Container spec={spec as any} component={PageContent} pageConfig={config} getListRef={getListRef} />
    </Provider>,
  );
  /** Delays further pages until the returned function is called. */
  const delayPages = () => {
    let go = () => {};
    pageDelay = new Promise(resolve => {
      go = resolve;
    });
    return () => act(async () => go());
  };
  const storedIds = () => store.getState().map(({id}) => id);
  const has = (rows: string) => settle().then(() => expect(storedIds().join('')).toBe(rows));
  const remove = async (ids: string) => {
    for (const id of ids) {
      stored = stored.filter(row => row.id !== id);
      await replaceRows(store.getState().filter(row => row.id !== id));
    }
  };
  const removeElsewhere = (ids: string) => {
    stored = stored.filter(({id}) => !ids.includes(id));
  };
  return {asked, has, storedIds, remove, removeElsewhere, delayPages, load, unmount};
}

async function loadTwoPages(...counting: Parameters<typeof renderStoredList>) {
  const work = renderStoredList(...counting);
  await work.has('abc');
  await loadMore();
  await work.has('abcdef');
  return work;
}

test('rows that follow removed ones are not skipped', async () => {
  const {asked, has, remove} = await loadTwoPages();
  await remove('be');
  await loadMore();
  await has('acdfgh');
  await loadMore();
  await has('acdfghi');
  expect(asked).toEqual([0, 1, 1, 2]);
});

/** Loads pages until the list has ended, or has sent 20 requests. */
async function loadToEnd(asked: number[]) {
  while (asked.length < 20 && !screen.queryByText('我是有底线的')) {
    await loadMore();
    await settle();
  }
}

test.each(['a', 'abc', 'abcdef'])(
  'after another user has removed the rows %s, no remaining row is skipped',
  async ids => {
    const {asked, storedIds, removeElsewhere} = await loadTwoPages();
    removeElsewhere(ids);
    await loadToEnd(asked);
    expect(storedIds().sort()).toEqual([...'abcdefghi']);
    expect(screen.getByText('我是有底线的')).toBeTruthy();
  },
);

test('the list ends even if responses have no length and another user removes rows', async () => {
  const {asked, removeElsewhere} = await loadTwoPages(undefined, false);
  removeElsewhere('a');
  await loadToEnd(asked);
  expect(screen.getByText('我是有底线的')).toBeTruthy();
});

test.each([
  ['no page', () => undefined, [0, 1, 2, 3]],
  ['only the first page', (rows: Item[], page: number) => (page ? undefined : rows.length), [0, 1, 2, 3]],
  // if a response has no total, the app's actions return 0
  ['all but empty pages', (rows: Item[], page: number) => (page < 3 ? rows.length + 1 : 0), [0, 1, 2, 3]],
])('no page is requested twice if the backend sends the total with %s', async (_, countOf, expected) => {
  const {asked, has} = await loadTwoPages(countOf);
  await loadToEnd(asked);
  await has('abcdefghi');
  expect(asked).toEqual(expected);
});

test('if a row is removed while a page loads, no other row is skipped', async () => {
  const {asked, has, remove, delayPages} = renderStoredList();
  await has('abc');
  const arrive = delayPages();
  await loadMore();
  await remove('a');
  await arrive();
  await has('bcefg');
  await loadMore();
  await has('bcefgd');
  await loadMore();
  await has('bcefgdhi');
  expect(asked).toEqual([0, 1, 0, 1, 2]);
});

test('an empty page is not the end of the list if rows were removed after its request', async () => {
  const {has, remove, delayPages} = await loadTwoPages();
  const arrive = delayPages();
  await loadMore();
  await remove('abc');
  await arrive();
  await settle();
  await loadMore();
  await has('defghi');
});

test('a list that had ended continues when another screen has reloaded its rows', async () => {
  const {has, load} = renderStoredList();
  for (const rows of ['abc', 'abcdef', 'abcdefghi']) {
    await has(rows);
    await loadMore();
  }
  expect(screen.getByText('我是有底线的')).toBeTruthy();
  await act(() => load({page: 0, pagingMode: 'pageLoad'}));
  await loadMore();
  await has('abcdef');
});

test('a list continues after the rows that another screen has loaded', async () => {
  const {asked, has, load} = renderStoredList();
  await has('abc');
  await act(() => load({page: 1}));
  await loadMore();
  await has('abcdefghi');
  expect(asked).toEqual([0, 1, 1, 2]);
});

test('a page that was requested before a refresh, and arrives after it, leaves no gap', async () => {
  const {asked, has, delayPages} = await loadTwoPages();
  const arrive = delayPages();
  await loadMore();
  await pull();
  await has('abc');
  await arrive();
  await has('abcdef');
  expect(asked).toEqual([0, 1, 2, 0, 0, 1]);
});

test('a page that arrives after the list was closed causes no reload', async () => {
  const {asked, has, delayPages, unmount} = renderStoredList();
  await has('abc');
  const arrive = delayPages();
  await loadMore();
  await pull();
  await settle();
  unmount();
  await arrive();
  await settle();
  expect(asked).toEqual([0, 1, 0]);
});

test('when all rows have been removed, the next ones load by themselves', async () => {
  const {asked, has, remove} = renderStoredList();
  await has('abc');
  await remove('abc');
  await has('def');
  expect(asked).toEqual([0, 0]);
  expect(await screen.findByText(/d born d/)).toBeTruthy();
});

test('a location without a cell shows no rows, and counts as loaded', async () => {
  render(
    <Page datas={rowsOf('a')} fetchDatas={async () => ({length: 1, totalCnt: 1})} pageConfig={{location: 'none'}} />,
  );
  await settle();
  expect(renders).toEqual([]);
  expect(screen.getByText('我是有底线的')).toBeTruthy();
});

test('after rows have moved, a tap that was already on its way doesn’t count', async () => {
  const blocked = jest.mocked(blockPresses);
  blocked.mockClear();
  const {rerender} = render(<Page datas={rowsOf('a', 'b', 'c')} />);
  await settle();
  const show = (...ids: string[]) => rerender(<Page datas={rowsOf(...ids)} />);
  show('a', 'b', 'c', 'd');
  show('a', 'b', 'c');
  expect(blocked).not.toHaveBeenCalled();
  show('b', 'c');
  expect(blocked).toHaveBeenCalledTimes(1);
  show('new', 'b', 'c');
  expect(blocked).toHaveBeenCalledTimes(2);
});
