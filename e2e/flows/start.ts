import assert from 'node:assert/strict';
import type {Flow} from '../flow';
import {until} from '../flow';
import {
  goBackFrom,
  mineTab,
  openPageWithoutRequests,
  openScene,
  STUDENT,
  savedUserId,
  signIn,
  signInButton,
  tab,
} from '../steps';

/** The ways in which a browser can refuse a page its database. */
const WITHOUT_STORAGE = {
  'is missing': () => Object.defineProperty(globalThis, 'indexedDB', {value: undefined}),
  throws: () => {
    IDBFactory.prototype.open = () => {
      throw new DOMException('blocked', 'SecurityError');
    };
  },
  'never responds': () => {
    IDBFactory.prototype.open = () => new EventTarget() as IDBOpenDBRequest;
  },
};

/** Delays opening the database, as a busy machine does. */
function openSlowly() {
  if (!localStorage.getItem('slow')) return;
  const {open} = IDBFactory.prototype;
  IDBFactory.prototype.open = function (...asked) {
    const waiting = {} as {result: IDBDatabase} & IDBOpenDBRequest;
    setTimeout(() => {
      const opening = open.apply(this, asked);
      opening.onsuccess = event => {
        Object.assign(waiting, {result: opening.result});
        waiting.onsuccess?.(event);
      };
    }, 7000);
    return waiting;
  };
}

export const flows: Flow[] = [
  {
    name: 'start shows the splash screen for three seconds, then the home tabs',
    async run({page, url, backend, shoot}) {
      const begin = Date.now();
      await page.goto(url);
      await page.waitForTimeout(1500);
      await shoot('launch');
      await page.getByLabel('我的').waitFor();
      assert(Date.now() - begin >= 3000, 'the splash screen stays for three seconds');
      await shoot('home');
      await until(
        () => backend.calls().some(({func}) => func === 'wexaFetchHomePageConfig'),
        'the client has requested the configuration',
      );
    },
  },
  {
    name: 'splash screen shows before any script has loaded',
    async run({page, url, start, shoot}) {
      const picture = page.locator('#launch');
      await page.route(/\.js$/, route => route.abort());
      await page.goto(url);
      assert(await picture.isVisible());
      await shoot('page');
      await page.unrouteAll();
      await start();
      assert.equal(await picture.count(), 0, 'the splash screen has disappeared');
    },
  },
  {
    name: 'code that fails to load can be requested again',
    async run({page, url}) {
      const again = page.getByText('点击重新加载').filter({visible: true}).first();
      // no page can load
      await page.route(/\/(firstShared|shared)-\w+\.js$/, route => route.abort());
      await page.goto(url);
      await again.waitFor();
      await page.unrouteAll();
      // the first page can load, but the others can't
      await page.route(/\/shared-\w+\.js$/, route => route.abort());
      await again.click();
      await mineTab(page).click();
      await again.waitFor();
      await page.unrouteAll();
      await again.click();
      await signInButton(page).waitFor();
    },
  },
  {
    name: 'scenes stay mounted under overlays, and close with the back button',
    async run({page, start}) {
      await start();
      const scene = await openPageWithoutRequests(page);
      await scene.waitFor();
      await scene.evaluate(node => node.setAttribute('data-marked', 'yes'));

      await openScene(page, 'ACTION_SHEET', {operations: [{text: '第一项'}]});
      await page.getByText('第一项').waitFor();
      assert(await scene.isVisible(), 'the scene under an overlay stays visible');
      await page.getByText('取消').click();
      await page.getByText('第一项').waitFor({state: 'detached'});
      assert.equal(await scene.getAttribute('data-marked'), 'yes', 'the scene under an overlay stays mounted');

      // the browser's back button closes a scene, and doesn't leave the page
      await page.goBack();
      await scene.waitFor({state: 'detached'});
      assert(await page.getByLabel('我的').isVisible());
    },
  },
  {
    name: 'start while the backend is down shows the home tabs',
    async run({page, url, shoot}) {
      // only the client's own files get through
      await page.route(/\/1\.1\//, route => route.abort());
      await page.goto(url);
      await page.getByLabel('我的').click();
      await shoot('mine');
      await page.getByLabel('发现').click();
      await shoot('find');
      assert((await page.locator('body').innerText()).trim(), 'the page is not empty');
    },
  },
  {
    name: 'start while the backend returns nonsense shows the home tabs',
    async run({page, url, shoot}) {
      const nonsense = {status: 200, contentType: 'application/json', body: '{"result": ["?", null, 7]}'};
      await page.route(/\/1\.1\//, route => route.fulfill(nonsense));
      await page.goto(url);
      await page.getByLabel('我的').click();
      await page.getByLabel('发现').click();
      await shoot('find');
    },
  },
  {
    name: 'Safari: the back button closes pages, and a page that the browser restores is reloaded',
    async run(testbed) {
      const {page, context, start} = testbed;
      await context.addInitScript(() => Object.defineProperty(navigator, 'vendor', {value: 'Apple Computer, Inc.'}));
      const isAtSpare = () => page.evaluate(() => Boolean((globalThis as any).history.state?.spare));
      await start();
      assert.equal(
        await isAtSpare(),
        false,
        'no history entry is added before the first press, because the back button would skip it',
      );
      await signIn(testbed);
      for (let times = 0; times < 2; times += 1) {
        await until(isAtSpare, 'there is a history entry to go back from');
        const text = await openPageWithoutRequests(page);
        await goBackFrom(page, text);
      }
      await until(() => savedUserId(page), 'the sign-in is stored');
      const tell = (event: string) =>
        page.evaluate(name => {
          const {dispatchEvent, document, PageTransitionEvent} = globalThis as any;
          dispatchEvent(new PageTransitionEvent(name, {persisted: true}));
          return document.body.checkVisibility();
        }, event);
      assert.equal(await tell('pagehide'), false, 'the page is hidden when the user leaves it');
      const loaded = page.waitForEvent('load');
      await tell('pageshow');
      await loaded;
      await mineTab(page).click();
      await page.getByText(STUDENT.nickname, {exact: true}).filter({visible: true}).first().waitFor();
    },
  },
  {
    name: 'members stay signed in when the database is slow',
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      await until(() => savedUserId(page), 'the sign-in is stored');
      await page.evaluate(() => localStorage.setItem('slow', 'yes'));
      await page.addInitScript(openSlowly);
      await page.reload();
      await mineTab(page).click();
      await page.getByText(STUDENT.nickname).filter({visible: true}).first().waitFor();
      await tab(page, '发现').click();
      assert.equal(
        await page.getByLabel('关闭', {exact: true}).count(),
        0,
        'the letter to new users doesn’t show again',
      );
    },
  },
  ...Object.entries(WITHOUT_STORAGE).map(
    ([state, spoil]): Flow => ({
      name: `start when the database ${state}: the client works, but stores nothing`,
      async run(testbed) {
        const {page, start, shoot} = testbed;
        await page.addInitScript(spoil);
        await start();
        // without storage every visit counts as the first one, which shows the letter
        await page.getByLabel('关闭', {exact: true}).click();
        await tab(page, '发现').click();
        await signIn(testbed);
        await page.getByLabel('发现').click();
        await page.getByText('外婆的秤', {exact: true}).first().click();
        await page.locator('iframe').last().contentFrame().getByText('外婆有一杆老秤').waitFor();
        await shoot('article');

        // nothing was stored, so nobody is signed in after a restart
        await start();
        await page.getByLabel('关闭', {exact: true}).click();
        await mineTab(page).click();
        await signInButton(page).waitFor();
        assert.equal(await page.getByText(STUDENT.nickname).count(), 0);
      },
    }),
  ),
];
