import type {Browser} from 'playwright-core';
import {groupId} from '@/backend/seeds/groups';
import {closeLetter, SMALL, until} from '../flow';
import {recordRenders} from '../renders';
import {open} from '../steps';

/** Props by which re-renders are counted. Each belongs to the page or to one of its parts. */
const PARTS = ['fetchActivityInfo', 'publishGroups', 'introHtml', 'judges', 'articCnt', 'commentCount', 'isRunning'];

/** Scrolls an activity from its cover down to its messages. Only the navigation bar may re-render. */
export async function measureActivity(browser: Browser, url: string) {
  const page = await browser.newPage({viewport: SMALL});
  const draws = await recordRenders(page);
  await closeLetter(page, url);
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  await open(page, 'ACTIVITY_PRACTICE_DETAILS', {groupId: groupId('寄给春天的一封信')});
  const messages = page.getByText('全部留言（共16条）');
  await messages.waitFor();
  // wait for late layout: the text's height and the position of the bar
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
