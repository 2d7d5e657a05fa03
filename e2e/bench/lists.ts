import type {Browser, Page} from 'playwright-core';
import {SMALL_PHONE} from '../flow';
import type {Result} from './measuring';

const MEGA = 2 ** 20;

/**
 * Scrolls through one of the lists with 2,000 rows, on a page opened at `?gallery=lists`. Returns the largest number of
 * rows that were mounted at once, and the JavaScript heap before and after in bytes.
 */
const benchLists = (page: Page, list: 'rows' | 'moments') =>
  measureScrolling(page, `[data-testid="lists: 2000 ${list}"] [data-testid="row"]`);

export async function measureLists(browser: Browser, url: string): Promise<Result[]> {
  const page = await browser.newPage({viewport: SMALL_PHONE});
  await page.goto(`${url}/?gallery=lists`);
  await page.waitForFunction(() => 'measures' in globalThis);
  const {mostRows, heapBefore, heapAfter} = await benchLists(page, 'rows');
  const drawnByLike: number = await page.evaluate(() => (globalThis as any).measures.countRendersAfterLike());
  const moments = await benchLists(page, 'moments');
  await page.close();
  return [
    {what: 'mounted rows of 2,000', value: mostRows, baseline: 60, goal: 1, unit: ''},
    {
      what: 'memory after scrolling 2,000 rows',
      value: heapAfter / MEGA,
      baseline: heapBefore / MEGA,
      goal: 1.2,
      unit: 'MB',
    },
    {what: 'mounted entries of 2,000 in a timeline', value: moments.mostRows, baseline: mostRows, goal: 1, unit: ''},
    {what: 'entries rendered when one is liked', value: drawnByLike, baseline: 1, goal: 1, unit: ''},
  ];
}

/** Like `benchLists`, for the rows that `selector` matches on any page. */
export async function measureScrolling(page: Page, selector: string) {
  await page.locator(selector).first().waitFor();
  const session = await page.context().newCDPSession(page);
  const heap = async () => {
    await session.send('HeapProfiler.collectGarbage');
    return (await session.send('Runtime.getHeapUsage')).usedSize;
  };

  // warm up, so that the code that scrolling loads doesn't count as heap growth
  await page.evaluate(scrollThrough, {selector, screens: 15});
  const heapBefore = await heap();
  const mostRows = await page.evaluate(scrollThrough, {selector, screens: 1000});
  const heapAfter = await heap();
  await session.detach();
  return {mostRows, heapBefore, heapAfter};
}

/** Runs in the page. Returns the largest number of mounted rows. */
async function scrollThrough({selector, screens}: {selector: string; screens: number}) {
  let scroller = document.querySelector(selector)!;
  while (scroller.scrollHeight <= scroller.clientHeight || !/auto|scroll/.test(getComputedStyle(scroller).overflowY)) {
    scroller = scroller.parentElement!;
  }
  let mostRows = 0;
  for (let waited = 0, passed = 0; waited < 20 && passed < screens; passed += 1) {
    const before = scroller.scrollTop;
    scroller.scrollTop += scroller.clientHeight;
    await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve, 10)));
    mostRows = Math.max(mostRows, scroller.querySelectorAll(selector).length);
    // at the end of the mounted rows, wait for the list to mount more
    waited = scroller.scrollTop > before ? 0 : waited + 1;
  }
  return mostRows;
}
