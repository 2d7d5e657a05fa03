import type {Browser, Page} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {resetStorageBeforeStart, SMALL_PHONE} from '../flow';
import {compareWithBaseline, median, type Result} from './measuring';

const ARTICLES = ['外婆的秤', '在阳台上数流星', '论一支快没水的笔', '给妹妹的说明书', '最后一班地铁开往海底'];
const VISITS = 7;
/** Milliseconds until a scene has slid in or out and its late content has arrived. */
const SETTLED = 1500;

const TEXT = '<p>外婆家的院子里有一棵枇杷树，五月的时候，黄澄澄的果子压弯了枝头。</p>'.repeat(15);
const TEXT_PAGE = ['ABOUT_US_TEXT', {title: '简介', index: 0}] as const;
const article = (title: string) => ['FEED_DETAIL', {feedId: feedId(title)}] as const;

type Scene = readonly [key: string, props: object];
const open = (page: Page, scene: Scene) =>
  page.evaluate(([key, props]) => (globalThis as any).router.open(key, props), scene);
const back = (page: Page) => page.evaluate(() => (globalThis as any).router.pop());

async function untilText(page: Page) {
  const begin = performance.now();
  await page.frameLocator('iframe').last().locator('p').first().waitFor();
  return performance.now() - begin;
}

/** The baseline: milliseconds until a plain iframe shows a text. */
async function bareFrame(page: Page) {
  await page.evaluate(text => {
    const frame = document.createElement('iframe');
    frame.setAttribute('sandbox', 'allow-scripts');
    frame.srcdoc = text;
    document.body.append(frame);
  }, TEXT);
  const time = await untilText(page);
  await page.evaluate(() => document.querySelector('body > iframe')?.remove());
  return time;
}

async function leave(page: Page) {
  await back(page);
  await page.locator('iframe').waitFor({state: 'detached'});
}

/** Measures the time from the response with an article's text until the text shows. */
async function firstVisits(page: Page) {
  const left = [...ARTICLES];
  const visit = async () => {
    const answer = page.waitForResponse(response => response.url().endsWith('wexaFetchFeedContentSimple'));
    await open(page, article(left.pop()!));
    await (await answer).finished();
    const time = await untilText(page);
    await leave(page);
    return time;
  };
  return compareWithBaseline(ARTICLES.length, visit, () => bareFrame(page));
}

/** Measures the time from opening a cached article until its text shows. */
async function laterVisits(page: Page) {
  const visit = async () => {
    await open(page, article(ARTICLES[0]));
    const time = await untilText(page);
    await leave(page);
    return time;
  };
  return compareWithBaseline(VISITS, visit, () => bareFrame(page));
}

/**
 * Returns a function that measures the CPU time of the page's main thread for opening a scene and for going back. Other
 * load on the machine doesn't count.
 */
async function workOf(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', {timeDomain: 'threadTicks'});
  const spent = async () => {
    const {metrics} = await session.send('Performance.getMetrics');
    return metrics.find(({name}) => name === 'TaskDuration')!.value * 1000;
  };
  const during = async (work: () => Promise<unknown>) => {
    const before = await spent();
    await work();
    await page.waitForTimeout(SETTLED);
    return (await spent()) - before;
  };
  return async (scene: Scene) => ({
    opening: await during(() => open(page, scene)),
    leaving: await during(() => back(page)),
  });
}

export async function measureArticle(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({viewport: SMALL_PHONE});
  await resetStorageBeforeStart(page, url);
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  const first = await firstVisits(page);
  const later = await laterVisits(page);
  const visit = await workOf(page);
  const [articles, textPages]: Awaited<ReturnType<typeof visit>>[][] = [[], []];
  for (let round = 0; round < VISITS; round += 1) {
    textPages.push(await visit(TEXT_PAGE));
    articles.push(await visit(article(ARTICLES[0])));
  }
  await page.close();
  const against = (key: 'opening' | 'leaving') => ({
    value: median(articles.map(costs => costs[key])),
    baseline: median(textPages.map(costs => costs[key])),
  });
  return [
    {what: 'response until an article’s text shows', ...first, goal: 3.5, unit: 'ms'},
    {what: 'opening a cached article until it shows', ...later, goal: 3.5, unit: 'ms'},
    {what: 'CPU time for opening an article', ...against('opening'), goal: 7, unit: 'ms'},
    {what: 'CPU time for leaving an article', ...against('leaving'), goal: 2, unit: 'ms'},
  ];
}
