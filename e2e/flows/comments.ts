import assert from 'node:assert/strict';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {recordRenders} from '../renders';
import {
  API_URL_PATTERN,
  button,
  clearField,
  FAILURES,
  focusOn,
  middleOf,
  mineTab,
  openScene,
  PASSWORD,
  restart,
  STUDENT,
  signIn,
  signInButton,
  submitLogin,
  tapTwice,
} from '../steps';

const ARTICLE = '批改四十五本作文的晚上';
const REVIEWED = '第十七路公交车';
const QUESTION = '老师，第三十一本是不是我的？';
const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};

/** Opens an article and goes to its reviews or comments. */
async function openTalk({page}: Testbed, title: string, section: RegExp) {
  await openScene(page, 'FEED_DETAIL', {feedId: feedId(title), feedType: 'article'});
  await page.getByText('立即体验').click();
  await page.getByText(section).click();
}

/** Presses while requests fail. The page shows no message, so the end of the spinner tells that an attempt is over. */
async function failFirst({page}: Testbed, press: () => Promise<unknown>, isBusy: () => Promise<boolean>) {
  for (const {answer} of FAILURES) {
    await page.route(API_URL_PATTERN, answer);
    await press();
    await until(async () => !(await isBusy()), 'the spinner has disappeared');
    await page.unroute(API_URL_PATTERN);
  }
}

const spinner = ({page}: Testbed) => page.getByRole('progressbar');
const field = ({page}: Testbed) => page.locator('textarea').last();

export const flows: Flow[] = [
  {
    name: 'comments: a student comments and mentions a friend',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const text = 'xie de hao @许多多 ';
      const written = () => backend.objects('Comment').filter(comment => comment.text === text);
      const renders = await recordRenders(page);
      await start();
      await signIn(testbed);
      await openTalk(testbed, ARTICLE, /^评论 \(/);
      await button(page, '发评论').click();
      await page.locator('textarea:focus').waitFor();

      await renders.forget();
      await page.keyboard.type('xie de hao ');
      assert.ok((await renders.renderedValues('maxLength')).length);
      assert.deepEqual(await renders.renderedValues('fetchFeedContentSimple', 'feedId'), []);
      await page.getByLabel('提醒好友').last().click();
      await page.getByText('搜索更多用户').click();
      await page.getByText('在上方输入关键词开始搜索').waitFor();
      await page.goBack();
      await page.getByText('在上方输入关键词开始搜索').waitFor({state: 'detached'});
      await page.getByText('许多多', {exact: true}).last().click();
      await until(async () => (await field(testbed).inputValue()) === text, 'the friend is mentioned');
      await page.getByText('同时转发到我的动态').last().click();
      await shoot('written');

      const publish = button(page, '发布').last();
      await failFirst(
        testbed,
        () => publish.click(),
        () => spinner(testbed).isVisible(),
      );
      assert.equal(await field(testbed).inputValue(), text);
      assert.equal(written().length, 0);
      assert.equal(await page.getByText('评论成功').count(), 0);

      backend.answer({func: 'wexaPostComment', delay: 2000, times: 1});
      await publish.click();
      await publish.dispatchEvent('click');
      await shoot('publishing');
      await page.getByText('评论成功').waitFor();
      await until(async () => (await field(testbed).inputValue()) === '', 'the field is empty again');
      await publish.waitFor({state: 'hidden'});
      assert.deepEqual(
        written().map(({atUsers}) => (atUsers as {nickname: string}[]).map(({nickname}) => nickname)),
        [['许多多']],
      );
      await page.getByText('@许多多').waitFor();
      await shoot('published');
    },
  },
  {
    name: 'comments: a student likes a comment, replies, copies and deletes',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const question = backend.objects('Comment').find(({text}) => text === QUESTION)!;
      const answers = () => backend.objects('Comment').filter(({text}) => text === 'wo ye cai shi ta');
      const renders = await recordRenders(page);
      await start();
      await signIn(testbed);
      await openTalk(testbed, ARTICLE, /^评论 \(/);

      const like = page.getByLabel('喜欢 0', {exact: true}).first();
      const liked = page.getByLabel('取消喜欢 1', {exact: true});
      for (const {answer} of FAILURES) {
        await page.route(API_URL_PATTERN, answer);
        await like.click();
        await liked.waitFor({state: 'detached'});
        await page.unroute(API_URL_PATTERN);
      }
      const likes = backend.objects('Like').length;
      await renders.forget();
      await like.click();
      await until(() => backend.objects('Like').length === likes + 1, 'the backend has stored the like');
      await liked.waitFor();
      const renderedIds = () => renders.renderedValues('moreCommentFlag', 'id');
      await until(async () => (await renderedIds()).length, 'the liked comment has rendered again');
      assert.deepEqual(await renderedIds(), [question.objectId]);

      await page.getByText('我猜是苏木槿，她家有猫。').click();
      await button(page, '复制').click();
      await page.getByText('内容已复制到剪贴板').waitFor();
      assert.equal(await page.evaluate(() => navigator.clipboard.readText()), '我猜是苏木槿，她家有猫。');
      await page.getByText('我猜是苏木槿，她家有猫。').click();
      await shoot('sheet');
      await button(page, '回复').last().click();
      await page.getByPlaceholder('回复 唐果').click();
      await page.keyboard.type('wo ye cai shi ta');
      // the second tap must not hit the tool bar, which appears when the comment box closes
      await tapTwice(page, await middleOf(button(page, '发布').last()));
      await until(() => answers().length === 1, 'the backend has stored the reply');
      assert.equal(answers()[0].parentId, question.objectId);
      assert.equal(answers()[0].replyTo, idFromName('唐果'));

      await page.getByText('查看更多回复').first().click();
      const own = page.getByText('wo ye cai shi ta').last();
      const remove = async () => {
        await own.click();
        await button(page, '删除').click();
        await button(page, '确定').click();
      };
      backend.answer({func: 'wexaDeleteComment', error: {code: 403, message: 'refused'}, times: 1});
      await remove();
      await until(
        () => backend.calls().some(({func}) => func === 'wexaDeleteComment'),
        'the client has requested the deletion',
      );
      await shoot('replies');
      assert.equal(await own.isVisible(), true);
      await remove();
      await own.waitFor({state: 'detached'});
      assert.equal(answers().length, 0);
    },
  },
  {
    name: 'comments: the page of a comment closes when the comment is deleted, but not when deleting fails',
    async run(testbed) {
      const {page, backend, start} = testbed;
      await start();
      await signIn(testbed);
      const mine = backend
        .objects('Comment')
        .find(({creator, parentType}) => creator === idFromName(STUDENT.nickname) && parentType === 'feed')!;
      await openScene(page, 'COMMENT_DETAIL', {id: mine.objectId});
      const title = page.getByText('评论详情');
      const remove = async () => {
        await page.getByText(String(mine.text)).last().click();
        await button(page, '删除').click();
        await button(page, '确定').click();
      };
      backend.answer({func: 'wexaDeleteComment', error: {code: 403, message: 'refused'}, times: 1});
      await remove();
      await remove();
      await title.waitFor({state: 'detached'});
      assert.equal(backend.calls().filter(({func}) => func === 'wexaDeleteComment').length, 2);
      await openScene(page, 'COMMENT_DETAIL', {id: mine.objectId});
      await page.getByText('该评论已被删除').waitFor();
      await title.waitFor({state: 'detached'});
    },
  },
  {
    name: 'comments: a teacher writes a review with stars and changes its text',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const text = 'shi yi zhan, yi zhan yi ge ren';
      // a review without `article` is only a draft
      const reviews = () =>
        backend
          .objects('Review')
          .filter(
            ({parent, creator, article}) =>
              parent === feedId(REVIEWED) && creator === idFromName(TEACHER.nickname) && article,
          );
      const textOf = (article: unknown) =>
        backend.objects('Article').find(({objectId}) => objectId === article)?.content;
      await start();
      await mineTab(page).click();
      await signInButton(page).click();
      await submitLogin(page, PASSWORD, TEACHER.phone);
      await page.getByText(TEACHER.nickname, {exact: true}).last().waitFor();
      await openTalk(testbed, REVIEWED, /^点评 \(/);
      await button(page, '写点评').click();
      const send = () => button(page, '发布').last().click();
      await send();
      await page.getByText('请对文章进行评星').waitFor();
      await page.getByLabel('4星').click();
      await field(testbed).fill(text);
      for (const {answer, toast} of FAILURES) {
        await page.route(API_URL_PATTERN, answer);
        await send();
        await page.getByText(toast('点评失败')).waitFor();
        await page.unroute(API_URL_PATTERN);
        await page.getByText(toast('点评失败')).waitFor({state: 'detached'});
      }
      assert.equal(reviews().length, 0);
      await shoot('refused');

      // an unsent review is restored
      await page.getByText('取消', {exact: true}).last().click();
      assert.equal(await page.getByText('我的点评').count(), 0);
      await button(page, '写点评').click();
      await until(async () => (await field(testbed).inputValue()) === text, 'the unsent text is restored');
      assert.equal(await page.getByLabel('4星').getAttribute('aria-checked'), 'true');
      backend.answer({func: 'wexaPostReview', delay: 2000, times: 1});
      await send();
      await page.getByText('点评成功！').waitFor();
      await page.getByText('我的点评').waitFor();
      assert.deepEqual(
        reviews().map(({score, article}) => [score, textOf(article)]),
        [[4, text]],
      );

      await page.getByText('我的点评').click();
      await button(page, '修改点评').click();
      const star = page.getByLabel('1星');
      // wait until the page has slid in
      await star.hover();
      await star.click({force: true});
      await field(testbed).fill(`${text}!`);
      await send();
      await page.getByText('修改成功！').waitFor();
      await page.getByText('我的点评').waitFor();
      await shoot('changed');
      assert.deepEqual(
        reviews().map(({score, article}) => [score, textOf(article)]),
        [[4, `${text}!`]],
      );
    },
  },
  {
    name: 'comments: an unsent review is restored, also after a restart',
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await signIn(testbed, TEACHER);
      const write = async () => {
        await button(page, '写点评').click();
        await page.getByPlaceholder('请输入点评').waitFor();
      };
      const cancel = async () => {
        await page.getByText('取消', {exact: true}).last().click();
        await page.getByPlaceholder('请输入点评').waitFor({state: 'detached'});
      };
      const stars = () => page.getByLabel('3星').last().getAttribute('aria-checked');
      const holds = (text: string) =>
        until(async () => (await field(testbed).inputValue()) === text, `the field contains "${text}"`);
      await openTalk(testbed, REVIEWED, /^点评 \(/);
      await write();
      await page.getByLabel('3星').click();
      await cancel();
      await write();
      assert.equal(await stars(), 'true');

      await focusOn(field(testbed));
      await page.keyboard.type('di yi zhan\n');
      const keys = await page.context().newCDPSession(page);
      await keys.send('Input.imeSetComposition', {text: 'hao', selectionStart: 3, selectionEnd: 3});
      // leave the page during a composition: the typed letters must not be lost
      await page.goBack();
      await page.getByPlaceholder('请输入点评').waitFor({state: 'detached'});
      await write();
      await holds('di yi zhan\nhao');
      await focusOn(field(testbed));
      await page.keyboard.press('Control+End');
      await page.keyboard.type('!');
      await page.waitForTimeout(1500);

      await restart(testbed, true);
      await mineTab(page).click();
      await page.getByText('我的草稿').click();
      await page.getByText(/di yi zhan/).waitFor();
      await shoot('draft');
      await page.getByText(/di yi zhan/).click();
      await page.getByText(/^点评 \(/).click();
      await write();
      await holds('di yi zhan\nhao!');
      assert.equal(await stars(), 'true');
      await clearField(field(testbed));
      await cancel();
      await write();
      assert.deepEqual([await field(testbed).inputValue(), await stars()], ['', 'false']);
    },
  },
  {
    name: 'comments: the author chooses between his unsent review and a newer one from the backend',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const title = '外婆的秤';
      await start();
      await signIn(testbed, TEACHER);
      await openTalk(testbed, title, /^点评 \(/);
      const change = async () => {
        await page.getByText('我的点评').click();
        await button(page, '修改点评').click();
      };
      await change();
      await page.getByPlaceholder('请输入点评').fill('yi ban');
      await page.getByText('取消', {exact: true}).last().click();
      await page.getByPlaceholder('请输入点评').waitFor({state: 'detached'});

      const {article} = backend
        .objects('Review')
        .find(({parent, creator}) => parent === feedId(title) && creator === idFromName(TEACHER.nickname))!;
      const text = backend.objects('Article').find(({objectId}) => objectId === article)!;
      backend.setObjects('Article', [{...text, content: 'shou ji shang xie de'}]);
      const question = page.getByText('检测到云端有更新版本的点评');
      await change();
      await question.waitFor();
      await shoot('asked');
      await page.goBack();
      await page.getByText('写点评', {exact: true}).waitFor({state: 'detached'});
      await page.getByText('我的点评').waitFor();
      await change();
      await button(page, '使用当前内容').click();
      await until(async () => (await field(testbed).inputValue()) === 'yi ban', 'the field contains the unsent text');
      await page.getByText('取消', {exact: true}).last().click();
      await page.getByPlaceholder('请输入点评').waitFor({state: 'detached'});
      await change();
      await button(page, '从云端同步').click();
      await until(
        async () => (await field(testbed).inputValue()) === 'shou ji shang xie de',
        'the field contains the review from the backend',
      );
      await question.waitFor({state: 'detached'});
      await shoot('taken');
    },
  },
];
