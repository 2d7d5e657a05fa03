import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, LARGE_PHONE, type Testbed} from '../flow';
import {
  button,
  middleOf,
  mineTab,
  openArticleMenu,
  openScene,
  PASSWORD,
  signIn,
  signInButton,
  submitLogin,
  tapTwice,
} from '../steps';

const ARTICLE = '外婆的秤';
const ACTIVITY = '路上的十分钟';

const storedTags = ({backend}: Testbed, id: string): string[] =>
  backend.objects('Feed').find(({objectId}) => objectId === id)?.ctrbTags;

async function openContributions(page: Page) {
  await openArticleMenu(page);
  await page.getByText('投稿管理').click();
}

export const flows: Flow[] = [
  {
    name: 'tags: an author adds a published article to an activity',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const id = feedId(ARTICLE);
      const func = 'wexaUpdateFeedTags';
      await start();
      await signIn(testbed);
      await openScene(page, 'FEED_DETAIL', {feedId: id, feedType: 'article'});
      await page.getByText('立即体验').click();
      const before = storedTags(testbed, id);
      await openContributions(page);

      await page.getByText('搜索更多投稿标签').click();
      await page.getByPlaceholder('搜索更多标签').fill('十分钟');
      await page.keyboard.press('Enter');
      await page.getByText('十分钟', {exact: true}).last().click();
      await shoot('found');
      await button(page, '选择').click();
      await button(page, `取消 ${ACTIVITY}`).waitFor();

      backend.answer({func, error: {code: 1, message: 'refused'}, times: 1});
      await button(page, '完成').click();
      await page.getByText('选择标签投稿失败！').waitFor();
      assert.deepEqual(storedTags(testbed, id), before);
      await shoot('refused');

      backend.answer({func, delay: 2000});
      await button(page, '完成').click();
      await page.getByRole('progressbar').waitFor();
      assert.equal(await page.getByText('选择标签投稿成功！').count(), 0, 'no message shows before the response');
      await page.getByText('选择标签投稿成功！').waitFor();
      assert.deepEqual(storedTags(testbed, id), [...before, `activity_${groupId(ACTIVITY)}_1_${ACTIVITY}`]);
      await page.getByText('投稿管理').waitFor({state: 'detached'});
      await openContributions(page);
      await button(page, `取消 ${ACTIVITY}`).click();
      await page.getByText('标签已投稿不可取消').waitFor();
    },
  },
  {
    name: 'tags: a teacher adds a plate to a published notice',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const id = feedId('周五的作文课改在图书馆');
      await start();
      await mineTab(page).click();
      await signInButton(page).click();
      await submitLogin(page, PASSWORD, '13800000002');
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      const before = storedTags(testbed, id);
      await openScene(page, 'FEED_DETAIL', {feedId: id, feedType: 'article'});
      await page.getByText('立即体验').click();
      await openArticleMenu(page);
      await page.getByText('配置管理').click();
      await page.getByRole('checkbox', {name: '纸鹤中学初中2班'}).click();
      await page.getByText('不可取消已选择范围').waitFor();
      await page.getByRole('checkbox', {name: '成长习作'}).click();
      await shoot('chosen');
      backend.answer({func: 'wexaUpdateFeedTags', error: {code: 1, message: 'refused'}, times: 1});
      await button(page, '完成').click();
      await page.getByText('投稿失败！').waitFor();
      assert.deepEqual(storedTags(testbed, id), before);
      await button(page, '完成').click();
      await page.getByText('投稿成功！').waitFor();
      assert.deepEqual(storedTags(testbed, id), [...before, `plate_${groupId('成长习作')}_1_成长习作`]);
    },
  },
  {
    name: 'tags: an author adds an article to his column and removes it again',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const id = feedId(ARTICLE);
      const posted = () => storedTags(testbed, id).some(tag => tag.includes('抽屉里的小诗'));
      await start();
      await signIn(testbed);
      await openScene(page, 'CHOOSE_CONTRIBUTE', {feedId: id, showRightBtn: true});
      backend.answer({
        func: 'wexaWrapContributeIntoGroups',
        delay: 1000,
        error: {code: 1, message: 'refused'},
        times: 1,
      });
      await button(page, '投稿').click();
      await page.getByText('投稿失败').waitFor();
      assert.equal(await button(page, '已投稿').count(), 0);
      await tapTwice(page, await middleOf(button(page, '投稿')));
      await button(page, '已投稿').waitFor();
      await page.waitForTimeout(400);
      assert(posted());
      await shoot('posted');
      await button(page, '已投稿').click();
      await button(page, '投稿').waitFor();
      assert(!posted());
      await button(page, '完成').click();
      await page.getByText('本文版权归').waitFor();
    },
  },
];
