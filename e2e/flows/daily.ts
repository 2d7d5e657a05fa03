import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {API_URL_PATTERN, button, delayRequest, middleOf, openScene, signIn, tapTwice} from '../steps';

const older = (page: Page) => page.getByText('点击查看上一期');
const back = (page: Page) => page.getByRole('button', {name: '返回', exact: true}).last();
const likes = (page: Page) => page.getByLabel(/^(取消)?喜欢 \d+$/).filter({visible: true});
const webPages = (page: Page) => page.locator('iframe').count();

async function openDaily(testbed: Testbed) {
  await testbed.start();
  await signIn(testbed);
  await openScene(testbed.page, 'DAILY_HOME_VIEW');
}

const callCount = ({backend}: Testbed, name: string) => backend.calls().filter(({func}) => func === name).length;

async function showIssues({page}: Testbed, count: number) {
  while ((await likes(page).count()) < count) {
    const before = await likes(page).count();
    await older(page).click();
    await until(async () => (await likes(page).count()) > before, 'an older issue shows');
  }
}

/** The largest number of web pages that are mounted at once while the reader scrolls up through the issues. */
async function mostWebPages(page: Page) {
  let most = 0;
  await page.mouse.move(180, 400);
  for (let way = 0; way < 12; way += 1) {
    await page.mouse.wheel(0, -900);
    await page.waitForTimeout(80);
    most = Math.max(most, await webPages(page));
  }
  return most;
}

export const flows: Flow[] = [
  {
    name: 'daily reading: a reader likes and comments on an older issue, and opens one of last month',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, shoot} = testbed;
      await openDaily(testbed);
      await older(page).waitFor();
      await shoot('newest');
      await showIssues(testbed, 3);
      await page.getByText('已阅').nth(1).waitFor();

      const third = likes(page).nth(2);
      const label = (await third.getAttribute('aria-label')) ?? '';
      const count = Number(label.split(' ')[1]);
      assert.match(label, /^喜欢/);
      testbed.backend.answer({func: 'wexaPostLike', delay: 1000, times: 1});
      await tapTwice(page, await middleOf(third));
      await page.getByText('喜欢成功').waitFor();
      await page.getByLabel(`取消喜欢 ${count + 1}`).waitFor();
      assert.equal(callCount(testbed, 'wexaPostLike'), 1, 'a quick second tap sends nothing');

      const comments = page.getByLabel(/^评论 \d+$/).nth(2);
      const said = Number((await comments.getAttribute('aria-label'))?.split(' ')[1]);
      const place = await likes(page).nth(2).boundingBox();
      await comments.click();
      await page.getByText('日报反馈').waitFor();
      await page.getByText('输入内容参加评论…').last().click();
      await page.getByPlaceholder('输入内容参加评论…').last().fill('第三段那个动词，我抄下来了。');
      await shoot('commenting');
      await button(page, '发布').last().click();
      await page.getByText('第三段那个动词，我抄下来了。').last().waitFor();
      await page.getByText(`${said + 1}条评论`).waitFor();
      await shoot('comments');
      await back(page).click();
      await page
        .getByLabel(`评论 ${said + 1}`)
        .last()
        .waitFor();
      assert.deepEqual(await likes(page).nth(2).boundingBox(), place, 'the scroll position is unchanged');

      await page.getByText('查看往期').click();
      const month = new Date();
      await page.getByText(`${month.getFullYear()}.${month.getMonth() + 1}`, {exact: true}).waitFor();
      await page.getByText('加载上个月').click();
      month.setDate(0);
      const last = page.getByText(`${month.getFullYear()}.${month.getMonth() + 1}`, {exact: true});
      await last.scrollIntoViewIfNeeded();
      await shoot('archive');
      await last.locator('xpath=../..').getByText(String(month.getDate()), {exact: true}).click();
      await page.getByText(`${month.getMonth() + 1}月${month.getDate()}日 日报`).waitFor();
      await page.getByText('活动推荐').last().waitFor();
      await shoot('preview');
    },
  },
  {
    name: 'daily reading: with twenty issues no more web pages are mounted than with three',
    async run(testbed) {
      const {page} = testbed;
      await openDaily(testbed);
      await showIssues(testbed, 3);
      const few = await mostWebPages(page);
      assert.ok(few > 0, 'some web pages are mounted');
      await showIssues(testbed, 20);
      const many = await mostWebPages(page);
      assert.ok(many <= few, `${many} web pages are mounted, at most ${few} expected`);
    },
  },
  {
    name: 'daily reading: issues that could not be loaded can be loaded again',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      const byTime = 'wexaFetchDailyReportByTime';
      const refused = {code: 1, message: 'refused'};
      backend.answer({func: byTime, error: refused});
      await openDaily(testbed);
      await page.getByText('点击重新加载').waitFor();
      await shoot('refused');
      backend.answer({func: byTime, times: 1});
      await page.route(API_URL_PATTERN, delayRequest);
      await page.getByText('点击重新加载').click();
      await page.getByLabel('加载中').last().waitFor();
      await older(page).waitFor();

      await tapTwice(page, await middleOf(older(page)));
      await until(async () => (await likes(page).count()) === 2, 'one more issue shows');
      await page.unroute(API_URL_PATTERN, delayRequest);
      await older(page).waitFor();

      backend.answer({func: 'wexaPostLike', error: refused});
      await likes(page).last().click();
      await page.getByText('喜欢失败').waitFor();
      await page
        .getByLabel(/^喜欢 \d+$/)
        .last()
        .waitFor();

      await page.route(API_URL_PATTERN, route => route.abort());
      await older(page).click();
      await older(page).waitFor();
      assert.equal(await likes(page).count(), 2, 'the loaded issues stay');
      await page.getByText('查看往期').click();
      await page.getByText('点击重新加载').last().waitFor();
      await shoot('down');
      await page.unroute(API_URL_PATTERN);
      await page.getByText('点击重新加载').last().click();
      // early in a month, the month has few issues, so load the previous month, too
      await page.getByText('加载上个月').click();
      await page.getByText(/^农历/).nth(9).waitFor();
      await page.getByText('加载上个月').waitFor();

      await page.route(API_URL_PATTERN, route => route.abort());
      await page.getByText('加载上个月').click();
      await page.getByText('加载上个月').waitFor();
      await page.getByText(/^农历/).filter({visible: true}).first().click();
      await page.getByText('活动推荐').last().waitFor();
      await back(page).click();
      await page.getByText(/^农历/).nth(9).click();
      await page.getByText('点击重新加载').last().waitFor();
      await page.unroute(API_URL_PATTERN);
      await page.getByText('点击重新加载').last().click();
      await page.getByText('活动推荐').last().waitFor();
    },
  },
];
