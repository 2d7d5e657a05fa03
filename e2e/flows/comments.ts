import assert from 'node:assert/strict';
import {feedId} from '@/backend/situations/articles';
import {watchDraws} from '../draws';
import {type Flow, LARGE, type Stage, until} from '../flow';
import {button, dismiss, mineTab, PASSWORD, REQUESTS, signIn, submitLogin, TROUBLES} from '../steps';

const ARTICLE = '批改四十五本作文的晚上';
const REVIEWED = '第十七路公交车';
const QUESTION = '老师，第三十一本是不是我的？';
const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};

/** Opens an article and rolls to its reviews or comments. */
async function openTalk({page}: Stage, title: string, section: RegExp) {
  await page.evaluate(
    id => (globalThis as any).router.open('FEED_DETAIL', {feedId: id, feedType: 'article'}),
    feedId(title),
  );
  await page.getByText('立即体验').click();
  await dismiss(page, '转发文章');
  await page.getByText(section).click();
}

/** Presses while no answer comes. Nothing tells when that is over but the spinner, which has to go. */
async function failFirst({page}: Stage, press: () => Promise<unknown>, isBusy: () => Promise<boolean>) {
  for (const {answer} of TROUBLES) {
    await page.route(REQUESTS, answer);
    await press();
    await until(async () => !(await isBusy()), 'no spinner stays');
    await page.unroute(REQUESTS);
  }
}

const spinner = ({page}: Stage) => page.getByRole('progressbar');
const field = ({page}: Stage) => page.locator('textarea').last();

export const flows: Flow[] = [
  {
    name: 'comments: a student comments and mentions a friend',
    async run(stage) {
      const {page, backend, start, shoot} = stage;
      const text = 'xie de hao @许多多 ';
      const written = () => backend.objects('Comment').filter(comment => comment.text === text);
      const draws = await watchDraws(page);
      await start();
      await signIn(stage);
      await openTalk(stage, ARTICLE, /^评论 \(/);
      await button(page, '发评论').click();
      await dismiss(page, '传说中的@功能');

      await draws.forget();
      await page.keyboard.type('xie de hao ');
      assert.ok((await draws.count('maxLength')) > 0);
      assert.equal(await draws.count('fetchFeedContentSimple'), 0);
      await page.getByLabel('提醒好友').last().click();
      await page.getByText('搜索更多用户').waitFor();
      await page.getByText('许多多', {exact: true}).last().click();
      await until(async () => (await field(stage).inputValue()) === text, 'the friend is mentioned');
      await page.getByText('同时转发到我的动态').last().click();
      await shoot('written');

      const publish = button(page, '发布').last();
      await failFirst(
        stage,
        () => publish.click(),
        () => spinner(stage).isVisible(),
      );
      assert.equal(await field(stage).inputValue(), text);
      assert.equal(written().length, 0);
      assert.equal(await page.getByText('评论成功').count(), 0);

      backend.answer({func: 'wexaPostComment', delay: 2000, times: 1});
      await publish.click();
      await publish.dispatchEvent('click');
      await shoot('publishing');
      await page.getByText('评论成功').waitFor();
      await until(async () => (await field(stage).inputValue()) === '', 'the field is empty again');
      await publish.waitFor({state: 'hidden'});
      assert.deepEqual(
        written().map(({atUsers}) => (atUsers as {nickname: string}[]).map(({nickname}) => nickname)),
        [['许多多']],
      );
      await page.getByText('@许多多').waitFor();
      await shoot('published');
    },
  },
];
