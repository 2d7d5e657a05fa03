import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {type Flow, type Testbed, until} from '../flow';
import {API_URL_PATTERN, button, delayRequest, FAILURES, restart, STUDENT, signIn, submitLogin} from '../steps';

const PAGES = 'wexaFetchUserTimelineDatas';
const WORD = '我写了一首关于灯的诗';

const home = (page: Page) => page.getByLabel('发现', {exact: true}).first();
const asked = ({backend}: Testbed) => backend.calls().filter(({func}) => func === PAGES);
const row = (page: Page, text: string) => page.getByText(text, {exact: true}).filter({visible: true}).first();

/** Scrolls until the list has requested `pages` pages. */
async function scrollToPage(testbed: Testbed, pages: number) {
  const {page} = testbed;
  await page.mouse.move(180, 400);
  await until(
    async () => {
      await page.mouse.wheel(0, 700);
      await page.waitForTimeout(50);
      return asked(testbed).length >= pages;
    },
    `the client has requested ${pages} pages`,
    40_000,
  );
}

/** Adds `count` entries at the top of the timeline, in which the friend `from` forwards the same article. */
function addEntries({backend}: Testbed, from: string, count: number) {
  const [latest] = backend.objects('Status').sort((one, other) => (other.messageId ?? 0) - (one.messageId ?? 0));
  const {objectId: _, createdAt: _1, updatedAt: _2, ...entry} = latest as any;
  const owner = idFromName(from);
  const added = {...entry, type: 'repostFeed', group: undefined, owner, source: owner, message: WORD};
  const createdAt = new Date().toISOString();
  const numbers = Array.from({length: count}, (_each, index) => latest.messageId! + 1 + index);
  backend.setObjects(
    'Status',
    numbers.map(messageId => ({...added, messageId, createdAt})),
  );
}

/** Remembers the row in the middle of the page. Returns a function that tells where the row is now. */
async function trackMiddleRow(page: Page) {
  const key = await page.evaluate(
    () => document.elementFromPoint(120, 380)!.closest<HTMLElement>('[data-row]')!.dataset.row,
  );
  return async () =>
    (await page.locator(`[data-row="${key}"]`).boundingBox())?.y ?? assert.fail('the row is no longer mounted');
}

const choose = async (page: Page, from: string, to: string) => {
  await button(page, from).last().click();
  await row(page, to).click();
  await button(page, to).waitFor();
};

async function readAndReturn(testbed: Testbed) {
  const {page, shoot} = testbed;
  await row(page, STUDENT.nickname).waitFor();
  await button(page, '全部关注').waitFor();
  await row(page, '沈砚秋').waitFor();
  await shoot('first');
  await scrollToPage(testbed, 3);
  await until(async () => !(await page.getByText('加载中...').isVisible()), 'the third page has loaded');
  await page.getByText('喜欢', {exact: true}).filter({visible: true}).first().click();
  await page.getByText('喜欢成功').waitFor();
  await page.getByText('喜欢成功').waitFor({state: 'detached'});

  const place = await trackMiddleRow(page);
  const before = await place();
  await page.getByLabel('消息', {exact: true}).click();
  addEntries(testbed, '许多多', 12);
  const known = asked(testbed).length;
  await home(page).click();
  await until(() => asked(testbed).length > known, 'the client has requested the timeline again');
  await until(() => page.getByText(WORD).count(), 'the friend’s entries are mounted');
  const after = await place();
  assert.ok(Math.abs(after - before) < 4, `the row was at ${before}, and is now at ${after}`);
  await shoot('back');
  await until(async () => {
    await page.mouse.move(180, 400);
    await page.mouse.wheel(0, -1500);
    return row(page, WORD).isVisible();
  }, 'the friend’s entry shows above');
  await shoot('news');
}

const timelineFlows: Flow[] = [
  {
    name: 'timeline: a user who returns from another tab sees the same row as before, with new entries above',
    isFirstVisit: true,
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await page.getByLabel('打开', {exact: true}).waitFor();
      await shoot('letter');
      await page.getByLabel('关闭', {exact: true}).click();
      await button(page, '注册/登录').click();
      await submitLogin(page);
      await readAndReturn(testbed);
    },
  },
  {
    name: 'timeline: a filter that finds nothing can be changed back',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      await start();
      await signIn(testbed);
      await home(page).click();
      await row(page, '沈砚秋').waitFor();
      await button(page, '全部关注').click();
      await shoot('menu');
      const none = {datas: [], feedList: [], userList: [], groupList: []};
      backend.answer({func: PAGES, answer: none, times: 1});
      await row(page, '仅关注的专栏').click();
      await button(page, '仅关注的专栏').waitFor();
      await page.getByText('我是有底线的').waitFor();
      await shoot('nothing');
      await choose(page, '仅关注的专栏', '全部关注');
      await row(page, '沈砚秋').waitFor();

      // scroll down, then choose the filter whose empty result is cached: the list is suddenly shorter than its scroll
      // position
      await page.mouse.move(180, 400);
      await page.mouse.wheel(0, 150);
      backend.answer({func: PAGES, answer: none, times: 1});
      await choose(page, '全部关注', '仅关注的专栏');
      const label = button(page, '仅关注的专栏');
      await label.click();
      const bar = await label.first().boundingBox();
      const open = await label.nth(1).boundingBox();
      assert.ok(Math.abs(bar!.y - open!.y) < 2, `the menu must open at ${bar?.y}, over its bar, but is at ${open?.y}`);
    },
  },
  {
    name: 'timeline: rows show when the splash screen goes, also with a slow backend',
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      await page.route(API_URL_PATTERN, delayRequest);
      await restart(testbed, true);
      await row(page, '沈砚秋').waitFor({timeout: 5000});
    },
  },
  ...FAILURES.map(
    ({state, answer}): Flow => ({
      name: `timeline: says that loading failed when the backend ${state}, and keeps its rows`,
      async run(testbed) {
        const {page, start, shoot} = testbed;
        await start();
        await signIn(testbed);
        await home(page).click();
        await row(page, '沈砚秋').waitFor();
        await page.route(API_URL_PATTERN, answer);
        await choose(page, '全部关注', '仅关注的人');
        await page.getByText('点击重新加载').waitFor();
        await shoot('failed-filter');
        await choose(page, '仅关注的人', '全部关注');
        await row(page, '沈砚秋').waitFor();
        await page.unroute(API_URL_PATTERN);
        await choose(page, '全部关注', '仅关注的人');
        await row(page, '沈砚秋').waitFor();
      },
    }),
  ),
];

export const flows = timelineFlows.map(flow => ({...flow, showsTimeline: true}));
