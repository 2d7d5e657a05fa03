import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {
  backendDrafts,
  body,
  cancelComposition,
  openDrafts,
  openNewArticle,
  publishedHtml,
  SAMPLE_TEXT,
  startWithoutDrafts,
  typeWithIme,
  write,
} from '../editorSteps';
import {type Flow, until} from '../flow';
import {button, chooseTargets, focusOn, holdRequests, openScene, signIn} from '../steps';

/** Types a word as Chinese keyboards do: the word replaces the letters that were typed first. */
async function chooseWord(page: Page, letters: string, word: string) {
  const keys = await page.context().newCDPSession(page);
  await typeWithIme(keys, letters);
  await keys.send('Input.insertText', {text: word});
  await keys.detach();
}

export const flows: Flow[] = [
  {
    name: 'writing: a word is saved while it is still in composition',
    async run(testbed) {
      const {page} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await openNewArticle(page);
      await write(page, '雨', `${SAMPLE_TEXT} rain`);
      await page.getByText('保存成功').waitFor();
      await button(page, '返回').last().click();
      await body(page).waitFor({state: 'detached'});

      const keys = await page.context().newCDPSession(page);
      const addWord = async (word: string) => {
        await focusOn(body(page));
        await page.keyboard.press('End');
        await typeWithIme(keys, word);
      };
      const openDraft = async () => {
        await openNewArticle(page);
        await openDrafts(page);
        await page.getByText(/rain/).last().click();
        await body(page).getByText(/rain/).waitFor();
      };
      await openDraft();
      await addWord('drop');
      // unlike a press, this doesn't end the composition
      await page.goBack();
      await body(page).waitFor({state: 'detached'});
      await until(() => backendDrafts(testbed)[0].includes('raindrop'), 'the word is saved with the draft');

      await openDraft();
      await addWord('s');
      await until(() => backendDrafts(testbed)[0].includes('raindrops'), 'the word is saved while the author pauses');
      await cancelComposition(keys);
      await until(
        () => !backendDrafts(testbed)[0].includes('raindrops'),
        'the word is removed after its composition was cancelled',
      );

      await page.keyboard.insertText('s');
      await page.getByText('输入中...').waitFor();
      await page.reload();
      await until(
        () => backendDrafts(testbed)[0].includes('raindrops'),
        'the letter that was typed just before a reload is saved',
      );
    },
  },
  {
    name: 'writing: a text does not change while it is being published',
    async run(testbed) {
      const {page, backend} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      const id = feedId('外婆的秤');
      const text = {defaultTitle: '外婆的秤', defaultContent: SAMPLE_TEXT, defaultWordCount: SAMPLE_TEXT.length};
      backend.answer({func: 'wexaGetFeedLock', answer: {somebody: 1}, times: 1});
      const letThrough = await holdRequests(page, /wexaGetFeedLock/);
      await openNewArticle(page, {operType: 'update', feedId: id, ...text});
      await button(page, '发布').last().click();
      await page.getByText('保存修改').waitFor();
      letThrough();
      await button(page, '退出编辑').click();
      await body(page).waitFor({state: 'detached'});

      await openNewArticle(page);
      await write(page, '借来的', SAMPLE_TEXT);
      await chooseTargets(page);
      backend.answer({func: 'wexaPostFeed', delay: 1500, error: {code: 1, message: 'refused'}, times: 1});
      await page.getByText('私密保存').click();
      await page.getByRole('progressbar').last().waitFor();
      await page.goBack();
      await page.getByText('私密保存失败').waitFor();
      await page.getByRole('progressbar').last().waitFor({state: 'detached'});
      await page.getByText('私密保存', {exact: true}).click();
      await page.getByText('私密保存成功').waitFor();
      assert.equal(publishedHtml(testbed, '借来的'), `<p>${SAMPLE_TEXT}</p>`);
    },
  },
  {
    name: 'writing: a mention is inserted after text that was entered without key presses',
    async run(testbed) {
      const {page} = testbed;
      await testbed.start();
      await signIn(testbed);
      const feed = {id: feedId('外婆的秤'), feedType: 'article', title: '外婆的秤'};
      await openScene(page, 'FORWARD_EDIT', {feed});
      const field = page.getByPlaceholder(/聊聊分享的理由/);
      await focusOn(field);
      await page.keyboard.insertText('说给你听');
      await button(page, '提醒好友').click();
      await page.getByText('许多多').last().click();
      await until(
        async () => (await field.inputValue()) === '说给你听@许多多 ',
        'the mention is at the end of the text',
      );
    },
  },
  {
    name: 'writing: line breaks and names after "@" stay as they were typed',
    async run(testbed) {
      const {page} = testbed;
      await testbed.start();
      await signIn(testbed);
      const feed = {id: feedId('外婆的秤'), feedType: 'article', title: '外婆的秤'};
      await openScene(page, 'FORWARD_EDIT', {feed});
      const field = page.getByPlaceholder(/聊聊分享的理由/);
      const holds = (text: string) =>
        until(async () => (await field.inputValue()) === text, `the field contains ${JSON.stringify(text)}`);
      await focusOn(field);
      await page.keyboard.type('a@b.cn\n@');
      await chooseWord(page, 'tong xue men', '同学们');
      await page.keyboard.type('\n\n');
      await holds('a@b.cn\n@同学们\n\n');
      await page.keyboard.insertText('说：@许多多同学你好');
      await button(page, '提醒好友').click();
      await page.getByText('许多多', {exact: true}).last().click();
      await holds('a@b.cn\n@同学们\n\n说：@许多多同学你好@许多多 ');
      await page.keyboard.type('\n');
      await chooseWord(page, 'zai', '在');
      await page.keyboard.type('  ');
      await page.keyboard.press('Backspace');
      await holds('a@b.cn\n@同学们\n\n说：@许多多同学你好@许多多 \n在 ');

      // after a composition at the start of the text, one Backspace must still delete a whole mention
      await page.keyboard.press('Control+Home');
      await chooseWord(page, 'zhi', '致');
      await page.keyboard.press('Control+End');
      for (let back = 0; back < 3; back += 1) await page.keyboard.press('Backspace');
      await holds('致a@b.cn\n@同学们\n\n说：@许多多同学你好@许多多 ');
      await page.keyboard.press('Backspace');
      await holds('致a@b.cn\n@同学们\n\n说：@许多多同学你好');
      await page.keyboard.type('!');
      await holds('致a@b.cn\n@同学们\n\n说：@许多多同学你好!');
    },
  },
];
