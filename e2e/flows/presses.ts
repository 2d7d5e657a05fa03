import assert from 'node:assert/strict';
import type {Locator, Page} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, until} from '../flow';
import {
  button,
  holdRequests,
  middleOf,
  mineTab,
  openDiscoveryTab,
  openScene,
  STUDENT,
  signIn,
  submitLogin,
  tapTwice,
  watchPressGuard,
} from '../steps';

const ARTICLE = '在阳台上数流星';

/** Presses the tab key `steps` times. Returns the names of the elements that got the focus. */
async function focusedByTab(page: Page, steps: number): Promise<string[]> {
  const names = new Set<string>();
  for (let step = 0; step < steps; step++) {
    await page.keyboard.press('Tab');
    names.add(
      await page.evaluate(() => {
        const {activeElement, body} = (globalThis as any).document;
        return activeElement === body ? '' : (activeElement.ariaLabel ?? activeElement.textContent);
      }),
    );
  }
  return [...names].filter(Boolean).sort();
}

/** A late response of `func` makes a part of the page higher or lower, and moves the buttons below. */
const MOVING: [func: string, key: string, props: object, button: string][] = [
  [
    'wexaFetchCorpusInfo',
    'CORPUS_DETAIL_VIEW',
    {
      corpusType: 'corpusTopic',
      corpusId: idFromName('corpus:写给十年后的同桌'),
      groupId: groupId('初中3班', '纸鹤中学'),
    },
    '查看发文用户',
  ],
  ['wexaFetchPlateGroupsByTag', 'FEED_TAGS_LIST', {tag: '诗歌'}, '诗三首：厨房'],
  ['wexaFetchActivityInfo', 'ACTIVITY_PRACTICE_DETAILS', {groupId: groupId('寄给春天的一封信')}, '进入活动广场'],
  ['wexaFetchCampusAchvData', 'CAMPUS_DETAIL', {groupId: groupId('潮声中学')}, '最新回复'],
];

const scenes = (page: Page): Promise<string[]> =>
  page.evaluate(() => (globalThis as any).router.getRoutes().map(({routeName}: {routeName: string}) => routeName));

/** Checks that exactly these scenes are open, also after the time in which a second tap could open or close a scene. */
async function assertScenes(page: Page, expected: string[]) {
  await until(
    async () => (await scenes(page)).join() === expected.join(),
    `exactly these scenes are open: ${expected}`,
  );
  await page.waitForTimeout(700);
  assert.deepEqual(await scenes(page), expected);
}

export const flows: Flow[] = [
  {
    name: 'presses: two quick taps open one article, and close one',
    async run(testbed) {
      const {page} = testbed;
      await openDiscoveryTab(testbed);
      const article = page.getByText(ARTICLE, {exact: true}).last();
      await article.click();
      await page.getByText('立即体验').click();
      const follow = page.getByText('关注', {exact: true}).last();
      const top = async () => (await follow.boundingBox())?.y ?? 0;
      await until(async () => (await top()) < 0, 'the article has scrolled down to its gifts');
      await page.mouse.move(180, 400);
      await until(async () => {
        await page.mouse.wheel(0, -5000);
        return (await top()) > 300;
      }, 'the author shows again');
      const author = await middleOf(follow);
      await page.goBack();

      // scroll the article's row to where the article's page has its 关注 button: a second tap that isn't ignored would
      // press this button
      await page.mouse.wheel(0, (await middleOf(article)).y - author.y);
      await until(
        async () => Math.abs((await middleOf(article)).y - author.y) < 5,
        'the article is at the position of the taps',
      );
      await tapTwice(page, author);
      await assertScenes(page, ['HOME_TABS', 'FEED_DETAIL']);

      await page.evaluate(() => (globalThis as any).router.open('FEED_DETAIL', {feedId: 'none'}));
      await tapTwice(page, await middleOf(page.getByLabel('返回').last()));
      await assertScenes(page, ['HOME_TABS', 'FEED_DETAIL']);
    },
  },
  {
    name: 'presses: when a late response moves buttons, presses are ignored for a moment',
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed, {phone: '13800000003', nickname: '站长老周'});
      for (const [func, key, props, text] of MOVING) {
        const letThrough = await holdRequests(page, new RegExp(func));
        await openScene(page, key, props);
        const moving = page.getByText(text, {exact: true}).filter({visible: true}).last();
        await moving.waitFor();
        await page.getByTestId('cover').waitFor({state: 'detached'});
        const before = await middleOf(moving);
        const {untilBlocked} = await watchPressGuard(page);
        letThrough();
        await untilBlocked();
        assert.notDeepEqual(await middleOf(moving), before, `${func} moves ${text}`);
      }
    },
  },
  {
    name: 'presses: the pictures of a contest’s text don’t block the page when they load',
    async run(testbed) {
      const {page, backend, url, start} = testbed;
      const contest = groupId('寄给春天的一封信');
      const call = backend.objects('Feed').find(({relatedActivity}) => relatedActivity === contest);
      const content = `<p><img src="${url}/pictures/cover/spring.png?poster"></p>`;
      backend.setObjects('Article', [{objectId: call?.article, content}]);
      const letThrough = await holdRequests(page, /poster/);
      await start();
      await signIn(testbed);
      await openScene(page, 'ACTIVITY_PRACTICE_DETAILS', {groupId: contest});
      const frame = page.locator('iframe').last();
      const heightOf = async (place: Locator) => (await place.boundingBox())?.height ?? 0;
      const missing = async () => (await heightOf(frame.contentFrame().locator('main'))) - (await heightOf(frame));
      await frame.contentFrame().locator('img').waitFor();
      await until(async () => Math.abs(await missing()) < 2, 'the frame is as high as the text');
      await page.getByTestId('cover').waitFor({state: 'detached'});
      const before = await heightOf(frame);
      const {wasBlocked} = await watchPressGuard(page);
      letThrough();
      await until(async () => (await heightOf(frame)) !== before, 'the picture has changed the height of the text');
      // `onLayout`, which could block presses, is called after the next frame
      await page.evaluate(() => {
        const {requestAnimationFrame} = globalThis as any;
        return new Promise(done => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(done))));
      });
      assert.equal(await wasBlocked(), false);
    },
  },
  {
    name: 'presses: a contest ignores them for a moment when the user’s own articles appear after signing in',
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await openScene(page, 'ACTIVITY_PRACTICE_DETAILS', {groupId: groupId('寄给春天的一封信')});
      await page.getByText('投稿', {exact: true}).last().click();
      const letThrough = await holdRequests(page, /wexaFetchActivityInfo/);
      await submitLogin(page);
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      await page.getByTestId('cover').waitFor({state: 'detached'});
      const {untilBlocked} = await watchPressGuard(page);
      letThrough();
      await untilBlocked();
      await page.getByText('我的投稿', {exact: true}).waitFor();
    },
  },
  {
    name: 'presses: a second tap does not take the focus from a field',
    async run({page, start}) {
      await start();
      const field = page.getByPlaceholder('请输入手机号或邮箱');
      await page.evaluate(() => (globalThis as any).router.open('LOGIN_VIEW'));
      await field.waitFor();
      await page.goBack();
      await field.waitFor({state: 'detached'});

      const tapped = await page.evaluate(async () => {
        const {document, router, requestAnimationFrame, MouseEvent} = globalThis as any;
        router.open('LOGIN_VIEW');
        while (!document.querySelector('input')) await new Promise(requestAnimationFrame);
        // some pages focus their field while they still slide in
        document.querySelector('input').focus();
        const top = document.elementFromPoint(300, 600);
        const takesFocus = top.dispatchEvent(new MouseEvent('mousedown', {bubbles: true, cancelable: true}));
        return {takesFocus, left: top.getBoundingClientRect().x};
      });
      assert.deepEqual(tapped, {takesFocus: false, left: 0});
    },
  },
  {
    name: 'presses: the Tab key reaches only visible buttons and fields',
    async run(testbed) {
      const {page} = testbed;
      await openDiscoveryTab(testbed);
      await page.getByLabel('置顶', {exact: true}).first().waitFor();
      await signIn(testbed);
      const onTab = await focusedByTab(page, 40);
      assert(
        onTab.includes('公开文章') && !onTab.includes('置顶'),
        'the Tab key must reach the visible tab’s buttons, and not those of the previous tab',
      );
      await page.getByLabel('设置').click();
      await page.getByText('退出当前帐号').click();
      await button(page, '取消').waitFor();
      assert.deepEqual(await focusedByTab(page, 6), ['取消', '确定']);
      await button(page, '取消').click();
      await button(page, '取消').waitFor({state: 'detached'});
      await openScene(page, 'ACTION_SHEET');
      await button(page, '取消').waitFor();
      assert(!(await focusedByTab(page, 6)).includes('清理缓存'), 'the Tab key must not reach the page under the menu');
    },
  },
  {
    name: 'presses: two quick taps don’t sign out',
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await signIn(testbed);
      await page.getByLabel('设置').click();
      const leave = await middleOf(page.getByText('退出当前帐号'));
      // the dialog that opens has a button at this point
      await tapTwice(page, {...leave, x: leave.x + 40});
      await page.waitForTimeout(700);
      await shoot('asked');
      await button(page, '取消').click();
      await page.goBack();
      await mineTab(page).click();
      await page.getByText(STUDENT.nickname).filter({visible: true}).first().waitFor();
    },
  },
  {
    name: 'presses: two quick taps delete one chat from the list, and open none',
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      await page.getByRole('tab', {name: '消息', exact: true}).click();
      await page.getByRole('tab', {name: '私信', exact: true}).click();
      const row = await middleOf(page.getByText('许多多', {exact: true}).last());
      await page.mouse.move(300, row.y);
      await page.mouse.down();
      await page.mouse.move(100, row.y, {steps: 5});
      await page.mouse.up();
      const place = {x: 350, y: row.y};
      const found = (at: typeof place) => (globalThis as any).document.elementFromPoint(at.x, at.y)?.textContent;
      await until(async () => (await page.evaluate(found, place)) === '删除', 'the row shows its delete button');
      await tapTwice(page, place);
      await page.getByText('许多多', {exact: true}).waitFor({state: 'detached'});
      await assertScenes(page, ['HOME_TABS']);
    },
  },
];
