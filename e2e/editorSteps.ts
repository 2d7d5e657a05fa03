import type {CDPSession, Page} from 'playwright-core';
import {separateName} from '@/packages/content/model/feed/textNames';
import type {Testbed} from './flow';
import {focusOn, openScene} from './steps';

export const SAMPLE_TEXT = '秋天的风从操场那头吹过来带着桂花的香气我坐在台阶上写作业';

export const openNewArticle = async (page: Page, props: object = {}) => {
  await openScene(page, 'PUBLISH_ARTICLE', {category: 'originalFeed', tags: [], ...props});
  await body(page).waitFor();
};

export const editor = (page: Page) => page.frameLocator('iframe').last();
const title = (page: Page) => editor(page).locator('#title');
export const body = (page: Page) => editor(page).locator('.ql-editor');

/** The HTML of a stored text, without the HTML comment at its beginning, which contains the text's name. */
export const contentOf = (article?: {content?: unknown}) => separateName(String(article?.content ?? '')).content!;

export async function write(page: Page, heading: string, text: string) {
  await focusOn(title(page));
  await page.keyboard.insertText(heading);
  await body(page).click();
  await page.keyboard.insertText(text);
}

/** Types a word as phone keyboards do: it stays in composition until something ends it. */
export async function typeWithIme(keys: CDPSession, word: string) {
  for (let end = 1; end <= word.length; end += 1) {
    await keys.send('Input.imeSetComposition', {text: word.slice(0, end), selectionStart: end, selectionEnd: end});
  }
}

/** Cancels a composition, which removes its letters. */
export const cancelComposition = (keys: CDPSession) =>
  keys.send('Input.imeSetComposition', {text: '', selectionStart: 0, selectionEnd: 0});

/** The HTML of each draft that is stored in the backend. */
export const backendDrafts = ({backend}: Testbed): string[] =>
  backend
    .objects('Status')
    .filter(({type}) => type === 'postFeedDraft')
    .map(({draft}) => contentOf(backend.objects('Article').find(({objectId}) => objectId === draft)));

/** Opens the application without the drafts of the sample data, so that `backendDrafts` returns only the flow's own. */
export async function startWithoutDrafts({backend, start}: Testbed) {
  const drafts = backend.objects('Status').filter(({type}) => type === 'postFeedDraft');
  backend.setObjects(
    'Status',
    drafts.map(({objectId}) => ({objectId, type: 'none'})),
  );
  await start();
}

export async function openDrafts(page: Page) {
  await page.getByLabel('更多').last().click();
  await page.getByText('草稿管理').click();
  await page.getByText('草稿本').waitFor();
}

export const publishedFeed = ({backend}: Testbed, name: string) =>
  backend.objects('Feed').find((feed: any) => feed.title === name && feed.article) as any;
export const publishedHtml = (testbed: Testbed, name: string) =>
  contentOf(
    testbed.backend.objects('Article').find(({objectId}) => objectId === publishedFeed(testbed, name)?.article),
  );
