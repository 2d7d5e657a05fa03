import assert from 'node:assert/strict';
import {feedId} from '@/backend/seeds/articles';
import {type Flow, type Stage, until} from '../flow';
import {button, openArticleMenu, restart, signIn} from '../steps';

/**
 * An article with comments: deleting it removes only its text. `UNTOUCHED` has no comments and is removed completely.
 */
const COMMENTED = '外婆的秤';
const UNTOUCHED = '被窝里的灯';

const read = ({page, url}: Stage, title: string) => page.goto(`${url}?link=appwexa://feed/${feedId(title)}`);

const isWhole = ({page}: Stage) => page.getByText('本文版权归').waitFor();

async function remove({page}: Stage, confirm = '确定') {
  await openArticleMenu(page);
  await page.getByText('删除文章', {exact: true}).click();
  await button(page, confirm).click();
  await button(page, confirm).waitFor({state: 'detached'});
}

async function removeRefused(stage: Stage, func = 'wexaDeleteFeed', confirm?: string) {
  const {backend} = stage;
  const before = backend.calls().length;
  backend.answer({func, error: {code: 1, message: '忙'}, times: 1});
  await remove(stage, confirm);
  await until(() => backend.calls(before).some(call => call.func === func), 'the backend refused');
  await isWhole(stage);
}

export const flows: Flow[] = [
  {
    name: 'deletion: an author deletes articles from their menu',
    async run(stage) {
      const {page, backend, start, shoot} = stage;
      const activeOf = (title: string) =>
        backend.objects('Feed').find(({objectId}) => objectId === feedId(title))?.active;
      await start();
      await signIn(stage);
      await restart(stage, true);

      await read(stage, COMMENTED);
      await page.getByText('立即体验').click();
      await isWhole(stage);
      await removeRefused(stage);
      await shoot('refused');
      await remove(stage);
      await page.getByText('删除成功').waitFor();
      await shoot('emptied');
      await read(stage, COMMENTED);
      await page.getByText('抱歉，此文章已被删除').waitFor();

      await read(stage, UNTOUCHED);
      await isWhole(stage);
      await removeRefused(stage, 'wexaDestroyFeed', '确认删除');
      assert.equal(activeOf(UNTOUCHED), 1);
      await remove(stage, '确认删除');
      await page.getByText('彻底删除成功').waitFor();
      await shoot('gone');
      await read(stage, UNTOUCHED);
      await page.getByText('抱歉，此文章已被删除').waitFor();
      assert.deepEqual([activeOf(COMMENTED), activeOf(UNTOUCHED)], [2, undefined]);
    },
  },
];
