import {spawnSync} from 'node:child_process';
import {type Browser, chromium} from 'playwright-core';
import {startServer} from '@/backend/httpServer';
import {SMALL} from '../flow';
import {measureActivity} from './activity';
import {measureArticle} from './article';
import {measureClass} from './classMembers';
import {measureKeys} from './editor';
import {measureGroup} from './group';
import {measureHomework} from './homework';
import {benchLists} from './lists';
import {measureProfile} from './profile';
import {buildBarePage, measureStartup} from './startup';

interface Result {
  what: string;
  value: number;
  baseline: number;
  /** Within how many times the baseline. */
  goal: number;
  unit: string;
}

/** `withGallery` also builds in the widgets' page and the measures that run in the browser. */
function buildClient(folder: string, withGallery: boolean) {
  const env = {...process.env, EXPO_PUBLIC_SERVER_URL: '', EXPO_PUBLIC_GALLERY: withGallery ? '1' : ''};
  const {status, stdout, stderr} = spawnSync('node', ['scripts/build.mjs', 'web', folder], {env});
  if (status) throw new Error(`The client can't be built:\n${stdout}${stderr}`);
  return folder;
}

async function startup(browser: Browser): Promise<Result[]> {
  const bare = await measureStartup(browser, buildBarePage(process.cwd()));
  const ours = await measureStartup(browser, buildClient('dist/product', false));
  return [
    {what: 'first screen', value: ours.time, baseline: bare.time, goal: 1.5, unit: 'ms'},
    {what: 'script for it', value: ours.script, baseline: bare.script, goal: 1.5, unit: 'KB'},
  ];
}

/** The cost with 10,000 articles in the store against that with 100. */
async function store(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({viewport: SMALL});
  await page.goto(`${url}/?gallery=buttons`);
  await page.waitForFunction(() => 'measures' in globalThis);
  const cost = (name: string, articles: number) =>
    page.evaluate(([measure, count]) => (globalThis as any).measures[measure](count), [name, articles] as const);
  const [few, many] = [await cost('dispatchCost', 100), await cost('dispatchCost', 10_000)];
  const [small, large] = [await cost('detailViewCost', 100), await cost('detailViewCost', 10_000)];
  if (!small.isSameView || !large.isSameView) throw new Error('An unrelated change built the article’s view again');
  await page.close();
  return [
    {what: 'dispatches with 10,000 articles', value: many * 1000, baseline: few * 1000, goal: 1.5, unit: 'µs'},
    {
      what: 'view of an article, the same',
      value: large.cost * 1000,
      baseline: small.cost * 1000,
      goal: 1.5,
      unit: 'µs',
    },
  ];
}

/** Two lists are on the screen while something else changes. */
async function mountedRows(browser: Browser, url: string): Promise<Result[]> {
  const measure = async (articles: number, rows: number) => {
    const page = await browser.newPage({viewport: SMALL});
    await page.goto(`${url}/?gallery=buttons`);
    await page.waitForFunction(() => 'measures' in globalThis);
    const result = await page.evaluate(given => (globalThis as any).measures.mountedRows(given), [articles, rows]);
    await page.close();
    if (result.mounted !== 2 * rows || result.drawnForOne !== 2) {
      throw new Error(`The lists aren't there or don't follow: ${JSON.stringify(result)}`);
    }
    return result;
  };
  const full = await measure(1000, 500);
  const [few, many] = [await measure(100, 100), await measure(10_000, 100)];
  return [
    {what: 'rows drawn for others, of 2 × 500', value: full.drawnElsewhere, baseline: 1, goal: 0, unit: ''},
    {
      what: 'dispatch with 2 × 100 rows, the same',
      value: many.cost * 1000,
      baseline: few.cost * 1000,
      goal: 1.5,
      unit: 'µs',
    },
  ];
}

async function lists(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({viewport: SMALL});
  await page.goto(`${url}/?gallery=lists`);
  await page.waitForFunction(() => 'measures' in globalThis);
  const {mostRows, heapBefore, heapAfter} = await benchLists(page, 'rows');
  const drawnByLike: number = await page.evaluate(() => (globalThis as any).measures.entriesDrawnByLike());
  const moments = await benchLists(page, 'moments');
  await page.close();
  return [
    {what: 'rows in the page, of 2,000', value: mostRows, baseline: 60, goal: 1, unit: ''},
    {what: 'memory after scrolling them', value: heapAfter / MEGA, baseline: heapBefore / MEGA, goal: 1.2, unit: 'MB'},
    {what: 'timeline entries in it, of 2,000', value: moments.mostRows, baseline: mostRows, goal: 1, unit: ''},
    {what: 'entries drawn when one is liked', value: drawnByLike, baseline: 1, goal: 1, unit: ''},
  ];
}

async function chats(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({viewport: SMALL});
  await page.goto(`${url}/?gallery=lists`);
  await page.waitForFunction(() => 'measures' in globalThis);
  const measure = (messages: number) => page.evaluate(count => (globalThis as any).measures.chatCost(count), messages);
  const few = await measure(50);
  const many = await measure(5000);
  await page.close();
  return [
    {what: 'messages in the page, of 5,000', value: many.rows, baseline: 60, goal: 1, unit: ''},
    {what: 'a new message among them', value: many.cost * 1000, baseline: few.cost * 1000, goal: 1.5, unit: 'µs'},
  ];
}

const MEGA = 2 ** 20;

const show = ({what, value, baseline, goal, unit}: Result) => {
  const ratio = value / baseline;
  const verdict = ratio <= goal ? 'ok' : `over ${goal}`;
  console.log(
    `${what.padEnd(34)} ${value.toFixed(1).padStart(9)} ${unit.padEnd(3)} baseline ${baseline.toFixed(1).padStart(9)}  ×${ratio.toFixed(2)}  ${verdict}`,
  );
};

async function main() {
  const {findChromium} = await import('../../scripts/lib/install.mjs');
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: ['--enable-precise-memory-info', '--js-flags=--expose-gc'],
  });
  const server = await startServer({clientDir: buildClient('dist/bench', true), quiet: true});
  for (const measure of [
    startup,
    store,
    mountedRows,
    lists,
    chats,
    measureArticle,
    measureProfile,
    measureHomework,
    measureGroup,
    measureClass,
    measureActivity,
    measureKeys,
  ]) {
    for (const result of await measure(browser, server.url, server.backend.control)) show(result);
  }
  await browser.close();
  await server.close();
  process.exit(0);
}

main();
