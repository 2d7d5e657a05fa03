import assert from 'node:assert/strict';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, until} from '../flow';
import {
  button,
  chooseTab,
  goBackFrom,
  holdRequests,
  openDiscoveryTab,
  openScene,
  signIn,
  tab,
  watchPressGuard,
} from '../steps';

const DETAIL = /wexaGetGroupInfo_2/;

export const flows: Flow[] = [
  {
    name: 'column page: below an expanded header the tabs do not stick to the top too early',
    async run({page, start, shoot}) {
      await start();
      await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: groupId('故事工坊周刊'), groupType: 'interest'});
      const tabs = page.getByRole('tab', {name: '精华', exact: true}).filter({visible: true});
      const card = page.getByText('3 名成员');
      const fold = page.getByText('展开', {exact: true}).last();
      await card.waitFor();
      const before = (await card.boundingBox())!.y;
      const {untilBlocked} = await watchPressGuard(page);
      await fold.click();
      await until(async () => (await card.boundingBox())!.y > before + 100, 'the header is expanded');
      // after the header has moved, the page ignores the mouse wheel for a moment, as it does presses
      await untilBlocked();

      // the tabs are still visible at their normal position, so the copy that sticks to the top must not show yet
      await page.mouse.move(180, 300);
      await page.mouse.wheel(0, before + 60);
      await until(async () => (await card.boundingBox())!.y < before, 'the page has scrolled');
      await shoot('head');
      assert.equal(await tabs.count(), 1);
    },
  },
  {
    name: 'column page: an article that the user contributed shows after going back',
    async run(testbed) {
      const {page, start} = testbed;
      const article = page.getByText('一个老教研组长的听课笔记', {exact: true}).filter({visible: true});
      await start();
      await signIn(testbed, {phone: '13800000013', nickname: '裴远山'});
      await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: groupId('给早晨留一行'), groupType: 'interest'});
      await page
        .getByText(/^六点半的操场/)
        .first()
        .waitFor();
      assert.equal(await article.count(), 0);
      await button(page, '投稿').last().click();
      await page.getByText('选择作品').click();
      await article.waitFor();
      await button(page, '投稿').last().click();
      await page.getByText('投稿成功').waitFor();
      await goBackFrom(page, page.getByText('投稿到专栏'));
      await article.waitFor();
    },
  },
  {
    name: 'column page: the tab of a deleted plate says that the plate is gone, and stays selected',
    async run(testbed) {
      const {page, backend} = testbed;
      await openDiscoveryTab(testbed);
      backend.answer({func: 'wexaGetGroupInfo_2', error: {code: 2, message: 'gone'}});
      await tab(page, '科学手记').click();
      await until(
        async () => (await page.getByText('该内容已不存在').count()) === 2,
        'a message and the page both say that the plate is gone',
      );
      await until(async () => (await page.getByText('该内容已不存在').count()) === 1, 'the message has disappeared');
      assert.equal(await tab(page, '科学手记').getAttribute('aria-selected'), 'true');
      assert.equal(await page.getByText('再按一次退出').count(), 0);
    },
  },
  {
    name: 'column page: the hint of a plate does not show over another tab',
    showsHints: true,
    async run(testbed) {
      const {page} = testbed;
      const hint = page.getByText('长按文章可推荐文章或移出文章');
      const discovery = page.getByRole('tab', {name: '发现', exact: true});
      await testbed.start();
      await signIn(testbed, {phone: '13800000003', nickname: '站长老周'});
      await discovery.last().click();
      await chooseTab(discovery.first());
      const asked = page.waitForRequest(DETAIL);
      const letThrough = await holdRequests(page, DETAIL);
      await tab(page, '成长习作').click();
      await asked;
      const answered = page.waitForResponse(DETAIL);
      await chooseTab(tab(page, '推荐'));
      // wait until the tab's page has slid in
      await page.getByRole('heading').filter({visible: true}).first().click({trial: true});
      letThrough();
      await answered;
      await page.waitForTimeout(500);
      assert.equal(await hint.count(), 0);
      await tab(page, '故事工坊').click();
      await hint.waitFor();
    },
  },
];
