import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {backendDrafts, body, newArticle, openDrafts, SAMPLE_TEXT, startWithoutDrafts, write} from '../editorSteps';
import {type Flow, type Stage, until} from '../flow';
import {button, open, openQuietPage, REQUESTS, restart, signIn} from '../steps';

const isCode = ({pathname}: URL) => pathname.endsWith('.js');
const isBuilt = (url: URL) => isCode(url) || url.pathname === '/';

const renamed = (text: string) => text.replace(/(?<=-)[0-9a-f]{32}(?=\.js)/g, mark => [...mark].reverse().join(''));

/** Puts another build on the server: the same code under new file names, and nothing under the old ones. */
const deploy = ({context}: Stage) =>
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
async function tryAgain({page, url}: Stage) {
  const isPage = (request: {url(): string}) => request.url() === `${url}/`;
  const read = Promise.race([page.waitForEvent('requestfinished', isPage), page.waitForEvent('requestfailed', isPage)]);
  await retryButton(page).click();
  await read;
}

export const flows: Flow[] = [
  {
    name: 'deployment: an open page that lacks a file reloads only if there is a new build',
    async run(stage) {
      const {page, context, start} = stage;
      await start();
      await markPage(page);
      await context.route(isCode, route => route.fulfill({status: 404}));
      await open(page, 'ABOUT_US_TEXT', {title: '简介', index: 0});
      await tryAgain(stage);
      await context.setOffline(true);
      await tryAgain(stage);
      await context.setOffline(false);
      await page.waitForTimeout(1000);
      assert.ok(await isMarked(page), 'missing files or a missing network don’t reload the page');
      await context.unroute(isCode);

      await deploy(stage);
      await retryButton(page).click();
      await until(async () => !(await isMarked(page)), 'the page has reloaded');
      await page.getByRole('tab').first().waitFor();
      await openQuietPage(page);
    },
  },
  {
    name: 'deployment: with an article open the user is asked before the reload, and keeps his text',
    async run(stage) {
      const {page, context, shoot} = stage;
      await startWithoutDrafts(stage);
      await signIn(stage);
      await restart(stage, true);
      await newArticle(page);
      await write(page, '旧页面', SAMPLE_TEXT);
      await markPage(page);
      await deploy(stage);
      // from here on nothing that is written reaches the backend
      await context.route(REQUESTS, route => route.abort());
      await page.keyboard.insertText('最后几个字');
      await button(page, '发布').last().click();
      await retryButton(page).waitFor();
      await shoot('missing');
      await tryAgain(stage);
      await button(page, '取消').click({trial: true});
      await shoot('question');
      await button(page, '取消').click();
      await tryAgain(stage);
      await page.getByText('版本更新提示').waitFor();
      assert.ok(await isMarked(page), 'the page doesn’t reload before the user agrees');
      await retryButton(page).click();
      await until(async () => !(await isMarked(page)), 'the page has reloaded');
      await context.unroute(REQUESTS);
      await page.getByRole('tab').first().waitFor();
      await newArticle(page);
      await openDrafts(page);
      await page.getByText(/最后几个字/).click();
      await body(page).getByText(`${SAMPLE_TEXT}最后几个字`).waitFor();
      await until(
        () => backendDrafts(stage).join().includes('最后几个字'),
        'the backend has stored the last words, too',
      );
      assert.equal(backendDrafts(stage).length, 1);
    },
  },
  {
    name: 'deployment: sending a photo says that it failed when its code is missing from the server',
    async run(stage) {
      const {page, url, start, backend} = stage;
      backend.message({from: '沈砚秋', to: '林小满', text: '发张照片来'});
      await start();
      await signIn(stage);
      await page.getByRole('tab', {name: '消息', exact: true}).click();
      await page.getByRole('tab', {name: '私信', exact: true}).click();
      await page.getByText('发张照片来').click();
      await page.getByLabel('发送图片').click();
      await deploy(stage);
      const buffer = Buffer.from(await (await fetch(`${url}/pictures/cover/spring.png`)).arrayBuffer());
      const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选择').click()]);
      await chooser.setFiles({name: 'photo.png', mimeType: 'image/png', buffer});
      await page.getByText('请求异常，请重试').waitFor();
    },
  },
];
