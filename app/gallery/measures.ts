import {createAppStore} from '@/app/store/createAppStore';
import {action} from '@/packages/common/actions';
import {memoizeFeedDetailById} from '@/packages/content/model/memo/views';
import {Comment} from '@/packages/content/model/records/comment';
import {Article} from '@/packages/content/model/records/feed/Article';
import {Feed} from '@/packages/content/model/records/feed/Feed';
import {benchmarkChat} from './chats';
import {countRendersAfterLike} from './moments';
import {mountRows} from './mountedRows';
import {benchmarkRestoring, benchmarkSaving} from './saving';

const ROUNDS = 2000;
/** For work that takes less time than the clock can measure. */
const MANY_ROUNDS = 200_000;

/**
 * Returns the milliseconds for one run of `work`, from the fastest of several series: other programs only make a series
 * slower.
 */
function timeOf(work: (round: number) => void, rounds = ROUNDS): number {
  const series = () => {
    const begin = performance.now();
    for (let round = 0; round < rounds; round += 1) work(round);
    return (performance.now() - begin) / rounds;
  };
  series();
  return Math.min(...Array.from({length: 7}, series));
}

/** Returns a store with the given number of articles, a comment on each, and a group for every ten. */
function storeWith(articles: number) {
  const store = createAppStore();
  const feeds = Array.from(
    {length: articles},
    (_, n) => new Feed({id: `f${n}`, articleId: `a${n}`, title: `第 ${n} 篇`, active: 1}),
  );
  store.dispatch(action('ADD_FEEDLIST_DATAS', {feeds}));
  const ids = Array.from({length: articles}, (_, n) => n);
  const comments = ids.map(n => new Comment({id: `c${n}`, parent: `f${n}`, parentType: 'feed', text: '写得真好'}));
  store.dispatch(action('ADD_COMMENTS', {comments}));
  store.dispatch(action('ADD_GROUP_INFOS', {groupInfos: ids.slice(0, articles / 10).map(n => ({id: `g${n}`}))}));
  const currArticle = new Article({id: 'a1', content: '<p>正文</p>'});
  store.dispatch(action('ADD_FEED_DETAIL', {feedId: 'f1', feedDetail: {feed: feeds[1], currArticle}}));
  return store;
}

/**
 * Returns the milliseconds for changing one article, one comment and one group in a store with the given number of
 * articles.
 */
export function benchmarkDispatch(articles: number): number {
  const store = storeWith(articles);
  return timeOf(round => {
    store.dispatch(action('INCR_FEED_READ_COUNT', {feedId: 'f1', readCount: round}));
    store.dispatch(action('ADD_COMMENTS', {comments: [new Comment({id: 'c1', text: `${round}`})]}));
    store.dispatch(action('ADD_GROUP_INFOS', {groupInfos: [{id: 'g1', articleCnt: round}]}));
  });
}

/** Returns the milliseconds for reading an article's view again when nothing in the article has changed. */
export function benchmarkDetailView(articles: number): {cost: number; isSameView: boolean} {
  const store = storeWith(articles);
  const memo = new Map();
  const view = () => memoizeFeedDetailById(store.getState(), memo, 'f1', 'android');
  const first = view();
  store.dispatch({type: 'UPDATE_APP_STATE', payload: {appState: 'active'}});
  return {cost: timeOf(view, MANY_ROUNDS), isSameView: view() === first};
}

/**
 * Mounts two lists with the given number of rows. Returns how many rows render when an article in the lists changes
 * (`rendersForListedArticle`), and when an article outside of them changes (`rendersForOtherArticle`).
 * `cost` is the time of such an outside change in milliseconds.
 */
export async function benchmarkMountedRows([articles, rows]: [articles: number, rows: number]) {
  const store = storeWith(articles + 1);
  const {mounted, countRowRenders} = await mountRows(store, rows);
  const change = (feedId: string) => (readCount: number) =>
    store.dispatch(action('INCR_FEED_READ_COUNT', {feedId, readCount}));
  const elsewhere = change(`f${articles}`);
  let cost = 0;
  return {
    mounted,
    rendersForListedArticle: await countRowRenders(() => change('f1')(1)),
    rendersForOtherArticle: await countRowRenders(() => {
      cost = timeOf(elsewhere, 100);
    }),
    cost,
  };
}

/** The benchmarks in `e2e/bench/` call these functions in the page. */
Object.assign(globalThis, {
  measures: {
    benchmarkChat,
    benchmarkDispatch,
    benchmarkDetailView,
    benchmarkMountedRows,
    countRendersAfterLike,
    benchmarkSaving,
    benchmarkRestoring,
  },
});
