import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, until} from '../flow';
import {API_URL_PATTERN, button, delayRequest, FAILURES, openScene, signIn, tab} from '../steps';

const BOARD = 'wexaFetchFindRankAchvData';
const ROWS = 'wexaFetchRankDatas';
const again = (page: Page) => button(page, '点击重新加载').last();
const title = (page: Page, name: string) => page.getByText(name, {exact: true}).last();
const openBoard = (page: Page) => tab(page, '排行').click();
/** Presses the link beside the title of a section. */
const openAll = (page: Page, section: string) =>
  title(page, section).locator('xpath=../..').getByText('更多', {exact: true}).click();

async function choose(page: Page, from: string, to: string) {
  await button(page, from).last().click();
  await button(page, to).last().click();
  await button(page, to).last().waitFor();
}

const scrollDownTo = (page: Page, what: string) =>
  until(async () => {
    await page.mouse.move(180, 400);
    await page.mouse.wheel(0, 600);
    return title(page, what).isVisible();
  }, `the page ends with ${what}`);

export const flows: Flow[] = [
  {
    name: "rankings: from the board to the month's articles, and to the stars of all terms",
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const count = (className: string) => backend.objects(className as 'Star').length;
      await start();
      await signIn(testbed);
      await page.getByLabel('发现').click();
      await openBoard(page);
      await title(page, '热评文章').waitFor();
      await shoot('board');

      await openAll(page, '最多阅读');
      await choose(page, '日榜', '月榜');
      await choose(page, '全部身份', '初中');
      await shoot('month');
      await scrollDownTo(page, '我是有底线的');
      const asked = backend.calls().filter(({func}) => func === ROWS);
      const {period, category, pagingMode} = asked.at(-1)!.params as Record<string, unknown>;
      assert.deepEqual([period, category, pagingMode], ['monthly', 'JuniorMiddle', 'pullLoad']);
      await page.goBack();

      await button(page, '查看往期').click();
      await title(page, '第24期').waitFor();
      await scrollDownTo(page, '第1期');
      assert.equal(await page.getByText(/^第\d+期$/).count(), count('Star') + 1);
      await shoot('stars');
    },
  },
  {
    name: 'rankings: lists that could not be loaded do not look empty, and loaded rows stay',
    size: LARGE_PHONE,
    async run({page, backend, start}) {
      await start();
      await page.route(API_URL_PATTERN, delayRequest);
      await openBoard(page);
      await page.getByLabel('加载中').last().waitFor();
      await title(page, '热评文章').waitFor();
      assert.equal(await page.getByLabel('加载中').last().isVisible(), false);
      await page.unroute(API_URL_PATTERN);

      await openAll(page, '最多阅读');
      await title(page, '日榜').waitFor();
      for (const [{answer}, period] of [
        [FAILURES[0], '周榜'],
        [FAILURES[1], '月榜'],
      ] as const) {
        await page.route(API_URL_PATTERN, answer);
        await choose(page, period === '周榜' ? '日榜' : '周榜', period);
        await again(page).waitFor();
        assert.equal(await title(page, '暂无数据').count(), 0);
        await page.unroute(API_URL_PATTERN);
        await again(page).click();
        await again(page).waitFor({state: 'detached'});
      }

      // a further page that failed to load can be loaded again
      backend.answer({func: ROWS, error: {code: 1, message: 'no'}, times: 1});
      await scrollDownTo(page, '点击重新加载');
      await again(page).click();
      await scrollDownTo(page, '我是有底线的');

      await page.route(API_URL_PATTERN, FAILURES[0].answer);
      await openScene(page, 'STAR_LIST');
      await again(page).waitFor();
      await page.unroute(API_URL_PATTERN);
      await again(page).click();
      await title(page, '第24期').waitFor();
    },
  },
  {
    name: 'rankings: a board that could not be loaded says so',
    async run({page, backend, start}) {
      await start();
      backend.answer({func: BOARD, error: {code: 1, message: 'no'}, times: 1});
      await openBoard(page);
      await again(page).click();
      await title(page, '热评文章').waitFor();
      // the loaded ranking must stay when a later request fails. Moving the clock forward makes its cached response
      // expire
      await page.evaluate(() => {
        const {now} = Date;
        Date.now = () => now() + 180_000;
      });
      await page.route(API_URL_PATTERN, FAILURES[1].answer);
      await tab(page, '发现').click();
      await Promise.all([
        page.waitForEvent('requestfailed', request => request.url().includes(BOARD)),
        openBoard(page),
      ]);
      await title(page, '热评文章').waitFor();
      assert.equal(await again(page).count(), 0);
    },
  },
];
