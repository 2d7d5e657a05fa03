import type {Browser} from 'playwright-core';
import {SMALL_PHONE} from '../flow';
import {compareWithBaseline, type Result} from './measuring';

const FEW = 100;
const MANY = 10_000;
const ROUNDS = 5;

/** Runs one of the benchmarks that are built into the client (`app/gallery/measures.ts`), on a new page. */
async function runBenchmark(browser: Browser, url: string, name: string, given: unknown): Promise<any> {
  const page = await browser.newPage({viewport: SMALL_PHONE});
  await page.goto(`${url}/?gallery=buttons`);
  await page.waitForFunction(() => 'measures' in globalThis);
  const answer = await page.evaluate(([measure, value]) => (globalThis as any).measures[measure](value), [
    name,
    given,
  ] as const);
  await page.close();
  return answer;
}

const UNITS = {ms: 1, µs: 1e3, ns: 1e6};

/** Compares the cost with `many` objects in the store and with `few`. `costOf` returns milliseconds. */
async function manyAgainstFew(
  what: string,
  costOf: (count: number) => Promise<number>,
  {many = MANY, few = FEW, rounds = ROUNDS, goal = 1.5, unit = 'µs' as keyof typeof UNITS} = {},
): Promise<Result> {
  const cost = (count: number) => async () => UNITS[unit] * (await costOf(count));
  return {what, ...(await compareWithBaseline(rounds, cost(many), cost(few))), goal, unit};
}

export async function measureStore(browser: Browser, url: string): Promise<Result[]> {
  const viewCost = async (articles: number) => {
    const {cost, isSameView} = await runBenchmark(browser, url, 'benchmarkDetailView', articles);
    if (!isSameView) throw new Error('After an unrelated change, the selector built the article’s view again');
    return cost;
  };
  return [
    await manyAgainstFew('dispatch with 10,000 articles', count =>
      runBenchmark(browser, url, 'benchmarkDispatch', count),
    ),
    await manyAgainstFew('article’s view with 10,000 articles', viewCost, {unit: 'ns'}),
  ];
}

/** Compares saving and restoring the state with 10,000 articles and with 100. */
export async function measureSaving(browser: Browser, url: string): Promise<Result[]> {
  const cost = (name: string) => (articles: number) => runBenchmark(browser, url, name, articles);
  return [
    await manyAgainstFew('saving 10,000 articles', cost('benchmarkSaving'), {unit: 'ms'}),
    // unlike saving, restoring reads every article: 100 times as many may take up to 40 times as long
    await manyAgainstFew('restoring 10,000 articles', cost('benchmarkRestoring'), {unit: 'ms', goal: 40}),
  ];
}

/** Measures what a state change costs while two lists that don't depend on it are mounted. */
export async function measureMountedRows(browser: Browser, url: string): Promise<Result[]> {
  const mounted = async (articles: number, rows: number) => {
    const result = await runBenchmark(browser, url, 'benchmarkMountedRows', [articles, rows]);
    if (result.mounted !== 2 * rows || result.rendersForListedArticle !== 2) {
      throw new Error(`The lists aren't mounted, or don't show changes: ${JSON.stringify(result)}`);
    }
    return result;
  };
  const {rendersForOtherArticle} = await mounted(1000, 500);
  const cost = async (articles: number) => (await mounted(articles, 100)).cost;
  return [
    {what: 'rows of 2 × 500 rendered without need', value: rendersForOtherArticle, baseline: 1, goal: 0, unit: ''},
    await manyAgainstFew('dispatch with 10,000 articles, 200 rows', cost),
  ];
}

export async function measureChats(browser: Browser, url: string): Promise<Result[]> {
  let mostRows = 0;
  const cost = async (messages: number) => {
    const chat = await runBenchmark(browser, url, 'benchmarkChat', messages);
    mostRows = Math.max(mostRows, chat.rows);
    return chat.cost;
  };
  const message = await manyAgainstFew('new message in a chat with 5,000', cost, {many: 5000, few: 50, rounds: 3});
  return [{what: 'mounted messages of 5,000', value: mostRows, baseline: 60, goal: 1, unit: ''}, message];
}
