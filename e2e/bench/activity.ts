import type {Browser} from 'playwright-core';
import {groupId} from '@/backend/situations/groups';
import {watchDraws} from '../draws';
import {closeLetter, SMALL, until} from '../flow';
import {open} from '../steps';

/** A prop of the page itself, and one of each of its parts. */
const PARTS = ['fetchActivityInfo', 'publishGroups', 'introHtml', 'judges', 'articCnt', 'commentCount', 'isRunning'];

/** From the cover of an activity down to its messages: only the bar has to change, once. */
export async function measureActivity(browser: Browser, url: string) {
  const page = await browser.newPage({viewport: SMALL});
  const draws = await watchDraws(page);
  await closeLetter(page, url);
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  await open(page, 'ACTIVITY_PRACTICE_DETAILS', {groupId: groupId('寄给春天的一封信')});
  const messages = page.getByText('全部留言（共16条）');
  await messages.waitFor();
  // what comes late: the height of the text, and the bar's own place
  await page.waitForTimeout(1000);
  await draws.forget();
  await page.mouse.move(180, 400);
  await until(async () => {
    await page.mouse.wheel(0, 20);
    return ((await messages.boundingBox())?.y ?? SMALL.height) < SMALL.height / 2;
  }, 'the messages show');
  const bars = await draws.drawn('isOverText');
  if (bars.join() !== 'true') throw new Error(`The bar didn't follow: ${bars}`);
  const drawn = await Promise.all(PARTS.map(part => draws.drawn(part)));
  await page.close();
  return [
    {what: 'parts of an activity drawn by scrolling', value: drawn.flat().length, baseline: 1, goal: 0, unit: ''},
  ];
}
