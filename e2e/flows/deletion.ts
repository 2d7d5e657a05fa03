import assert from 'node:assert/strict';
import {feedId} from '@/backend/seeds/articles';
import {type Flow, type Testbed, until} from '../flow';
import {button, openArticleMenu, restart, signIn} from '../steps';

/**
 * An article with comments: deleting it removes only its text. `UNTOUCHED` has no comments and is removed completely.
 */
const COMMENTED = '外婆的秤';
const UNTOUCHED = '被窝里的灯';

const read = ({page, url}: Testbed, title: string) => page.goto(`${url}?link=appwexa://feed/${feedId(title)}`);

const isWhole = ({page}: Testbed) => page.getByText('本文版权归').waitFor();

async function remove({page}: Testbed, confirm = '确定') {
  await openArticleMenu(page);
  await page.getByText('删除文章', {exact: true}).click();
  await button(page, confirm).click();
  await button(page, confirm).waitFor({state: 'detached'});
}

async function removeRefused(testbed: Testbed, func = 'wexaDeleteFeed', confirm?: string) {
  const {backend} = testbed;
  const before = backend.calls().length;
  backend.answer({func, error: {code: 1, message: '忙'}, times: 1});
  await remove(testbed, confirm);
  await until(() => backend.calls(before).some(call => call.func === func), 'the backend refused');
  await isWhole(testbed);
}

export const flows: Flow[] = [
  {
    name: 'deletion: an author deletes articles from their menu',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const activeOf = (title: string) =>
        backend.objects('Feed').find(({objectId}) => objectId === feedId(title))?.active;
      await start();
      await signIn(testbed);
      await restart(testbed, true);

      await read(testbed, COMMENTED);
      await page.getByText('立即体验').click();
      await isWhole(testbed);
      await removeRefused(testbed);
      await shoot('refused');
      await remove(testbed);
      await page.getByText('删除成功').waitFor();
      await shoot('emptied');
      await read(testbed, COMMENTED);
      await page.getByText('抱歉，此文章已被删除').waitFor();

      await read(testbed, UNTOUCHED);
      await isWhole(testbed);
      await removeRefused(testbed, 'wexaDestroyFeed', '确认删除');
      assert.equal(activeOf(UNTOUCHED), 1);
      await remove(testbed, '确认删除');
      await page.getByText('彻底删除成功').waitFor();
      await shoot('gone');
      await read(testbed, UNTOUCHED);
      await page.getByText('抱歉，此文章已被删除').waitFor();
      assert.deepEqual([activeOf(COMMENTED), activeOf(UNTOUCHED)], [2, undefined]);
    },
  },
];
