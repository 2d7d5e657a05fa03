import type {Browser} from 'playwright-core';
import type {BackendControl} from '@/backend/control';
import {idFromName} from '@/backend/ids';
import {SMALL_PHONE} from '../flow';
import {recordRenders} from '../renders';
import {openScene} from '../steps';
import {measureScrolling} from './lists';

const WRITER = '温故';
/** How many rows a long list may have mounted at once. */
export const MAX_MOUNTED_ROWS = 60;

/** Scrolls through 2,000 reviews in a profile. Counts the mounted rows and the unnecessary re-renders. */
export async function measureProfile(browser: Browser, url: string, backend: BackendControl) {
  const [review] = backend.objects('Review');
  const reviews = Array.from({length: 2000}, (_, index) => ({
    reviewId: `r${index}`,
    reviewCreator: idFromName(WRITER),
    feedId: review.parent,
    feedTitle: '外婆的秤',
    score: 5,
    parentCreator: review.creator,
    parentCreatorName: '林小满',
    abstract: `第${index + 1}篇`,
    createdAt: new Date(Date.now() - index * 60_000).toISOString(),
  }));
  backend.answer({func: 'wexaFetchReviewByUser', answer: reviews});
  const page = await browser.newPage({viewport: SMALL_PHONE});
  const renders = await recordRenders(page);
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  await openScene(page, 'PERSONAL_PROFILE', {userId: idFromName(WRITER), activeTab: 0, defaultPage: 2});
  const rows = '[aria-label^="第"]';
  await page.locator(rows).first().waitFor();
  await page.getByText('历史老师').waitFor();
  await renders.forget();
  const {mostRows} = await measureScrolling(page, rows);
  const again = (await renders.renderedValues('onPickCover')).length + (await renders.countRerenders('review'));
  await page.close();
  return [
    {what: 'mounted rows of 2,000 reviews', value: mostRows, baseline: MAX_MOUNTED_ROWS, goal: 1, unit: ''},
    {what: 're-rendered header and rows of a profile', value: again, baseline: 1, goal: 0, unit: ''},
  ];
}
