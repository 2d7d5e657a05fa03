import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, resetStorage, until} from '../flow';
import {dismissHint, openDiscoveryTab, openScene, tab} from '../steps';

const MODULES = 'wexaFetchFindHomeRecommendData';
const CONFIG = 'wexaFetchHomePageConfig';
const ARTICLE = '外婆的秤';

const chosen = (page: Page, name: string) =>
  page.getByRole('tab', {name, exact: true, selected: true}).first().waitFor();
const article = (page: Page) => page.getByText(ARTICLE, {exact: true}).first();
const modules = (page: Page) => page.getByRole('heading').allInnerTexts();

export async function swipe(page: Page, [fromX, fromY]: number[], [toX, toY]: number[]) {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: {x: number; y: number}[]) =>
    session.send('Input.dispatchTouchEvent', {type, touchPoints});
  const steps = 12;
  await touch('touchStart', [{x: fromX, y: fromY}]);
  for (let step = 1; step <= steps; step++) {
    const part = step / steps;
    await touch('touchMove', [{x: fromX + (toX - fromX) * part, y: fromY + (toY - fromY) * part}]);
    await page.waitForTimeout(16);
  }
  await touch('touchEnd', []);
}

export const flows: Flow[] = [
  {
    name: 'home tabs keep their scroll position when the user switches between them',
    showsHints: true,
    async run(testbed) {
      const {page, shoot} = testbed;
      await openDiscoveryTab(testbed);
      await article(page).waitFor();
      await dismissHint(page, '点这里把喜欢的模块置顶上来哦');
      await shoot('find');
      const top = async () => (await article(page).boundingBox())?.y;
      const before = (await top()) ?? 0;
      await page.mouse.move(180, 400);
      await page.mouse.wheel(0, 300);
      await until(async () => (await top()) === before - 300, 'the page has scrolled');

      await page.getByLabel('我的').click();
      await page.getByText('公开文章').waitFor();
      await page.getByLabel('发现').click();
      await page.locator('[aria-label="发现"][aria-selected="true"]').waitFor();
      assert.equal(await top(), before - 300);

      // swiping to the left selects the next tab, and swiping back selects the first tab again
      await swipe(page, [330, 500], [40, 500]);
      await chosen(page, '成长习作');
      await swipe(page, [40, 500], [330, 500]);
      await chosen(page, '推荐');
      assert.equal(await top(), before - 300);
    },
  },
  {
    name: 'home keeps a pinned module first',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, shoot} = testbed;
      await openDiscoveryTab(testbed);
      await article(page).waitFor();
      const pins = page.getByLabel('置顶', {exact: true});
      const count = await pins.count();
      const names = () => modules(page);
      const last = (await names()).at(-1);
      await pins.last().click();
      await until(async () => (await names())[0] === last, 'the pinned module is first');
      await openDiscoveryTab(testbed);
      await article(page).waitFor();
      assert.equal((await names())[0], last);
      await shoot('pinned');
      await page.getByLabel('取消置顶').click();
      await until(async () => (await names()).at(-1) === last, 'the module is back at its old position');
      assert.equal(await pins.count(), count);
    },
  },
  {
    name: 'home follows links to a plate',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const plates = backend.objects('Group').filter(({subType}) => subType === 'plate');
      const {objectId, name} = plates[4];
      await openDiscoveryTab(testbed);
      // wait for the plate's tab: before the client knows which plates have a tab, it opens links to plates as separate
      // pages
      await tab(page, name).waitFor();
      await start(`?link=appwexa://plate/${objectId}`);
      await chosen(page, name);
      await until(async () => {
        const box = await tab(page, name).boundingBox();
        return box && box.x > 60 && box.x + box.width < 315;
      }, 'the selected tab has scrolled into view');
      await shoot('plate');

      const other = backend.objects('Group').find(({isForReprints}) => isForReprints)!;
      await openScene(page, 'PLATE_HOME_VIEW', {groupId: other.objectId});
      await page.getByText(other.desc).waitFor();
      await shoot('plate without a tab');
      await page.goBack();
      await chosen(page, name);

      await tab(page, '推荐').click();
      await page.getByRole('heading', {name: plates[1].name}).click();
      await chosen(page, plates[1].name);

      await page.getByLabel('我的').click();
      await page.getByText('公开文章').waitFor();
      await page.evaluate(() => (globalThis as any).router.open('CAMPUS_SQUARE'));
      await chosen(page, '校园');
    },
  },
  {
    name: 'home loads new modules when it is pulled down',
    async run(testbed) {
      const {page, backend} = testbed;
      await openDiscoveryTab(testbed);
      await article(page).waitFor();
      const fresh = [{type: 'plate', groupId: 'new', title: '刚刚开张', datas: []}];
      backend.answer({func: MODULES, answer: {data: fresh}});
      // move the clock forward, because responses are cached for two minutes
      await page.evaluate(() => {
        const now = Date.now;
        Date.now = () => now() + 121_000;
      });
      await swipe(page, [180, 420], [180, 640]);
      await page.getByText('刚刚开张').waitFor();
    },
  },
  {
    name: 'home shows a spinner until a slow backend responds',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      for (const func of [CONFIG, MODULES]) backend.answer({func, delay: 2000});
      await openDiscoveryTab(testbed);
      await page.getByLabel('加载中').first().waitFor();
      await shoot('waiting');
      await article(page).waitFor();
      assert.equal(await page.getByLabel('加载中').count(), 0);
    },
  },
  {
    name: 'home says that the backend refuses, and loads again at a press',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      const error = {code: 1, message: 'refused'};
      for (const func of [CONFIG, MODULES]) backend.answer({func, error});
      await openDiscoveryTab(testbed);
      const again = page.getByText('点击重新加载');
      await again.waitFor();
      await shoot('no-tabs');
      backend.answer({func: CONFIG});
      await again.click();
      await tab(page, '推荐').waitFor();
      await again.waitFor();
      await shoot('no-modules');
      const {x = -1} = (await tab(page, '推荐').boundingBox()) ?? {};
      assert(x >= 0, 'pressing while the page slides in hasn’t scrolled it sideways');
      backend.answer({func: MODULES});
      await again.click();
      await article(page).waitFor();
    },
  },
  {
    name: 'home shows cached data while the backend is down',
    async run(testbed) {
      const {page, shoot} = testbed;
      await openDiscoveryTab(testbed);
      await article(page).waitFor();
      await page.route(/\/1\.1\//, route => route.abort());
      await openDiscoveryTab(testbed);
      await article(page).waitFor();
      await resetStorage(page);
      await openDiscoveryTab(testbed);
      await page.getByText('点击重新加载').waitFor();
      await page.getByLabel('写作').click();
      await page.getByText('登录你的WEXA帐号').waitFor();
      await shoot('login');
    },
  },
];
