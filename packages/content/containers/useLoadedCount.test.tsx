import {act, renderHook} from '@testing-library/react-native';
import {outcome} from '@/packages/common/outcome';
import {createLoadMoreDatas, useLoadedCount} from './useLoadedCount';

test('each page is counted once, even if it is reported twice, and a failed page isn’t counted', async () => {
  const {result} = renderHook(useLoadedCount);
  const counting = () => result.current;
  const pages: ({length: number} | undefined)[] = [{length: 10}, {length: 9}, undefined];
  const load = jest.fn(async ({onFailed}: {loadedCount: number; onFailed?: (error: unknown) => void}) => {
    const page = pages.shift();
    if (!page) onFailed?.({code: 403});
    return page;
  });
  const loadMoreDatas = createLoadMoreDatas(counting, load);
  // list components call `onFetchDataDone` after each page, also after pages from `loadMoreDatas`
  const more = () =>
    act(async () => {
      const answer = await outcome(loadMoreDatas, {});
      counting().onFetchDataDone({...(answer.ok && answer.value), total: 0} as object);
      return answer;
    });

  act(() => counting().onFetchDataDone({length: 10}));
  expect(await more()).toEqual({ok: true, value: {length: 10, moreDatas: true}});
  expect(await more()).toEqual({ok: true, value: {length: 9, moreDatas: false}});
  expect(await more()).toEqual({ok: false, error: {code: 403}});
  act(() => counting().onFetchDataDone());
  expect(load.mock.calls.map(([{loadedCount}]) => loadedCount)).toEqual([10, 20, 29]);
  expect(counting().loadedCount).toBe(29);
});
