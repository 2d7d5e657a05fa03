import type {Browser} from 'playwright-core';
import type {BackendControl} from '@/backend/control';
import {groupId} from '@/backend/seeds/groups';
import {SMALL_PHONE} from '../flow';
import {openScene} from '../steps';
import {measureScrolling} from './lists';
import {MAX_MOUNTED_ROWS} from './profile';

const CLASS = groupId('初中3班', '纸鹤中学');
/** The author of all homework. Her avatar's URL identifies the rows. */
const WRITER = '方小圆';
const func = 'wexaFetchGroupHomeworkFeeds';

/** Makes the backend return `length` pieces of homework for the class. */
export async function mockHomework(url: string, backend: BackendControl, length: number) {
  const headers = {'content-type': 'application/json', 'x-lc-id': 'app', 'x-lc-key': 'key'};
  const body = JSON.stringify({groupId: CLASS});
  const answer = await fetch(`${url}/1.1/functions/${func}`, {method: 'POST', headers, body});
  const [{status, feed, ...row}] = (await answer.json()).result.statuses;
  const statuses = Array.from({length}, (_, index) => ({
    ...row,
    status: {...status, objectId: `s${index}`, id: `s${index}`, content: {...status.content, objectId: `f${index}`}},
    feed: {...feed, objectId: `f${index}`, id: `f${index}`, title: `第${index + 1}篇`},
  }));
  backend.answer({func, answer: {statuses, totalCnt: length}});
}

/** Counts the mounted rows of a class with 2,000 pieces of homework, whose list scrolls with the page. */
export async function measureHomework(browser: Browser, url: string, backend: BackendControl) {
  await mockHomework(url, backend, 2000);
  const page = await browser.newPage({viewport: SMALL_PHONE});
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  await openScene(page, 'CLASS_WORK_REVIEW_VIEW', {groupId: CLASS});
  const {mostRows} = await measureScrolling(page, `img[src*="${encodeURI(WRITER)}"]`);
  await page.close();
  return [
    {what: 'mounted rows of 2,000 pieces of homework', value: mostRows, baseline: MAX_MOUNTED_ROWS, goal: 1, unit: ''},
  ];
}
