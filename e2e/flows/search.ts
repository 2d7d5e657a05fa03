import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {becomesTrue, type Flow, type Testbed, until} from '../flow';
import {API_URL_PATTERN, button, clearField, delayRequest, tab} from '../steps';

const currentScene = (page: Page): Promise<string> =>
  page.evaluate(() => (globalThis as any).router.getRoutes().at(-1).routeName);
const shown = (page: Page, text: string | RegExp) =>
  page
    .getByText(text, {exact: typeof text === 'string'})
    .filter({visible: true})
    .last();

/** Opens a row's page, and goes back. */
async function visit(page: Page, text: string, scene: string) {
  const from = await currentScene(page);
  await shown(page, text).click();
  await until(async () => (await currentScene(page)) === scene, `${text} leads to ${scene}`);
  await page.goBack();
  await until(async () => (await currentScene(page)) === from, `going back from ${scene} shows the results again`);
  await shown(page, text).waitFor();
}

async function openSearch({page, start}: Testbed) {
  await start();
  await page.getByLabel('搜索', {exact: true}).first().click();
  return page.getByPlaceholder('咦？你是要找啥来着');
}

async function openLibrary({page, start}: Testbed, category: string) {
  await start();
  await tab(page, '文库').click();
  await shown(page, category).click();
}

const scrollUntil = (page: Page, holds: () => Promise<boolean>, what: string) =>
  until(async () => {
    await page.mouse.move((page.viewportSize()?.width ?? 0) / 2, 500);
    await page.mouse.wheel(0, 1500);
    return holds();
  }, what);

/** The number of all articles in the library has three digits, and grows with the sample data. */
const ALL = /^共筛选\d{3}篇文章$/;

export const flows: Flow[] = [
  {
    name: 'search: a word leads to an article, a column, a school and a person',
    async run(testbed) {
      const {page, backend} = testbed;
      const field = await openSearch(testbed);
      await button(page, '搜索').last().click();
      await page.getByText('请输入内容').waitFor();
      await field.fill('海');
      await field.press('Enter');
      await visit(page, '最后一班地铁开往海底', 'FEED_DETAIL');
      await tab(page, '专栏').click();
      await visit(page, '海边来信', 'GROUP_DETAIL_VIEW');
      await tab(page, '校园').click();
      await visit(page, '海蛎巷中学', 'CAMPUS_DETAIL');
      await tab(page, '用户').click();
      await shown(page, '很遗憾没有找到哦').waitFor();
      await field.fill('林小');
      await button(page, '搜索').last().click();
      await visit(page, '林小满', 'PERSONAL_PROFILE');

      // there is more than one page; the second one is refused, and loads again at a press
      const pages = () => backend.calls().filter(({func}) => func === 'wexaSearchArticles').length;
      await field.fill('的');
      await tab(page, '文章').click();
      await page
        .getByText(/^阅读 /)
        .nth(9)
        .waitFor();
      const before = pages();
      backend.answer({func: 'wexaSearchArticles', error: {code: 1, message: 'refused'}, times: 1});
      await scrollUntil(page, () => page.getByText('点击重新加载').isVisible(), 'the second page is refused');
      assert.equal(pages(), before + 1);
      await page.getByText('点击重新加载').click();
      await scrollUntil(page, () => page.getByText('我是有底线的').isVisible(), 'all pages have loaded');
    },
  },
  {
    name: 'search: results load again after the backend was slow, refused or was down',
    async run(testbed) {
      const {page, backend} = testbed;
      const field = await openSearch(testbed);
      await page.route(API_URL_PATTERN, delayRequest);
      await field.fill('海');
      await field.press('Enter');
      await tab(page, '专栏').click();
      await page.getByLabel('加载中').filter({visible: true}).last().waitFor();
      assert.equal(await page.getByText('很遗憾没有找到哦').count(), 0);
      await shown(page, '海边来信').waitFor();
      assert.equal(await page.getByText('最后一班地铁开往海底').count(), 0);
      await page.unroute(API_URL_PATTERN);

      backend.answer({func: 'wexaSearchGroups', error: {code: 1, message: 'refused'}, times: 1});
      await tab(page, '校园').click();
      await shown(page, '网络错误').waitFor();
      await shown(page, '点击重新加载').click();
      await shown(page, '海蛎巷中学').waitFor();

      await page.route(API_URL_PATTERN, route => route.abort());
      await tab(page, '文章').click();
      await shown(page, '网络错误').waitFor();
      assert.equal(await field.inputValue(), '海');
      await page.unroute(API_URL_PATTERN);
      await shown(page, '点击重新加载').click();
      await shown(page, '最后一班地铁开往海底').waitFor();
    },
  },
  {
    name: 'library: tags filter the articles of a category, and a tag of an article opens the library',
    async run(testbed) {
      const {page} = testbed;
      await openLibrary(testbed, '故事工坊');
      await shown(page, '共筛选9篇文章').waitFor();
      await button(page, '科幻').click();
      await button(page, '校园').last().click();
      await shown(page, '共筛选2篇文章').waitFor();
      const title = '第三节课的时间暂停';
      await shown(page, title).click();
      await page.getByText('立即体验').click();
      await until(async () => {
        // the card that is just closing can swallow the first press
        await button(page, '科幻').last().click();
        return becomesTrue(async () => (await currentScene(page)) === 'SEARCH_LIBRARY', 8000);
      }, 'the tag opens the library');
      await shown(page, '共筛选3篇文章').waitFor();
      await page.goBack();
      await until(async () => (await currentScene(page)) === 'FEED_DETAIL', 'the article shows again');
      await page.goBack();
      await shown(page, '共筛选2篇文章').waitFor();
      assert.equal(await page.getByRole('button').filter({hasText: '文/ ', visible: true}).count(), 2);
    },
  },
  {
    name: 'library: articles load again after the backend was slow, refused or was down, in a wide window',
    size: {width: 1200, height: 800},
    async run(testbed) {
      const {page, backend} = testbed;
      const refuse = (func: string) => backend.answer({func, error: {code: 1, message: 'refused'}, times: 1});
      refuse('wexaFetchFeedBankCategories');
      await testbed.start();
      await tab(page, '文库').click();
      await shown(page, '点击重新加载').click();
      refuse('wexaFetchFeedBankCategoryTags');
      await shown(page, '全部文章').click();
      await shown(page, '点击重新加载').click();
      await page.getByText(ALL).filter({visible: true}).last().waitFor();

      refuse('wexaFetchBankCategoryFeeds');
      await scrollUntil(
        page,
        async () => backend.calls().filter(({func}) => func === 'wexaFetchBankCategoryFeeds').length > 1,
        'the second page is refused',
      );
      await page.getByText(ALL).filter({visible: true}).last().waitFor();
      await shown(page, '点击重新加载').click();
      await scrollUntil(page, () => page.getByText('我是有底线的').isVisible(), 'all pages have loaded');

      // responses that arrive late must not replace the last choice
      await page.route(API_URL_PATTERN, delayRequest);
      await shown(page, '诗与书信').click();
      await button(page, '故事工坊').first().click();
      await shown(page, '共筛选9篇文章').waitFor();
      await page.unroute(API_URL_PATTERN);

      const label = button(page, '标题');
      const field = await label.boundingBox();
      await label.click();
      await button(page, '作者').waitFor();
      const option = await label.boundingBox();
      assert.ok(field && option && option.y >= field.y + field.height, 'the menu opens under its button');
      assert.ok(Math.abs(option.x - field.x) < 2, 'the menu is aligned with its button');
      await button(page, '作者').click();
      await page.getByPlaceholder('输入作者名搜索文章').fill('白鹭');
      await page.route(API_URL_PATTERN, route => route.abort());
      await page.getByPlaceholder('输入作者名搜索文章').press('Enter');
      await shown(page, '网络错误').waitFor();
      assert.equal(await page.getByText(/共筛选/).count(), 0);
      await page.unroute(API_URL_PATTERN);
      await shown(page, '点击重新加载').click();
      await shown(page, '影子请假条').waitFor();
      // the matching part of the name is marked, so it is an element of its own
      await shown(page, '白鹭').waitFor();
      await shown(page, '关键字').waitFor();
      await clearField(page.getByPlaceholder('输入作者名搜索文章'));
      await button(page, '故事工坊').first().click();
      await shown(page, '评论数').waitFor();
    },
  },
];
