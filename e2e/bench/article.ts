import type {Browser} from 'playwright-core';
import {SMALL} from '../flow';

const ARTICLES = ['外婆的秤', '在阳台上数流星', '论一支快没水的笔', '给妹妹的说明书', '最后一班地铁开往海底'];
const GOAL = 100;

/** From the answer that brings an article's text to the text on the screen. */
export async function measureArticle(browser: Browser, url: string) {
  const {feedId} = await import('@/backend/situations/articles');
  const page = await browser.newPage({viewport: SMALL});
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  const times: number[] = [];
  for (const title of ARTICLES) {
    const answer = page.waitForResponse(response => response.url().endsWith('wexaFetchFeedContentSimple'));
    await page.evaluate(id => (globalThis as any).router.open('FEED_DETAIL', {feedId: id}), feedId(title));
    await (await answer).finished();
    const begin = performance.now();
    await page.frameLocator('iframe').last().locator('p').first().waitFor();
    times.push(performance.now() - begin);
    await page.evaluate(() => (globalThis as any).router.pop());
    await page.locator('iframe').waitFor({state: 'detached'});
  }
  await page.close();
  const value = times.sort((a, b) => a - b)[Math.floor(times.length / 2)];
  return [{what: 'text of an article', value, baseline: GOAL, goal: 1, unit: 'ms'}];
}
