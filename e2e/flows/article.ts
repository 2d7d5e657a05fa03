import assert from 'node:assert/strict';
import type {Locator} from 'playwright-core';
import type {Flow} from '../flow';
import {dismiss, signIn} from '../steps';

const ARTICLE = '第十七路公交车';
const AUTHOR = '许多多';
const LATE = ['wexaFetchFeedContent', 'wexaFetchFeedReviews'];

const placeOf = async (shown: Pick<Locator, 'boundingBox'>) => (await shown.boundingBox())?.y;

export const flows: Flow[] = [
  {
    name: 'article from a list keeps its place while the rest arrives',
    showsHints: true,
    async run(stage) {
      const {page, backend, start, shoot} = stage;
      const openRow = (title: string) => page.getByText(title, {exact: true}).last().click();
      await start();
      await signIn(stage);
      await page.getByText('收藏作品').click();
      await openRow('修月亮的人');
      await page.getByText('立即体验').click();
      await dismiss(page, '转发文章');
      await page.goBack();

      for (const func of LATE) backend.answer({func, delay: 1000});
      await openRow(ARTICLE);
      // as long as no comment names him too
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
];
