import type {Browser} from 'playwright-core';
import type {BackendControl} from '@/backend/control';
import {groupId} from '@/backend/seeds/groups';
import {resetStorageBeforeStart, SMALL_PHONE, until} from '../flow';
import {recordRenders} from '../renders';
import {openScene, tab} from '../steps';
import {measureScrolling} from './lists';
import {MAX_MOUNTED_ROWS} from './profile';

const CLASS = groupId('初中2班', '纸鹤中学');
const COUNT = 500;

/** Scrolls through 500 articles of a class. Counts the mounted rows, and what re-renders outside the list. */
export async function measureGroup(browser: Browser, url: string, backend: BackendControl) {
  const headers = {'content-type': 'application/json', 'x-lc-id': 'app', 'x-lc-key': 'key'};
  /**
   * Makes the backend return `COUNT` copies of the first article that `func` returns. The URLs of their covers contain
   * `type`, by which `measureScrolling` finds the rows of this list.
   */
  async function mockList(func: string, type: string, name: string) {
    const body = JSON.stringify({groupId: CLASS, type});
    const answer = await fetch(`${url}/1.1/functions/${func}`, {method: 'POST', headers, body});
    const [{feed, ...row}] = (await answer.json()).result.datas;
    const cover = `${url}/pictures/cover/${type}.png`;
    const datas = Array.from({length: COUNT}, (_, index) => {
      const id = `${type}${index}`;
      return {...row, feedId: id, feed: {...feed, cover, objectId: id, id, title: `${name}第${index + 1}篇`}};
    });
    backend.answer({func, answer: {datas, totalCnt: COUNT}});
  }
  await mockList('wexaFetchContentFlowDatas', 'GROUP_LAST_UPDATED_FEED', '最新');
  await mockList('wexaFetchRecommendDatas', 'GROUP_RECOMMENDATION', '精华');

  const page = await browser.newPage({viewport: SMALL_PHONE});
  const renders = await recordRenders(page);
  await resetStorageBeforeStart(page, url);
  await page.goto(url);
  await page.getByLabel('我的').waitFor();
  await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: CLASS, groupType: 'classSite'});
  await page.getByText('最新第1篇').waitFor();
  await tab(page, '精华').click();
  await page.getByText('精华第1篇').waitFor();
  await tab(page, '最新').click();
  await page.getByText('最新回复').waitFor();
  await until(async () => {
    await renders.forget();
    await page.waitForTimeout(300);
    return !(await renders.renderedValues('feedId')).length;
  }, 'both lists have rendered their first rows');
  const {mostRows} = await measureScrolling(page, 'img[src*="GROUP_LAST_UPDATED_FEED"]');
  await page.getByText(`最新第${COUNT}篇`).waitFor();
  const elsewhere =
    (await renders.renderedValues('site')).length + (await renders.renderedValues('contributorId', 'feedId')).length;
  await page.close();
  return [
    {what: 'mounted rows of 500 articles of a class', value: mostRows, baseline: MAX_MOUNTED_ROWS, goal: 1, unit: ''},
    {what: 're-renders outside the scrolled list', value: elsewhere, baseline: 1, goal: 0, unit: ''},
  ];
}
