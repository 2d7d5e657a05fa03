import {mkdirSync} from 'node:fs';
import type {Browser, BrowserContext, Page} from 'playwright-core';
import type {BackendControl} from '@/backend/control';
import {type RunningServer, startServer} from '@/backend/httpServer';

/** What a flow works with: a browser page, and a backend of its own. */
export interface Testbed {
  page: Page;
  context: BrowserContext;
  backend: BackendControl;
  url: string;
  /** Opens the application and waits until the home tabs show. */
  start(query?: string): Promise<void>;
  /** Saves a screenshot under `.local/screens`. */
  shoot(name: string): Promise<void>;
}

export interface Flow {
  name: string;
  size?: {width: number; height: number};
  /** Starts with empty storage, as on a user's first visit, so that the letter to new users shows. */
  isFirstVisit?: boolean;
  /** Shows entries in the timeline, which is on the first screen. Other flows get an empty timeline. */
  showsTimeline?: boolean;
  /** Shows the animated hints at new features. */
  showsHints?: boolean;
  run(testbed: Testbed): Promise<void>;
}

export const SMALL_PHONE = {width: 375, height: 667};
export const LARGE_PHONE = {width: 412, height: 915};
export const SCREENSHOT_FOLDER = '.local/screens';
const PATIENCE = 25_000;

const LETTER_READ = {isShowDynamicLetter: true, isShowClassInviteGuide: true};
// the hints' endless animations take more CPU time than many a flow itself
const HINTS_SEEN = {
  isShowFeedDetailForwardGuide: true,
  isShowFeedDetailAtGuide: true,
  isShowFeedReviewAtGuide: true,
  isShowForwardEditAtGuide: true,
  isShowActivityDetailAtGuide: true,
  isShowTimelineDetailAtGuide: true,
  isShowTimelineForwardGuide: true,
  isShowTimelineCommunityGuide: true,
  isShowColumnArticleGuide: true,
  isShowPlateArticleGuide: true,
  isShowClassSiteWorkGuide: true,
};
const BUBBLES = ['find_tab_plate', 'find_recommend_top'];

/** Gives each flow its own clipboard, since all pages share the system's. `localStorage` keeps it over a reload. */
const ownClipboard = `Object.assign(navigator.clipboard ?? {}, {
  writeText: async text => localStorage.setItem('clipboard', text),
  readText: async () => localStorage.getItem('clipboard') ?? '',
})`;

/**
 * Removes functions that the oldest supported browsers lack, so that calling one fails in every flow. The compiler
 * (`lib` in `tsconfig.json`) finds such calls only in our own code, and only for functions of the language itself.
 */
const asInOldest = `
  for (const name of ['toReversed', 'toSorted', 'toSpliced', 'with']) delete Array.prototype[name];
  for (const name of ['union', 'intersection', 'difference', 'isSubsetOf']) delete Set.prototype[name];
  for (const name of ['map', 'filter', 'flatMap', 'find', 'some', 'toArray']) delete globalThis.Iterator?.prototype[name];
  for (const name of ['any', 'timeout']) delete AbortSignal[name];
  for (const name of ['canParse', 'parse']) delete URL[name];
  for (const name of ['try', 'withResolvers']) delete Promise[name];
  delete Array.fromAsync;
  delete Object.groupBy;
  delete Map.groupBy;
  delete globalThis.requestIdleCallback;
`;

/** Keys that move the caret or select all on a Mac, in place of those that the flows use. */
const KEYS_OF_MACS: Record<string, string> = {
  End: 'Meta+ArrowRight',
  'Control+Home': 'Meta+ArrowUp',
  'Control+End': 'Meta+ArrowDown',
  'Control+a': 'Meta+a',
};

/**
 * Clears the client's storage. Then marks the letter to new users as read and, unless `showsHints`, all hints as seen.
 */
export const resetStorage = (page: Page, showsHints = false) =>
  page.evaluate(
    ({guide, bubbles}) =>
      new Promise<void>(resolve => {
        const opening = indexedDB.open('wexa');
        opening.onupgradeneeded = () => opening.result.createObjectStore('texts');
        opening.onsuccess = () => {
          const writing = opening.result.transaction('texts', 'readwrite');
          const texts = writing.objectStore('texts');
          texts.clear();
          texts.put(JSON.stringify(guide), 'wexa_prod:guide');
          texts.put(JSON.stringify(bubbles), 'BubbleShowedKeys');
          writing.oncomplete = () => {
            opening.result.close();
            resolve();
          };
        };
      }),
    showsHints ? {guide: LETTER_READ, bubbles: []} : {guide: {...LETTER_READ, ...HINTS_SEEN}, bubbles: BUBBLES},
  );

/**
 * Calls `resetStorage` before the application starts. Pages of the same origin share their storage, so the icon's URL
 * gives access to it without running the application.
 */
export async function resetStorageBeforeStart(page: Page, url: string, showsHints?: boolean) {
  await page.goto(`${url}/favicon.ico`);
  await resetStorage(page, showsHints);
}

export async function createTestbed(
  browser: Browser,
  clientDir: string,
  clockScript: string,
  {name, size = SMALL_PHONE, isFirstVisit, showsTimeline, showsHints}: Flow,
) {
  const server: RunningServer = await startServer({clientDir, quiet: true});
  const context = await browser.newContext({viewport: size, deviceScaleFactor: 1, hasTouch: true, locale: 'zh-CN'});
  context.setDefaultTimeout(PATIENCE);
  await context.addInitScript({content: clockScript + asInOldest + ownClipboard});
  const page = await context.newPage();
  if (process.platform === 'darwin') {
    const press = page.keyboard.press.bind(page.keyboard);
    page.keyboard.press = (key, options) => press(KEYS_OF_MACS[key] ?? key, options);
  }
  if (!isFirstVisit) await resetStorageBeforeStart(page, server.url, showsHints);
  const problems: string[] = [];
  page.on('pageerror', error => problems.push(String(error)));

  // an empty timeline: it stays mounted on the first screen, and its rows would match the flows' searches for texts
  if (!showsTimeline) {
    const nothing = {datas: [], feedList: [], userList: [], groupList: []};
    server.backend.control.answer({func: 'wexaFetchUserTimelineDatas', answer: nothing, times: 1000});
  }

  const testbed: Testbed = {
    page,
    context,
    backend: server.backend.control,
    url: server.url,
    async start(query = '') {
      await page.goto(server.url + query);
      await page.getByRole('tab').first().or(page.getByLabel('我的')).first().waitFor();
    },
    async shoot(shot) {
      mkdirSync(SCREENSHOT_FOLDER, {recursive: true});
      await page.screenshot({path: `${SCREENSHOT_FOLDER}/${name}-${shot}.png`.replaceAll(' ', '-')});
    },
  };
  const closeTestbed = async () => {
    await context.close();
    await server.close();
  };
  return {testbed, problems, closeTestbed};
}

/** Whether `holds` becomes true within `patience` milliseconds. */
export async function becomesTrue(holds: () => unknown | Promise<unknown>, patience: number): Promise<boolean> {
  const end = Date.now() + patience;
  while (!(await holds())) {
    if (Date.now() > end) return false;
    await new Promise(resolve => setTimeout(resolve, 30));
  }
  return true;
}

/**
 * Waits until `holds` becomes true. Prefer it to a pause of fixed length. `what` completes the error message "Timed out
 * waiting until …".
 */
export async function until(holds: () => unknown | Promise<unknown>, what: string, patience = PATIENCE) {
  if (!(await becomesTrue(holds, patience))) throw new Error(`Timed out waiting until ${what}`);
}
