import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, type Stage, until} from '../flow';
import {button, REQUESTS, restart, signIn} from '../steps';

const WORDS = '秋天的风从操场那头吹过来带着桂花的香气我坐在台阶上写作业';

const go = (page: Page, key: string, props: object = {}) =>
  page.evaluate(([key, props]) => (globalThis as any).router.open(key, props), [key, props] as const);
const newArticle = async (page: Page, props: object = {}) => {
  await go(page, 'PUBLISH_ARTICLE', {category: 'originalFeed', tags: [], ...props});
  await body(page).waitFor();
};

const editor = (page: Page) => page.frameLocator('iframe').last();
const title = (page: Page) => editor(page).locator('#title');
const body = (page: Page) => editor(page).locator('.ql-editor');

async function write(page: Page, heading: string, text: string) {
  await title(page).click();
  await page.keyboard.insertText(heading);
  await body(page).click();
  await page.keyboard.insertText(text);
}

/** The texts of the drafts that the backend holds. */
const draftsAt = ({backend}: Stage): string[] =>
  backend
    .objects('Status')
    .filter(({type}) => type === 'postFeedDraft')
    .map(({draft}) => String(backend.objects('Article').find(({objectId}) => objectId === draft)?.content ?? ''));

async function openDrafts(page: Page) {
  await page.getByLabel('更多').last().click();
  await page.getByText('草稿管理').click();
  await page.getByText('草稿本').waitFor();
}

/** Writes without a pause until the page's process is killed; answers what stood there 1.5 s before. */
async function writeUntilKilled(page: Page, mark: string, time: number): Promise<string> {
  await body(page).click();
  await page.keyboard.insertText(mark);
  const written = [{at: Date.now(), text: mark}];
  const end = Date.now() + time;
  while (Date.now() < end) {
    const {text} = written.at(-1)!;
    const sign = WORDS[text.length % WORDS.length];
    await page.keyboard.insertText(sign);
    written.push({at: Date.now(), text: text + sign});
    await page.waitForTimeout(25);
  }
  const killed = Date.now();
  // a process that is killed hears nothing of it before
  await page.evaluate(() => addEventListener('visibilitychange', event => event.stopImmediatePropagation(), true));
  return written.findLast(({at}) => at < killed - 1500)?.text ?? '';
}

export const flows: Flow[] = [
  {
    name: 'publish keeps every word when the page is killed',
    async run(stage) {
      await stage.start();
      await signIn(stage);
      await restart(stage, true);
      const {page} = stage;
      const kept: string[] = [];
      for (let round = 0; round < 8; round += 1) {
        await newArticle(page);
        const mark = `第${round}篇`;
        if (round % 2) {
          // a draft is on its way to the backend, or there, when the writing goes on
          await body(page).click();
          await page.keyboard.insertText('先');
          await page.waitForTimeout(1500 + round * 60);
        }
        kept.push(await writeUntilKilled(page, mark, 200 + Math.random() * 3500));
        await stage.start();
        await page.waitForTimeout(Math.random() * 600);
      }
      const isThere = (text: string) => draftsAt(stage).some(draft => draft.includes(text));
      await until(() => kept.every(isThere), 'each text is a draft with all but its last words').catch(error => {
        console.log(kept, draftsAt(stage));
        throw error;
      });
      for (const [round, text] of kept.entries()) {
        if (text) assert.equal(draftsAt(stage).filter(draft => draft.includes(`第${round}篇`)).length, 1, `${round} is there once`);
      }
    },
  },
];
