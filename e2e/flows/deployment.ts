import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {backendDrafts, body, openDrafts, openNewArticle, SAMPLE_TEXT, startWithoutDrafts, write} from '../editorSteps';
import {type Flow, type Testbed, until} from '../flow';
import {API_URL_PATTERN, button, openPageWithoutRequests, openScene, restart, signIn} from '../steps';

const isCode = ({pathname}: URL) => pathname.endsWith('.js');
const isBuilt = (url: URL) => isCode(url) || url.pathname === '/';

const renamed = (text: string) => text.replace(/(?<=-)[0-9a-f]{32}(?=\.js)/g, mark => [...mark].reverse().join(''));

/** Puts another build on the server: the same code under new file names, and nothing under the old ones. */
const deploy = ({context}: Testbed) =>
  context.route(isBuilt, async route => {
    const response = await route.fetch({url: renamed(route.request().url())});
    await route.fulfill({response, body: renamed(await response.text())});
  });

/** Marks the page, so that `isMarked` can tell whether it has been reloaded. */
const markPage = (page: Page) => page.evaluate(() => void Object.assign(globalThis, {isMarked: true}));
const isMarked = (page: Page) => page.evaluate(() => 'isMarked' in globalThis).catch(() => false);

const retryButton = (page: Page) => page.getByText('点击重新加载', {exact: true}).last();

/**
 * Presses the retry button, and waits until the client has fetched the server's page, which tells whether there is a
 * new build.
 */
async function tryAgain({page, url}: Testbed) {
  const isPage = (request: {url(): string}) => request.url() === `${url}/`;
  const read = Promise.race([page.waitForEvent('requestfinished', isPage), page.waitForEvent('requestfailed', isPage)]);
  await retryButton(page).click();
  await read;
}

export const flows: Flow[] = [
  {
    name: 'deployment: an open page that lacks a file reloads only if there is a new build',
    async run(testbed) {
      const {page, context, start} = testbed;
      await start();
      await markPage(page);
      await context.route(isCode, route => route.fulfill({status: 404}));
      await openScene(page, 'ABOUT_US_TEXT', {title: '简介', index: 0});
      await tryAgain(testbed);
      await context.setOffline(true);
      await tryAgain(testbed);
      await context.setOffline(false);
      await page.waitForTimeout(1000);
      assert.ok(await isMarked(page), 'missing files or a missing network don’t reload the page');
      await context.unroute(isCode);

      await deploy(testbed);
      await retryButton(page).click();
      await until(async () => !(await isMarked(page)), 'the page has reloaded');
      await page.getByRole('tab').first().waitFor();
      await openPageWithoutRequests(page);
    },
  },
  {
    name: 'deployment: with an article open the user is asked before the reload, and keeps his text',
    async run(testbed) {
      const {page, context, shoot} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await restart(testbed, true);
      await openNewArticle(page);
      await write(page, '旧页面', SAMPLE_TEXT);
      await markPage(page);
      await deploy(testbed);
      // from here on nothing that is written reaches the backend
      await context.route(API_URL_PATTERN, route => route.abort());
      await page.keyboard.insertText('最后几个字');
      await button(page, '发布').last().click();
      await retryButton(page).waitFor();
      await shoot('missing');
      await tryAgain(testbed);
      await button(page, '取消').click({trial: true});
      await shoot('question');
      await button(page, '取消').click();
      await tryAgain(testbed);
      await page.getByText('版本更新提示').waitFor();
      assert.ok(await isMarked(page), 'the page doesn’t reload before the user agrees');
      await retryButton(page).click();
      await until(async () => !(await isMarked(page)), 'the page has reloaded');
      await context.unroute(API_URL_PATTERN);
      await page.getByRole('tab').first().waitFor();
      await openNewArticle(page);
      await openDrafts(page);
      await page.getByText(/最后几个字/).click();
      await body(page).getByText(`${SAMPLE_TEXT}最后几个字`).waitFor();
      await until(
        () => backendDrafts(testbed).join().includes('最后几个字'),
        'the backend has stored the last words, too',
      );
      assert.equal(backendDrafts(testbed).length, 1);
    },
  },
  {
    name: 'deployment: sending a photo says that it failed when its code is missing from the server',
    async run(testbed) {
      const {page, url, start, backend} = testbed;
      backend.message({from: '沈砚秋', to: '林小满', text: '发张照片来'});
      await start();
      await signIn(testbed);
      await page.getByRole('tab', {name: '消息', exact: true}).click();
      await page.getByRole('tab', {name: '私信', exact: true}).click();
      await page.getByText('发张照片来').click();
      await page.getByLabel('发送图片').click();
      await deploy(testbed);
      const buffer = Buffer.from(await (await fetch(`${url}/pictures/cover/spring.png`)).arrayBuffer());
      const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选择').click()]);
      await chooser.setFiles({name: 'photo.png', mimeType: 'image/png', buffer});
      await page.getByText('请求异常，请重试').waitFor();
    },
  },
];
