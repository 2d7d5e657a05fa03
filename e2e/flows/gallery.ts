import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE, SMALL} from '../flow';

const exhibits = (page: Page) => page.getByTestId(/^[\w ]+: /);

/** Texts that stand beside the page; strips that scroll sideways cut theirs on purpose. */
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

export const flows: Flow[] = [SMALL, LARGE].map(size => ({
  name: `gallery shows every widget at ${size.width}`,
  size,
  async run({page, url, shoot}) {
    await page.goto(`${url}?gallery`);
    await page
      .getByTestId(/^widgets: /)
      .last()
      .waitFor();
    assert.deepEqual(await emptyExhibits(page), []);
    assert.deepEqual(await lostTexts(page), []);
    await shoot('all');
  },
}));
