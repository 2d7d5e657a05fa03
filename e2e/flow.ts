import {mkdirSync} from 'node:fs';
import type {Browser, BrowserContext, Page} from 'playwright-core';
import type {Control} from '@/backend/control';
import {type RunningServer, startServer} from '@/backend/httpServer';

/** What a flow works with: a phone-sized page on a backend of its own. */
export interface Stage {
  page: Page;
  context: BrowserContext;
  backend: Control;
  url: string;
  /** Opens the application and waits until the home tabs stand. */
  start(query?: string): Promise<void>;
  /** Keeps a picture under .local/screens, for people to look at. */
  shoot(name: string): Promise<void>;
}

export interface Flow {
  name: string;
  size?: {width: number; height: number};
  /** Nobody was here before: the letter for newcomers shows. */
  isFirstVisit?: boolean;
  /** What people and groups did stands on the first screen. */
  showsTimeline?: boolean;
  run(stage: Stage): Promise<void>;
}

export const SMALL = {width: 375, height: 667};
export const LARGE = {width: 412, height: 915};
export const SCREENS = '.local/screens';
const PATIENCE = 15_000;

/** Leaves nothing of earlier visits but that the letter for newcomers was read. */
export const keepOnlyGuide = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<void>(resolve => {
        const opening = indexedDB.open('wexa');
        opening.onupgradeneeded = () => opening.result.createObjectStore('texts');
        opening.onsuccess = () => {
          const guide = JSON.stringify({isShowDynamicLetter: true, isShowClassInviteGuide: true});
          const writing = opening.result.transaction('texts', 'readwrite');
          const texts = writing.objectStore('texts');
          texts.clear();
          texts.put(guide, 'wexa_prod:guide');
          writing.oncomplete = () => {
            opening.result.close();
            resolve();
          };
        };
      }),
  );

/** Before the application is there: the letter was read on an earlier visit. */
export async function closeLetter(page: Page, url: string) {
  await page.goto(`${url}/favicon.ico`);
  await keepOnlyGuide(page);
}

export async function setStage(
  browser: Browser,
  clientDir: string,
  {name, size = SMALL, isFirstVisit, showsTimeline}: Flow,
) {
  const server: RunningServer = await startServer({clientDir, quiet: true});
  const context = await browser.newContext({viewport: size, deviceScaleFactor: 1, hasTouch: true, locale: 'zh-CN'});
  context.setDefaultTimeout(PATIENCE);
  const page = await context.newPage();
  if (!isFirstVisit) await closeLetter(page, server.url);
  const problems: string[] = [];
  page.on('pageerror', error => problems.push(String(error)));

  // elsewhere the first screen stays quiet, or its rows would be taken for those of the page that is meant
  if (!showsTimeline) {
    const nothing = {datas: [], feedList: [], userList: [], groupList: []};
    server.backend.control.answer({func: 'wexaFetchUserTimelineDatas', answer: nothing, times: 1000});
  }

  const stage: Stage = {
    page,
    context,
    backend: server.backend.control,
    url: server.url,
    async start(query = '') {
      await page.goto(server.url + query);
      await page.getByRole('tab').first().or(page.getByLabel('我的')).first().waitFor();
    },
    async shoot(shot) {
      mkdirSync(SCREENS, {recursive: true});
      await page.screenshot({path: `${SCREENS}/${name}-${shot}.png`.replaceAll(' ', '-')});
    },
  };
  const strike = async () => {
    await context.close();
    await server.close();
  };
  return {stage, problems, strike};
}

/** Waits until a condition holds; flows never sleep for a guessed time. */
export async function until(holds: () => unknown | Promise<unknown>, what: string, patience = PATIENCE) {
  const end = Date.now() + patience;
  while (!(await holds())) {
    if (Date.now() > end) throw new Error(`It never came true: ${what}`);
    await new Promise(resolve => setTimeout(resolve, 30));
  }
}
