import assert from 'node:assert/strict';
import type {Locator} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {type Flow, until} from '../flow';
import {dismissHint, openPageWithoutRequests, openScene, signIn} from '../steps';

const ARTICLE = '第十七路公交车';
const AUTHOR = '许多多';
const ABOVE_COMMENTS = ['wexaFetchFeedReviews', 'wexaFetchFeedContributeGroups', 'wexaFetchFeedDeluxeLikeCountDetail'];
const LATE = ['wexaFetchFeedContent', 'wexaFetchFeedReviews'];

const placeOf = async (shown: Pick<Locator, 'boundingBox'>) => (await shown.boundingBox())?.y;

export const flows: Flow[] = [
  {
    name: 'article opened from a list does not move while more content loads',
    showsHints: true,
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const openRow = (title: string) => page.getByText(title, {exact: true}).last().click();
      await start();
      await signIn(testbed);
      await page.getByText('收藏作品').click();
      await openRow('修月亮的人');
      await page.getByText('立即体验').click();
      await dismissHint(page, '转发文章');
      await page.goBack();

      for (const func of LATE) backend.answer({func, delay: 1000});
      await openRow(ARTICLE);
      // find the author's name before the comments load, since they contain it, too
      const name = (await page.getByText(AUTHOR, {exact: true}).last().elementHandle())!;
      const text = page.locator('iframe').last();
      await text.contentFrame().getByText('十一站').waitFor();
      const places = () => Promise.all([name, text].map(placeOf));
      const before = await places();
      await shoot('arriving');
      await page.getByText('纸鹤中学 初中 2').waitFor();
      await page.getByText(/本文版权归 许多多/).waitFor();
      assert.deepEqual(await places(), before);
    },
  },
  {
    name: 'article: the tool bar scrolls to a section, also when content loads above it or another page was open',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      await start();
      await signIn(testbed);
      for (const func of ABOVE_COMMENTS) backend.answer({func, delay: 3000});
      await openScene(page, 'FEED_DETAIL', {feedId: feedId('外婆的秤'), feedType: 'article'});
      await page.getByText('立即体验').click();
      const comments = page.getByText(/^\d+条评论$/);
      await comments.waitFor();
      const isInView = async () => {
        const y = (await placeOf(comments)) ?? -1;
        return y >= 0 && y < 500;
      };
      await page.getByRole('button', {name: /^评论 \(/}).click();
      await until(isInView, 'the comments are in view');
      await page.getByText('收录至').waitFor({state: 'attached'});
      await page.getByText(/^\d+条点评$/).waitFor({state: 'attached'});
      await until(isInView, 'the comments are in view again');
      await shoot('comments');

      // press the likes button, and open another page while the article is still scrolling to the likes
      await page.getByRole('button', {name: /^喜欢 \(/}).click();
      await openPageWithoutRequests(page);
      await page.goBack();
      await page.getByRole('button', {name: /^评论 \(/}).click();
      await until(isInView, 'the comments are in view after another page');
    },
  },
];
