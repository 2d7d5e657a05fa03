import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {
  backendDrafts,
  body,
  editor,
  openDrafts,
  openNewArticle,
  publishedFeed,
  publishedHtml,
  SAMPLE_TEXT,
  startWithoutDrafts,
  write,
} from '../editorSteps';
import {type Flow, LARGE_PHONE, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  choosePhoto,
  chooseTargets,
  focusOn,
  mineTab,
  openArticleMenu,
  openDiscoveryTab,
  openScene,
  PASSWORD,
  restart,
  signIn,
  signInButton,
  submitLogin,
} from '../steps';

/** If the page asks which version of the text to use, chooses the one on this device. */
const dismissConflict = async (page: Page) => {
  if (
    await page
      .getByText('使用当前内容', {exact: true})
      .isVisible()
      .catch(() => false)
  )
    await page.getByText('使用当前内容', {exact: true}).click();
};

/**
 * Types without a pause for `time` milliseconds, then prevents the page from saving when it closes, as if its process
 * were killed. Returns the text as it was 1.5 seconds before the end.
 */
async function writeUntilKilled(page: Page, mark: string, time: number): Promise<string> {
  await focusOn(body(page));
  await page.keyboard.insertText(mark);
  const written = [{at: Date.now(), text: mark}];
  const end = Date.now() + time;
  while (Date.now() < end) {
    const {text} = written.at(-1)!;
    const sign = SAMPLE_TEXT[text.length % SAMPLE_TEXT.length];
    await page.keyboard.insertText(sign);
    written.push({at: Date.now(), text: text + sign});
    await page.waitForTimeout(25);
  }
  const killed = Date.now();
  // a process that is killed gets no event in which it could save
  await page.evaluate(() => addEventListener('visibilitychange', event => event.stopImmediatePropagation(), true));
  return written.findLast(({at}) => at < killed - 1500)?.text ?? '';
}

async function openEdit(page: Page) {
  await openArticleMenu(page);
  await page.getByText('编辑文章').click();
  await body(page).getByText(SAMPLE_TEXT.slice(0, 8)).waitFor();
}

export const flows: Flow[] = [
  {
    name: 'publish: a private article stays private and unchanged when it is saved again',
    async run(testbed) {
      const {page} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await openNewArticle(page);
      await write(page, '桂花', `${SAMPLE_TEXT}。'一'`);
      await chooseTargets(page);
      testbed.backend.answer({func: 'wexaPostFeed', error: {code: 1, message: 'refused'}, times: 1});
      await page.getByText('私密保存').click();
      await page.getByText('私密保存失败').waitFor();
      await page.getByText('私密保存失败').waitFor({state: 'detached'});
      await page.getByText('私密保存').click();
      await page.getByText('私密保存成功').waitFor();
      await page.getByText('立即体验').click();
      const before = publishedHtml(testbed, '桂花');
      assert.equal(publishedFeed(testbed, '桂花').privacy, true);
      for (let times = 0; times < 3; times += 1) {
        await openEdit(page);
        await button(page, '发布').last().click();
        // only the visible match: the page of the previous round is still open below
        await page.getByText('保存修改').filter({visible: true}).click();
        await page.getByText('私密保存成功').waitFor();
        await page.getByText('私密保存成功').waitFor({state: 'detached'});
      }
      assert.equal(publishedHtml(testbed, '桂花'), before);
      assert.deepEqual(backendDrafts(testbed), []);
      await testbed.shoot('private');
      // one step back also closes the editors and the older copies of the article's page
      await page.goBack();
      await mineTab(page).click();
      await until(async () => !(await page.locator('iframe').count()), 'no editor is still mounted');
    },
  },
  {
    name: 'publish saves a draft once, also after the backend was slow, refused or was down',
    async run(testbed) {
      const {page, backend, context} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await openNewArticle(page);
      const func = 'wexaPostFeedDraft';
      backend.answer({func, delay: 2000, times: 1});
      await write(page, '慢', '第一句');
      await page.getByText('正在保存中...').waitFor();
      await page.keyboard.insertText('第二句');
      await page.getByText('保存成功').waitFor();
      await until(() => backendDrafts(testbed).join().includes('第一句第二句'), 'both sentences are saved');
      assert.equal(backendDrafts(testbed).length, 1);

      backend.answer({func, error: {code: 1, message: 'refused'}, times: 1});
      await page.keyboard.insertText('第三句');
      await page.getByText('保存失败').waitFor();
      await context.route(API_URL_PATTERN, route => route.abort());
      await page.keyboard.insertText('第四句');
      await page.getByText('保存失败').waitFor({state: 'detached'});
      await page.getByText('保存失败').waitFor();
      await button(page, '返回').last().click();
      await body(page).waitFor({state: 'detached'});
      await context.unroute(API_URL_PATTERN);

      await openNewArticle(page);
      await openDrafts(page);
      await page.getByText(/第四句/).click();
      await dismissConflict(page);
      await body(page).getByText('第四句').waitFor();
      await page.keyboard.press('Tab');
      await focusOn(body(page));
      await page.keyboard.press('End');
      await page.keyboard.insertText('完');
      await page.getByText('保存成功').waitFor();
      assert.equal(backendDrafts(testbed).length, 1);
      assert.match(backendDrafts(testbed)[0], /第四句/);
    },
  },
  {
    name: 'publish: a page that is killed loses no more than the last 1.5 seconds of writing',
    async run(testbed) {
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await restart(testbed, true);
      const {page} = testbed;
      const kept: string[] = [];
      for (let round = 0; round < 5; round += 1) {
        await openNewArticle(page);
        const mark = `第${round}篇`;
        if (round % 2) {
          // pause, so that the first draft is being saved, or has been saved, when the next words are written
          await focusOn(body(page));
          await page.keyboard.insertText('先');
          await page.waitForTimeout(1500 + round * 60);
        }
        kept.push(await writeUntilKilled(page, mark, 2500 + Math.random() * 3000));
        await testbed.start();
        await page.waitForTimeout(Math.random() * 600);
      }
      const isThere = (text: string) => backendDrafts(testbed).some(draft => draft.includes(text));
      await until(
        () => kept.every(isThere),
        'the backend has a draft of each text, at most its last words missing',
      ).catch(error => {
        console.log(kept, backendDrafts(testbed));
        throw error;
      });
      for (const [round, text] of kept.entries()) {
        assert.ok(text.length > 4, 'enough text was written to notice a loss');
        assert.equal(
          backendDrafts(testbed).filter(draft => draft.includes(`第${round}篇`)).length,
          1,
          `text ${round} has exactly one draft`,
        );
      }
    },
  },
  {
    name: 'publish warns that another user edits the article, and offers the draft of another device',
    async run(testbed) {
      const {page, backend} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      const id = feedId('外婆的秤');
      backend.answer({func: 'wexaGetFeedLock', answer: {somebody: 1}, times: 1});
      await openNewArticle(page, {
        operType: 'update',
        feedId: id,
        defaultTitle: '外婆的秤',
        defaultContent: SAMPLE_TEXT,
      });
      await page.getByText(/当前文章正在被他人编辑/).waitFor();
      await testbed.shoot('locked');
      await button(page, '退出编辑').click();
      await body(page).waitFor({state: 'detached'});
      const lockTypes = () =>
        backend
          .calls()
          .filter(({func}) => func === 'wexaHandleFeedLock')
          .map(({params}) => (params as {lockType: string}).lockType);
      await until(() => lockTypes().join() === 'lock,unlock', 'the lock is released');
      assert.deepEqual(backendDrafts(testbed), []);

      await openNewArticle(page);
      await write(page, '两地', '这里写的');
      await page.getByText('保存成功').waitFor();
      backend.answer({func: 'wexaPostFeedDraft', error: {code: 1, message: 'refused'}});
      await page.keyboard.insertText('新句子');
      await page.getByText('保存失败').waitFor();
      const {draft} = backend.objects('Status').find(({type}) => type === 'postFeedDraft') as any;
      const text = backend.objects('Article').find(({objectId}) => objectId === draft) as any;
      backend.setObjects('Article', [
        {...text, content: '那里写的', updatedAt: new Date(Date.now() + 1000).toISOString()},
      ]);
      await openDrafts(page);
      await page
        .getByText(/新句子/)
        .last()
        .click();
      await page.getByText('检测到云端有更新版本的草稿').waitFor();
      await button(page, '从云端同步').click();
      await body(page).getByText('那里写的').waitFor();
    },
  },
  {
    name: 'publish offers a correction that another user made in the meantime, and ends the warning for other editors',
    async run(testbed) {
      const {page, backend} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      const id = feedId('外婆的秤');
      await openScene(page, 'FEED_DETAIL', {feedId: id, feedType: 'article'});
      // a guide shows over the first article that a user opens
      await page.getByText('立即体验').click();
      await openArticleMenu(page);
      await page.getByText('编辑文章').click();
      await body(page).waitFor();
      const isLocked = () => backend.objects('FeedLock').some(({feed}) => feed === id);
      await until(isLocked, 'other editors are warned');
      await focusOn(body(page));
      await page.keyboard.press('Control+End');
      await page.keyboard.insertText('她的修改');
      await page.getByText('保存成功').waitFor();
      const {article} = publishedFeed(testbed, '外婆的秤');
      const text = backend.objects('Article').find(({objectId}) => objectId === article) as any;
      backend.setObjects('Article', [{...text, objectId: 'corrected', content: `<p>${SAMPLE_TEXT}更正</p>`}]);
      backend.setObjects('Feed', [{objectId: id, article: 'corrected'}]);

      await button(page, '发布').last().click();
      await page.getByText('保存修改').click();
      await button(page, '从云端同步').waitFor();
      await testbed.shoot('corrected');
      await button(page, '从云端同步').click();
      await body(page).getByText('更正').waitFor();
      await testbed.shoot('taken');
      await focusOn(body(page));
      await page.keyboard.press('Control+End');
      await page.keyboard.insertText('又改');
      await page.getByText('保存成功').waitFor();
      backend.setObjects('Article', [{...text, objectId: 'again', content: `<p>${SAMPLE_TEXT}再更正</p>`}]);
      backend.setObjects('Feed', [{objectId: id, article: 'again'}]);
      await button(page, '发布').last().click();
      await page.getByText('保存修改').click();
      await button(page, '使用当前内容').click();
      await until(() => publishedHtml(testbed, '外婆的秤').includes('又改'), 'the author’s own text is published');
      await until(() => !isLocked(), 'other editors are no longer warned, although the editor is still open below');
      await page.getByText('保存修改').waitFor({state: 'hidden'});
      await testbed.shoot('published');
      // go back to the editor, past the article and the page for its tags
      await page.evaluate(() => (globalThis as any).router.pop({popActionName: 'PUBLISH_ARTICLE'}));
      await until(isLocked, 'other editors are warned again after a return to the editor');
    },
  },
  {
    name: 'publish sends one draft for a text that was written offline in a page that was killed',
    async run(testbed) {
      const {page, context} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await restart(testbed, true);
      await openNewArticle(page);
      await context.route(API_URL_PATTERN, route => route.abort());
      const text = await writeUntilKilled(page, '离线写的', 2500);
      await testbed.start();
      await openNewArticle(page);
      await openDrafts(page);
      await page.getByText('仅本地保存').waitFor();
      assert.equal(await page.getByText(/离线写的/).count(), 1);
      await context.unroute(API_URL_PATTERN);
      await testbed.start();
      await until(() => backendDrafts(testbed).length, 'the draft is sent');
      await testbed.start();
      await openNewArticle(page);
      await openDrafts(page);
      await page.getByText('已同步至云端').waitFor();
      assert.deepEqual([await page.getByText(/离线写的/).count(), backendDrafts(testbed).length], [1, 1]);
      assert.ok(backendDrafts(testbed)[0].includes(text));
    },
  },
  {
    name: 'publish keeps the last words of a page that closed in Safari before the database had them',
    async run(testbed) {
      const {page} = testbed;
      await page.addInitScript(() => Object.defineProperty(navigator, 'vendor', {value: 'Apple Computer, Inc.'}));
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await restart(testbed, true);
      await openNewArticle(page);
      await write(page, '铃', '上课铃响了');
      await page.getByText('保存成功').waitFor();
      await page.evaluate(() => {
        IDBDatabase.prototype.transaction = () => {
          throw new DOMException('busy', 'InvalidStateError');
        };
      });
      await page.keyboard.insertText('，我还在写');
      await page.getByText('输入中...').waitFor();
      await testbed.start();
      await openNewArticle(page);
      await openDrafts(page);
      await page.getByText('上课铃响了，我还在写').waitFor();
    },
  },
  {
    name: 'publish hands in homework, then makes it public',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      // a guide shows over the first article that a user opens
      await openScene(page, 'FEED_DETAIL', {feedId: feedId('外婆的秤'), feedType: 'article'});
      await page.getByText('立即体验').click();
      await openNewArticle(page);
      await write(page, '作业', SAMPLE_TEXT);
      await chooseTargets(page);
      await page.getByText('交作业到班级').click();
      await page.getByText('#初中2班').click();
      await button(page, '选择').click();
      await button(page, '完成').last().click();
      await until(() => publishedFeed(testbed, '作业'), 'the homework is handed in');
      await page.getByText('交完作业啦').waitFor();
      await testbed.shoot('homework');
      assert.match(publishedFeed(testbed, '作业').ctrbTags.join(), /classSite:homework/);
      assert.equal(publishedFeed(testbed, '作业').privacy, true);
      await page.getByText('去公开发布').click();
      await button(page, '完成').last().click();
      await until(() => !publishedFeed(testbed, '作业').privacy, 'the homework is public');
    },
  },
  {
    name: 'publish: a teacher publishes a notice and an activity',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, url} = testbed;
      await startWithoutDrafts(testbed);
      await mineTab(page).click();
      await signInButton(page).click();
      await submitLogin(page, PASSWORD, '13800000002');
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      await openNewArticle(page, {category: 'noticeFeed'});
      await write(page, '带伞', SAMPLE_TEXT);
      await button(page, '发布').last().click();
      await page.getByRole('checkbox', {name: '纸鹤中学初中2班'}).click();
      await button(page, '完成').click();
      await page.getByText(/发布成功/).waitFor();
      assert.equal(publishedFeed(testbed, '带伞').category, 'noticeFeed');

      // a guide shows over the first article that a user opens
      await page.getByText('立即体验').click();
      await openNewArticle(page, {category: 'activityFeed'});
      const photo = await fetch(`${url}/pictures/cover/spring.png`);
      const buffer = Buffer.from(await photo.arrayBuffer());
      // a page that has just opened ignores presses for a moment
      await until(async () => {
        await editor(page).getByRole('button', {name: '添加封面'}).click();
        await page.waitForTimeout(400);
        return page.getByText('从相册选取').isVisible();
      }, 'the menu for choosing a cover is open');
      const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('从相册选取').click()]);
      await chooser.setFiles({name: 'photo.png', mimeType: 'image/png', buffer});
      await write(page, '写一场雨', SAMPLE_TEXT);
      // the last match, because on a busy machine the page below can still show the same message
      await page.getByText('保存成功').last().waitFor();
      await button(page, '发布').last().click();
      await page.getByText('请先选择').click();
      await page.getByText('长文征稿').last().click();
      await page.getByRole('checkbox', {name: '成长习作'}).click();
      await button(page, '完成').last().click();
      await until(() => publishedFeed(testbed, '写一场雨')?.relatedActivity, 'the activity is published');
      await page.waitForTimeout(1000);
      await testbed.shoot('activity');
      assert.deepEqual(backendDrafts(testbed), []);
    },
  },
  {
    name: 'publish: an article with a cover, a heading, a list and a picture goes to a plate and a column',
    async run(testbed) {
      const {page, backend} = testbed;
      const tool = (name: string) => editor(page).getByRole('button', {name, exact: true});
      const {keyboard} = page;
      const lines = async (...texts: string[]) => {
        for (const text of texts) {
          await keyboard.type(text);
          await keyboard.press('Enter');
        }
      };
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await openNewArticle(page);
      await choosePhoto(testbed, tool('添加封面'));
      await write(page, '枇杷树下', '树是外公种的，他走以后每年五月还是挂满了果子。');
      await keyboard.press('Enter');
      await tool('标题').click();
      await lines('树下的黄昏');
      await tool('列表').click();
      await lines('一把竹椅', '一只黄猫', '');
      await choosePhoto(testbed, tool('插入图片'));
      await body(page).locator('img:not(.waiting)').waitFor();
      // the caret is behind the picture
      await keyboard.insertText('树还在');
      await page.getByText('保存成功').waitFor();
      await chooseTargets(page);
      await page.getByText('投稿到社区').click();
      await page.getByText('#抽屉里的小诗').click();
      await button(page, '选择').click();
      await page.getByText('完成', {exact: true}).last().click();
      await page.getByText(/^发布成功/).waitFor();

      const published = publishedFeed(testbed, '枇杷树下');
      const kinds = published.ctrbTags.map((tag: string) => tag.split('_')[0]);
      assert.deepEqual(kinds.sort(), ['interest', 'plate']);
      assert.match(published.cover, /^http/);
      assert.match(
        publishedHtml(testbed, '枇杷树下') ?? '',
        /<h\d>树下的黄昏<\/h\d>.*<li>一把竹椅<\/li>.*<img .*树还在/s,
      );
      assert.deepEqual(backendDrafts(testbed), []);
      assert.equal(backend.calls().filter(({func}) => func === 'wexaPostFeed').length, 1);
      await page.getByText('立即体验').click();
      await page.locator('iframe').last().contentFrame().getByText('一只黄猫').waitFor();
      await openDiscoveryTab(testbed);
      await page.getByText('枇杷树下').first().waitFor();
      await testbed.shoot('found');
    },
  },
  {
    name: 'publish keeps pictures that could not be uploaded, and uploads them later',
    async run(testbed) {
      const {page, context} = testbed;
      const uploads = /fileTokens/;
      const tool = (name: string) => editor(page).getByRole('button', {name, exact: true});
      const inText = () => body(page).locator('img');
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await restart(testbed, true);
      await context.route(uploads, route => route.abort());
      await openNewArticle(page);
      await choosePhoto(testbed, tool('添加封面'));
      await write(page, '枇杷树下', SAMPLE_TEXT);
      await choosePhoto(testbed, tool('插入图片'));
      await page.getByText('网络错误').waitFor();
      await inText().waitFor();
      await testbed.shoot('waiting');
      await page.getByText('保存成功').waitFor();
      await chooseTargets(page);
      await page.getByText('私密保存').click();
      await page.getByText('请上传封面图').waitFor();
      assert.equal(publishedFeed(testbed, '枇杷树下')?.privacy, undefined);

      await testbed.start();
      await openNewArticle(page);
      await openDrafts(page);
      await testbed.shoot('draft');
      await page.getByText('枇杷树下').click();
      await until(() => inText().evaluate((picture: any) => picture.naturalWidth > 0), 'the picture shows again');
      await page.getByLabel('更多').last().click();
      await page.getByText('预览文章').click();
      await page.getByText('预览文章').last().waitFor();
      await page.waitForTimeout(1000);
      await testbed.shoot('preview');
      await page.goBack();
      await context.unroute(uploads);
      // the article's tags are chosen already
      await button(page, '发布').last().click();
      await page.getByText('私密保存').click();
      await page.getByText('私密保存成功').waitFor();
      assert.match(publishedFeed(testbed, '枇杷树下').cover, /^http/);
      assert.match(publishedHtml(testbed, '枇杷树下') ?? '', /<img src="http/);
    },
  },
];
