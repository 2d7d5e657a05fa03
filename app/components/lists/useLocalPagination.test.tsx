import {act, renderHook} from '@testing-library/react-native';
import {useLocalPagination} from './useLocalPagination';

/** Renders a list. Each request waits until the test calls its `answer`: with rows, or without them to let it fail. */
function renderList() {
  const asked: {page: number; answer: (rows?: string[]) => Promise<void>}[] = [];
  const fetchPage = (page: number) =>
    new Promise<string[]>((resolve, reject) => {
      const answer = (rows?: string[]) => act(async () => (rows ? resolve(rows) : reject(new Error('no'))));
      asked.push({page, answer});
    });
  const {result} = renderHook(() => useLocalPagination({fetchPage}));
  const list = {onRefreshDataDone: jest.fn(), onLoadingMoreDone: jest.fn()};
  result.current.list.current = list as never;
  const run = (name: 'refresh' | 'loadMore') => act(async () => void result.current[name]());
  return {asked, result, list, run, pages: () => asked.map(({page}) => page)};
}

test('if the user reaches the end of older rows during the first load, the second page loads afterwards', async () => {
  const {asked, result, list, run, pages} = renderList();
  await run('loadMore');
  expect(pages()).toEqual([0]);
  await asked[0].answer(['a']);
  expect(pages()).toEqual([0, 1]);
  expect(list.onLoadingMoreDone).not.toHaveBeenCalled();
  await asked[1].answer(['b']);
  expect(result.current.rows).toEqual(['a', 'b']);
  expect(list.onLoadingMoreDone).toHaveBeenCalledTimes(1);
});

test('if the first page has failed, the list has no end yet, and loading more requests the first page again', async () => {
  const {asked, result, run, pages} = renderList();
  expect(result.current.hasMore).toBe(true);
  await asked[0].answer();
  expect(result.current).toMatchObject({hasFailed: true, hasMore: true, hasMoreFailed: true});
  await run('loadMore');
  expect(pages()).toEqual([0, 0]);
  await asked[1].answer(['a']);
  await asked[2].answer([]);
  expect(result.current).toMatchObject({rows: ['a'], hasMore: false, hasMoreFailed: false});
});

test('a refresh while a further page loads leaves no spinner, even if the refresh fails', async () => {
  const {asked, result, list, run, pages} = renderList();
  await asked[0].answer(['a']);
  await run('loadMore');
  await run('refresh');
  await asked[1].answer(['late']);
  await asked[2].answer();
  expect(result.current).toMatchObject({rows: ['a'], hasMore: true, hasMoreFailed: true});
  expect(list.onLoadingMoreDone).toHaveBeenCalled();
  await run('loadMore');
  expect(pages()).toEqual([0, 1, 0, 1]);
  await asked[3].answer([]);
  expect(result.current).toMatchObject({rows: ['a'], hasMore: false, hasMoreFailed: false});
});

test('rows that move up while a page loads are not skipped', async () => {
  let backend = [...'abcdefgh'].map(id => ({id}));
  const gone = new Set<string>();
  let answer = () => {};
  const fetchPage = async (page: number) => {
    if (page) await new Promise<void>(resolve => (answer = resolve));
    return backend.slice(page * 3, page * 3 + 3);
  };
  const {result} = renderHook(() => useLocalPagination({fetchPage, isRemoved: ({id}) => gone.has(id)}));
  await act(async () => undefined);
  const readOn = () => act(async () => void result.current.loadMore());
  await readOn();
  gone.add('a');
  backend = backend.slice(1);
  for (let times = 0; times < 6; times += 1) {
    await act(async () => answer());
    await readOn();
  }
  expect(result.current.rows.map(({id}) => id).sort()).toEqual([...'abcdefgh']);
});

test('a page that arrives late, during a refresh that fails, leaves no gap in the stored rows', async () => {
  const asked: {page: number; answer: (rows?: string[]) => void}[] = [];
  const fetchPage = (page: number) =>
    new Promise<string[]>((resolve, reject) => {
      asked.push({page, answer: rows => (rows ? resolve(rows) : reject(new Error('no')))});
    });
  const {result, rerender} = renderHook(
    ({stored}: {stored: number}) => useLocalPagination({fetchPage, storedCount: stored}),
    {
      initialProps: {stored: 0},
    },
  );
  const settle = (work: () => unknown) => act(async () => void work());
  rerender({stored: 1});
  await settle(() => asked[0].answer(['a']));
  await settle(result.current.loadMore);
  await settle(result.current.refresh);
  await settle(() => asked[2].answer(['a']));
  await settle(result.current.refresh);
  rerender({stored: 2});
  await settle(() => asked[1].answer(['c']));
  await settle(() => asked[3].answer());
  await settle(result.current.loadMore);
  expect(asked.map(({page}) => page)).toEqual([0, 1, 0, 0, 0]);
});
