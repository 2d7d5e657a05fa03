import type {Browser} from 'playwright-core';
import {SMALL} from '../flow';

const SENTENCE = '外婆家的院子里有一棵枇杷树，五月的时候，黄澄澄的果子压弯了枝头。';
const LENGTH = 30_000;
const KEYS = 40;
/** A frame of a screen that draws sixty times a second. */
const GOAL = 16;

const words = (length: number) => SENTENCE.repeat(Math.ceil(length / SENTENCE.length)).slice(0, length);

/** From a key to the text that is laid out again, with all that the page and the application do in between. */
async function measureText(browser: Browser, url: string, html: string) {
  const page = await browser.newPage({viewport: SMALL});
  await page.goto(`${url}/?gallery=editor`);
  const text = page.getByTestId('editor: writing').frameLocator('iframe').first().locator('.ql-editor');
  await text.evaluate((_, content) => (globalThis as any).setContentValue(content), html);
  await text.evaluate(editor => {
    const times: number[] = [];
    Object.assign(globalThis, {times});
    let begin = 0;
    editor.addEventListener('keydown', () => {
      begin = performance.now();
    });
    // the editor's own work comes before this
    editor.addEventListener('input', () =>
      queueMicrotask(() => {
        editor.getBoundingClientRect();
        times.push(performance.now() - begin);
      }),
    );
  });
  await text.locator('p').first().click();
  for (let key = 0; key < KEYS; key += 1) await page.keyboard.press('x');
  const times: number[] = await text.evaluate(() => (globalThis as any).times);
  await page.close();
  return times.sort((a, b) => a - b)[Math.floor(times.length / 2)];
}

export async function measureKeys(browser: Browser, url: string) {
  const picture = `<p><img src="${url}/pictures/cover/spring.png"></p>`;
  const long = `<p>${words(LENGTH / 30)}</p>${picture}`.repeat(30);
  const texts = {'key in a text with 30 pictures': long, 'key in a paragraph of 30,000': `<p>${words(LENGTH)}</p>`};
  const results = [];
  for (const [what, html] of Object.entries(texts)) {
    results.push({what, value: await measureText(browser, url, html), baseline: GOAL, goal: 1, unit: 'ms'});
  }
  return results;
}
