import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, SMALL_PHONE} from '../flow';
import {goBackFrom} from '../steps';

const exhibits = (page: Page) => page.getByTestId(/^[\w ]+: /);

/** Texts outside the screen, except those in strips that scroll sideways. */
const lostTexts = (page: Page) =>
  exhibits(page)
    .locator('[dir="auto"]')
    .evaluateAll(texts =>
      texts
        .filter(text => {
          const {left, right, width} = text.getBoundingClientRect();
          let frame = text.parentElement;
          while (frame && !frame.dataset.testid && getComputedStyle(frame).overflowX === 'visible') {
            frame = frame.parentElement;
          }
          return width > 0 && (left < 0 || right > innerWidth + 1) && frame?.dataset.testid;
        })
        .map(({textContent}) => textContent),
    );

const emptyExhibits = (page: Page) =>
  exhibits(page).evaluateAll(all =>
    all.filter(exhibit => exhibit.clientHeight < 30).map(exhibit => exhibit.dataset.testid),
  );

const BUTTON = 'button, a, [role="button"], [role="link"], [role="tab"]';

/** Buttons and fields inside a button, which neither browsers nor screen readers support. */
const innerButtons = (page: Page) =>
  page
    .locator(BUTTON)
    .locator(`${BUTTON}, input, textarea`)
    .evaluateAll(all => all.map(({outerHTML}) => outerHTML));

/** Enlarges all texts as a phone with large fonts does, and returns those that stick out of their containers. */
const tightTexts = (page: Page) =>
  exhibits(page)
    .locator('[dir="auto"]')
    .evaluateAll(texts => {
      const looks = texts.map(text => getComputedStyle(text)).map(({fontSize, lineHeight}) => ({fontSize, lineHeight}));
      for (const [index, text] of texts.entries()) {
        for (const [name, value] of Object.entries(looks[index])) {
          if (value !== 'normal') text.style.setProperty(name.replace(/[A-Z]/, '-$&'), `${1.3 * parseFloat(value)}px`);
        }
      }
      return texts
        .filter(text => {
          const {top, bottom, height} = text.getBoundingClientRect();
          let box = text.parentElement;
          while (height && box && !box.dataset.testid) {
            const {position, overflowY} = getComputedStyle(box);
            // overlays may stick out, and what scrolls shows only a part at a time
            if (position === 'absolute' || overflowY !== 'visible') return false;
            const frame = box.getBoundingClientRect();
            if (top < frame.top - 0.5 || bottom > frame.bottom + 0.5) return true;
            box = box.parentElement;
          }
          return false;
        })
        .map(({textContent}) => textContent);
    });

/** Milliseconds that a busy machine may need for the page with all widgets. */
const ALL_AT_ONCE = 90_000;

const galleries: Flow[] = [SMALL_PHONE, LARGE_PHONE].map(size => ({
  name: `gallery shows every widget on a screen of ${size.width} points`,
  size,
  async run({page, url, shoot}) {
    page.setDefaultTimeout(ALL_AT_ONCE);
    await page.goto(`${url}?gallery`);
    await page
      .getByTestId(/^widgets: /)
      .last()
      .waitFor();
    assert.deepEqual(await emptyExhibits(page), []);
    assert.deepEqual(await lostTexts(page), []);
    assert.deepEqual(await innerButtons(page), []);
    await shoot('all');
    assert.deepEqual(await tightTexts(page), []);
  },
}));

export const flows: Flow[] = [
  ...galleries,
  {
    name: 'gallery rows and their buttons can be pressed with the keyboard',
    async run({page, url}) {
      page.setDefaultTimeout(ALL_AT_ONCE);
      await page.goto(`${url}?gallery=cells`);
      const rows = page.getByTestId('cells: articles with their status');
      const press = (name: RegExp) => rows.getByRole('button', {name}).first().press('Enter', {noWaitAfter: true});
      await press(/^林小满/);
      const profile = page.getByLabel('私信').last();
      await profile.waitFor();
      await goBackFrom(page, profile);
      await press(/^雨后的操场/);
      // the last match, because rows of the gallery show the same words
      await page.getByText('抱歉，此文章已被删除').last().waitFor();
    },
  },
];
