import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  delayRequest,
  dismissHint,
  FAILURES,
  middleOf,
  openScene,
  STUDENT,
  signIn,
  tapTwice,
} from '../steps';
import {swipe} from './home';
import {signInWithoutBrowser} from './notices';

const ME = idFromName(STUDENT.nickname);
const TEACHER = '沈砚秋';

const shown = (page: Page, text: string) => page.getByText(text, {exact: true}).filter({visible: true}).last();
const field = (page: Page) => page.locator('textarea').last();
const callCount = ({backend}: Testbed, func: string) => backend.calls().filter(call => call.func === func).length;

/** An entry with several pages of comments. */
function entryWithComments({backend}: Testbed) {
  const comments = backend.objects('Comment').filter(({parentType}) => parentType === 'status');
  const {parentId} = comments[0];
  return {statusId: parentId, newest: comments.at(-1)?.text, oldest: comments[0].text, count: comments.length};
}

/** Waits until a call of `func` has ended, with or without a response. */
const callEnds = (page: Page, func: string) =>
  Promise.race([
    page.waitForEvent('requestfailed', request => request.url().endsWith(func)),
    page.waitForEvent('requestfinished', request => request.url().endsWith(func)),
  ]);

/** Presses while requests fail. Nothing may change, and the press must work again. */
async function whileFailing({page}: Testbed, press: () => Promise<unknown>, check: () => Promise<unknown>) {
  for (const {answer} of FAILURES) {
    await page.route(API_URL_PATTERN, answer);
    await press();
    await check();
    await page.unroute(API_URL_PATTERN);
  }
}

export const flows: Flow[] = [
  {
    name: 'entries: a notice leads to an entry, which the student likes, comments on and deletes',
    showsHints: true,
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const {objectId: id} = backend
        .objects('Status')
        .find(({inboxType, source, type}) => inboxType === 'timeline' && source === ME && type !== 'postFeed')!;
      const likes = () => backend.objects('Like').filter(({parent}) => parent === id).length;
      const talk = () => backend.objects('Comment').filter(({parentId}) => parentId === id);
      const call = await signInWithoutBrowser(testbed);
      const words = '这一句我抄在黑板上了';
      await call('wexaPostComment', {
        parentInfo: {id, type: 'status'},
        commentInfo: {text: words, abstract: words, parentType: 'status', atUsers: []},
      });

      await start();
      await signIn(testbed);
      await page.getByRole('tab', {name: '消息', exact: true}).click();
      await shown(page, '评论与回复').click();
      await page.route(API_URL_PATTERN, delayRequest);
      await page.getByText(words).click();
      await shown(page, '动态详情').waitFor();
      await shown(page, '1条评论').waitFor();
      await shown(page, words).waitFor();
      await page.unroute(API_URL_PATTERN);
      await shoot('open');

      const like = button(page, '喜欢').last();
      const before = callCount(testbed, 'wexaLikeTimeline');
      await whileFailing(
        testbed,
        () => Promise.all([callEnds(page, 'wexaLikeTimeline'), like.click()]),
        () => like.waitFor(),
      );
      assert.equal(callCount(testbed, 'wexaLikeTimeline'), before);
      backend.answer({func: 'wexaLikeTimeline', delay: 1000, times: 1});
      await tapTwice(page, await middleOf(like));
      await until(() => likes() === 1, 'the entry is liked');
      await like.waitFor({state: 'detached'});
      assert.equal(callCount(testbed, 'wexaLikeTimeline'), before + 1);

      await button(page, '回复').last().click();
      await dismissHint(page, '传说中的@功能');
      await page.getByPlaceholder(`回复 ${TEACHER}`).last().click();
      await page.keyboard.type('xie xie lao shi');
      const publish = button(page, '发布').last();
      await whileFailing(
        testbed,
        () => publish.click(),
        async () => {
          await page.getByRole('progressbar').waitFor({state: 'detached'});
          assert.equal(await field(page).inputValue(), 'xie xie lao shi');
        },
      );
      await tapTwice(page, await middleOf(publish));
      await shown(page, '2条评论').waitFor();
      await shown(page, 'xie xie lao shi').waitFor();
      assert.deepEqual(
        talk().map(({replyTo}) => replyTo),
        [undefined, idFromName(TEACHER)],
      );
      await shoot('answered');

      const remove = async () => {
        await page.getByLabel('更多').last().click();
        await button(page, '删除动态').click();
        await button(page, '确定').click();
      };
      backend.answer({func: 'wexaDeleteTimeline', error: {code: 403, message: 'refused'}, times: 1});
      await remove();
      await page.getByText('删除动态失败').waitFor();
      await shown(page, '2条评论').waitFor();
      await remove();
      await page.getByText('动态详情').waitFor({state: 'detached'});
      await openScene(page, 'TIME_LINE_DETAIL', {statusId: id});
      await page.getByText('内容已删除了').waitFor();
    },
  },
  {
    name: 'entries: a press or a pull repeats requests that failed',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, start, shoot} = testbed;
      const {statusId, newest, oldest, count} = entryWithComments(testbed);
      await start();
      await signIn(testbed);
      const load = () => openScene(page, 'TIME_LINE_DETAIL', {statusId});
      // each attempt opens one more page, and the previous ones stay in the document
      let covered = 0;
      await whileFailing(testbed, load, () => page.getByText('点击重新加载', {exact: true}).nth(covered++).waitFor());
      await shown(page, '点击重新加载').click();
      await shown(page, `${count}条评论`).waitFor();

      // the entry is cached now, so the page shows it, but without its comments
      await page.route(API_URL_PATTERN, route => route.abort());
      await load();
      await middleOf(shown(page, '点击重新加载'));
      await shown(page, String(count)).waitFor();
      await shoot('held');
      await shown(page, '点击重新加载').click();
      await middleOf(shown(page, '点击重新加载'));
      await page.unroute(API_URL_PATTERN);
      await swipe(page, [180, 300], [180, 620]);
      await shown(page, String(newest)).waitFor();

      // a refresh that fails must not remove anything
      await page.route(API_URL_PATTERN, route => route.abort());
      await swipe(page, [180, 300], [180, 620]);
      await page.getByRole('progressbar').waitFor({state: 'detached'});
      await shown(page, String(newest)).waitFor();
      await page.unroute(API_URL_PATTERN);

      await page.mouse.move(200, 500);
      await until(async () => {
        await page.mouse.wheel(0, 1500);
        return shown(page, String(oldest)).isVisible();
      }, 'the last comment shows');
    },
  },
  {
    name: 'entries: the lists of followed people and columns load page after page',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const follows = backend.objects('GroupFollow');
      const missing = backend
        .objects('Group')
        .filter(({subType}) => subType === 'interest')
        .filter(({objectId: group}) => !follows.some(follow => follow.user === ME && follow.group === group));
      backend.setObjects(
        'GroupFollow',
        missing.map(({objectId: group}, index) => ({
          objectId: `follow${index}`,
          group,
          user: ME,
          createdAt: `2020-01-${10 + index}T00:00:00.000Z`,
        })),
      );
      const last = backend.objects('GroupFollow').filter(({user}) => user === ME);
      assert.ok(last.length > 10, 'the user follows more columns than one page shows');
      await start();
      await signIn(testbed);

      const props = {title: '关注', userId: ME, activeUserId: ME};
      await whileFailing(
        testbed,
        () => openScene(page, 'MY_TIME_LINE', props),
        () => shown(page, '网络错误').waitFor(),
      );
      await shown(page, '点击重新加载').click();
      await shown(page, TEACHER).waitFor();
      // the retry has loaded the list of columns, too
      await page.getByRole('tab', {name: '专栏', exact: true}).last().click();
      await shown(page, '海边来信').waitFor();

      await page.mouse.move(180, 450);
      await page.route(API_URL_PATTERN, route => route.abort());
      const again = shown(page, '点击重新加载');
      await until(async () => {
        await page.mouse.wheel(0, 1500);
        return again.isVisible();
      }, 'the second page has failed to load');
      await page.unroute(API_URL_PATTERN);
      await again.click();
      const end = shown(page, '我是有底线的');
      await until(async () => {
        await page.mouse.wheel(0, 1500);
        return end.isVisible();
      }, 'the end of the list shows');
      await shoot('end');

      await button(page, '全部专栏').click();
      await button(page, '我加入的').last().click();
      await shown(page, '抽屉里的小诗').waitFor();
      assert.equal(await shown(page, '海边来信').count(), 0);

      // cached columns show even if the request fails
      await page.route(API_URL_PATTERN, route => route.abort());
      await openScene(page, 'MY_TIME_LINE', props);
      await shown(page, '网络错误').waitFor();
      await page.getByRole('tab', {name: '专栏', exact: true}).last().click();
      await shown(page, '海边来信').waitFor();
      await until(async () => {
        await page.mouse.wheel(0, 1500);
        return again.isVisible();
      }, 'the list says that it could not be loaded');
      await again.click();
      await page.getByRole('progressbar').waitFor({state: 'detached'});
      await page.unroute(API_URL_PATTERN);
      // presses are ignored while the previous request is pending
      await until(async () => {
        if (!(await again.isVisible())) return true;
        await again.click({timeout: 1000}).catch(() => undefined);
        return false;
      }, 'the list continues to load');
      await shown(page, '海边来信').waitFor();
    },
  },
  {
    name: 'entries: a student unfollows one community, and stays in the others',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      await start();
      await signIn(testbed);
      const mine = () => backend.objects('GroupFollow').filter(({user}) => user === ME).length;
      const before = mine();
      await openScene(page, 'MY_FOCUS_COMMUNITY', {userId: ME, activeUserId: ME});
      await shown(page, '关注的社区').waitFor();
      const leave = button(page, '已关注').nth(1);
      await leave.waitFor();
      await shoot('all');
      // the list also shows the student's classes and own school, but only followed communities have this button
      assert.equal(await button(page, '已关注').count(), before);
      const rows = await button(page, '已关注').count();
      await whileFailing(
        testbed,
        () => leave.click(),
        async () => {
          await page.getByRole('progressbar').waitFor({state: 'detached'});
          assert.equal(await button(page, '已关注').count(), rows);
        },
      );
      await tapTwice(page, await middleOf(leave));
      await page.getByText('取消关注成功').waitFor();
      await until(
        async () => (await button(page, '已关注').count()) === rows - 1,
        'the community’s row has disappeared',
      );
      assert.equal(mine(), before - 1);
    },
  },
];
