import type {Browser, Locator, Page} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {resetStorageBeforeStart, SMALL_PHONE} from '../flow';
import {button, openScene, signIn} from '../steps';
import {compareWithBaseline, median, type Result} from './measuring';

const SENTENCE = '外婆家的院子里有一棵枇杷树，五月的时候，黄澄澄的果子压弯了枝头。';
const LENGTH = 30_000;
const KEYS = 10;
const ROUNDS = 7;

const words = (length: number) => SENTENCE.repeat(Math.ceil(length / SENTENCE.length)).slice(0, length);

/**
 * Returns a function that presses keys in the focused field and returns the median time from a key press until the text
 * is laid out again, in milliseconds. The time includes all work of the page and the application.
 */
async function keysIn(page: Page, field: Locator) {
  await field.evaluate(element => {
    const times: number[] = [];
    let begin = 0;
    Object.assign(globalThis, {times});
    addEventListener(
      'keydown',
      () => {
        begin = performance.now();
      },
      true,
    );
    // `window` receives the event last, and the microtask runs after the work that the other listeners queued
    addEventListener('input', () =>
      queueMicrotask(() => {
        element.getBoundingClientRect();
        times.push(performance.now() - begin);
      }),
    );
  });
  return async () => {
    for (let key = 0; key < KEYS; key += 1) await page.keyboard.press('x');
    return median(await field.evaluate(() => (globalThis as any).times.splice(0)));
  };
}

/** The baseline: a plain browser field with the same text, font and size. */
async function bareField(browser: Browser, like: Locator, html: string) {
  const page = await browser.newPage({viewport: SMALL_PHONE});
  const style = await like.evaluate(field => {
    const {font, width, height} = getComputedStyle(field);
    return `font: ${font}; width: ${width}; height: ${field.matches('textarea') ? height : 'auto'}`;
  });
  await page.setContent(html);
  const field = page.locator('body > *');
  await field.evaluate((element, given) => element.setAttribute('style', given), style);
  return {page, field};
}

async function measureText(browser: Browser, url: string, html: string) {
  const page = await browser.newPage({viewport: SMALL_PHONE});
  await page.goto(`${url}/?gallery=editor`);
  const text = page.getByTestId('editor: writing').frameLocator('iframe').first().locator('.ql-editor');
  await text.evaluate((_, content) => (globalThis as any).setContentValue(content), html);
  const bare = await bareField(browser, text, `<div contenteditable>${html}</div>`);
  await text.locator('p').first().click();
  await bare.field.locator('p').first().click();
  const costs = await compareWithBaseline(ROUNDS, await keysIn(page, text), await keysIn(bare.page, bare.field));
  await Promise.all([page.close(), bare.page.close()]);
  return costs;
}

async function measureComment(browser: Browser, url: string) {
  const page = await browser.newPage({viewport: SMALL_PHONE});
  await resetStorageBeforeStart(page, url);
  await page.goto(url);
  await signIn({page} as Parameters<typeof signIn>[0]);
  await openScene(page, 'FEED_DETAIL', {feedId: feedId('外婆的秤')});
  await page.getByText('立即体验').click();
  await page.getByText(/^评论 \(/).click();
  await button(page, '发评论').click();
  const box = page.locator('textarea:focus');
  await box.waitFor();
  const bare = await bareField(browser, box, '<textarea></textarea>');
  await bare.field.click();
  const costs = await compareWithBaseline(ROUNDS, await keysIn(page, box), await keysIn(bare.page, bare.field));
  await Promise.all([page.close(), bare.page.close()]);
  return costs;
}

export async function measureKeys(browser: Browser, url: string): Promise<Result[]> {
  const picture = `<p><img src="${url}/pictures/cover/spring.png"></p>`;
  const long = `<p>${words(LENGTH / 30)}</p>${picture}`.repeat(30);
  const paragraph = `<p>${words(LENGTH)}</p>`;
  return [
    {what: 'key press in a text with 30 pictures', ...(await measureText(browser, url, long)), goal: 2, unit: 'ms'},
    {what: 'key press in 30,000 characters', ...(await measureText(browser, url, paragraph)), goal: 1.5, unit: 'ms'},
    {what: 'key press in the comment box', ...(await measureComment(browser, url)), goal: 4, unit: 'ms'},
  ];
}
