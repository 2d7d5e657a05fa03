import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {API_URL_PATTERN, button, delayRequest, FAILURES, longPressAndChoose, signIn} from '../steps';

const back = async (page: Page) => {
  await page.getByLabel('返回').last().click();
  await page.getByText('公开文章').first().waitFor();
};
const row = (page: Page, text: string) => page.getByText(text, {exact: true}).last();

async function openList(page: Page, entry: string, first: string) {
  await page.getByText(entry, {exact: true}).click();
  await row(page, first).waitFor();
}

async function choose(page: Page, title: string, entry: string, confirm = '确定') {
  await longPressAndChoose(row(page, title), page.getByText(entry, {exact: true}));
  await button(page, confirm).click();
}

/** Each list with one of its rows, its menu entry for deleting, and the cloud function that deletes the row. */
const OWN = [
  {
    list: '公开文章',
    title: '给妹妹的说明书',
    entry: '删除文章',
    func: 'wexaDeleteFeed',
    done: '删除成功',
    // the row stays and shows this label, because columns still have the article
    stays: '已删除',
  },
  {
    list: '私密文章',
    title: '被窝里的灯',
    entry: '删除文章',
    confirm: '确认删除',
    func: 'wexaDestroyFeed',
    done: '彻底删除成功',
  },
  {list: '我的草稿', title: '雨停以后的操场', entry: '删除草稿', func: 'wexaDeleteDraft', done: '删除草稿成功'},
];

const ENTRY = '我也想在珊瑚路站下车。';

async function openMoments(page: Page) {
  await openList(page, '我的动态', ENTRY);
}

/** The like button of the first entry. */
const likeButton = (page: Page) => page.getByRole('button', {name: /^(喜欢|1)$/}).first();

async function deleteEntry(page: Page) {
  await page.getByLabel('更多').first().click();
  await page.getByText('删除动态', {exact: true}).click();
  await button(page, '确定').click();
}

/** Deletes a row of each list. The row must stay until the backend has deleted it. */
async function deleteOwnRows({page, backend}: Testbed) {
  const isDone = (func: string) => assert(backend.calls().some(call => call.func === func));
  for (const {list, title, entry, confirm, func, done, stays} of OWN) {
    await openList(page, list, title);
    await choose(page, title, entry, confirm);
    if (stays) await page.getByText(stays, {exact: true}).waitFor();
    else await row(page, title).waitFor({state: 'detached'});
    isDone(func);
    // close the message, which covers the back button
    await page.getByText(done, {exact: true}).click();
    await back(page);
  }
  await openMoments(page);
  await likeButton(page).click();
  await page.getByText('喜欢成功').waitFor();
  assert.equal(await likeButton(page).innerText(), '1');
  await deleteEntry(page);
  await row(page, ENTRY).waitFor({state: 'detached'});
  isDone('wexaDeleteTimeline');
}

const scrolled = (page: Page, title: string) => async () => (await row(page, title).boundingBox())?.y;

export const flows: Flow[] = [
  {
    name: 'mine: a student deletes rows of his own lists',
    async run(testbed) {
      await testbed.start();
      await signIn(testbed);
      await deleteOwnRows(testbed);
    },
  },
  {
    name: 'mine: rows change only after a slow backend has responded',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      await page.route(API_URL_PATTERN, delayRequest);
      await deleteOwnRows(testbed);
    },
  },
  ...FAILURES.map(({state, answer}) => ({
    name: `mine: rows stay when the backend ${state}`,
    async run(testbed: Testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      /** Calls `work` while calls of `func` fail. Then waits long enough for a wrong change to show. */
      const whileFailing = async (func: string, work: () => Promise<void>) => {
        const address = new RegExp(`/${func}$`);
        let failed = 0;
        await page.route(address, route => answer(route).finally(() => (failed += 1)));
        await work();
        await until(() => failed, `${func} fails`);
        await page.waitForTimeout(500);
        await page.unroute(address);
      };
      for (const {list, title, entry, confirm, func} of OWN) {
        await openList(page, list, title);
        await whileFailing(func, () => choose(page, title, entry, confirm));
        assert(await row(page, title).isVisible());
        await back(page);
      }
      await openMoments(page);
      await whileFailing('wexaLikeTimeline', () => likeButton(page).click());
      await page.getByText('喜欢失败').waitFor();
      assert.equal(await likeButton(page).innerText(), '喜欢');
      await whileFailing('wexaDeleteTimeline', () => deleteEntry(page));
      await page.getByText('删除动态失败').waitFor();
      assert(await row(page, ENTRY).isVisible());
      await back(page);
      await page.route(API_URL_PATTERN, answer);
      await page.getByText('我的作业', {exact: true}).click();
      await page.getByText('点击重新加载').waitFor();
    },
  })),
  {
    name: 'mine: a student opens his groups, and his list of homework keeps its scroll position',
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      for (const [list, group, sign] of [
        ['我的班级', '初中2班', '班级详情'],
        ['我的专栏', '抽屉里的小诗', '投稿'],
        ['活动记录', '厨房里的秘密', '投稿'],
      ]) {
        await openList(page, list, group);
        await row(page, group).click();
        const opened = page.getByText(sign, {exact: true}).filter({visible: true}).last();
        await opened.waitFor();
        await page.getByLabel('返回').last().click();
        await opened.waitFor({state: 'hidden'});
        await row(page, group).waitFor();
        await back(page);
      }
      const first = '周记：食堂的窗口';
      const last = '小小说开头：门铃响了';
      await openList(page, '我的作业', first);
      const place = scrolled(page, last);
      await row(page, last).scrollIntoViewIfNeeded();
      const before = await place();
      await row(page, last).click();
      await page.getByText('立即体验').click();
      await page.goBack();
      await until(async () => (await place()) === before, 'the list is at its old scroll position');
    },
  },
];
