import type {Browser} from 'playwright-core';
import {groupId} from '@/backend/seeds/groups';
import {resetStorageBeforeStart, SMALL_PHONE, until} from '../flow';
import {recordRenders} from '../renders';
import {openScene} from '../steps';

/** For each part of the activity's page, the name of a prop by which `recordRenders` finds its re-renders. */
const PARTS = ['fetchActivityInfo', 'publishGroups', 'introHtml', 'judges', 'articCnt', 'commentCount', 'isRunning'];

/** Scrolls an activity from its cover down to its messages. Only the navigation bar may re-render. */
export async function measureActivity(browser: Browser, url: string) {
  const page = await browser.newPage({viewport: SMALL_PHONE});
  const renders = await recordRenders(page);
  await resetStorageBeforeStart(page, url);
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  await openScene(page, 'ACTIVITY_PRACTICE_DETAILS', {groupId: groupId('寄给春天的一封信')});
  const messages = page.getByText('全部留言（共16条）');
  await messages.waitFor();
  // wait until the text has its final height, because this moves the parts below it
  await page.waitForTimeout(1000);
  await renders.forget();
  await page.mouse.move(180, 400);
  await until(async () => {
    await page.mouse.wheel(0, 20);
    return ((await messages.boundingBox())?.y ?? SMALL_PHONE.height) < SMALL_PHONE.height / 2;
  }, 'the messages are visible');
  const bars = await renders.renderedValues('isOverText');
  if (bars.join() !== 'true') throw new Error(`The navigation bar didn't change while scrolling. isOverText: ${bars}`);
  const rerendered = await Promise.all(PARTS.map(part => renders.renderedValues(part)));
  await page.close();
  return [
    {what: 're-rendered parts of a scrolled activity', value: rerendered.flat().length, baseline: 1, goal: 0, unit: ''},
  ];
}
