import assert from 'node:assert/strict';
import type {Locator, Page, Route} from 'playwright-core';
import {becomesTrue, type Testbed, until} from './flow';

export const STUDENT = {phone: '13800000001', nickname: '林小满'};
export const PASSWORD = 'wexa1234';

/** Matches the client's requests to the backend's API, but not those for its own files. */
export const API_URL_PATTERN = /\/1\.1\//;

/**
 * Opens a scene and waits until it has slid in: otherwise Playwright would scroll the page to press something that is
 * still half outside.
 */
export async function openScene(page: Page, key: string, props: object = {}) {
  const below = await page.evaluateHandle(() => (globalThis as any).document.elementFromPoint(100, 200));
  await page.evaluate(([scene, given]) => (globalThis as any).router.open(scene, given), [key, props] as const);
  // if the scene is an overlay, the page below stays visible, and this wait ends after a second
  await becomesTrue(() => below.evaluate((place: any) => !place?.checkVisibility({visibilityProperty: true})), 1000);
}

/** Opens a page that sends no requests. Returns the locator of its text. */
export const openPageWithoutRequests = async (page: Page) => {
  await openScene(page, 'ABOUT_US_TEXT', {title: '简介', index: 0});
  return page.getByText(/^WEXA中学生写作社区/).last();
};
export const mineTab = (page: Page) => page.getByLabel('我的', {exact: true});
/** The sign-in button of the 我的 tab. The timeline has one, too, which shows until the tab has changed. */
export const signInButton = (page: Page) =>
  page.getByText('加入WEXA 开启你的写作之旅').locator('..').getByRole('button', {name: '注册/登录'});
export const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true});
/** The first match, because the tabs of the find page come before the home tabs at the foot of the screen. */
export const tab = (page: Page, name: string) => page.getByRole('tab', {name, exact: true}).first();

/**
 * Presses an element in the topmost iframe. First waits until the iframe has slid in, because Playwright only checks
 * whether the element moves within the iframe.
 */
export async function pressInWebPage(page: Page, selector: string) {
  const frame = page.locator('iframe').last();
  await frame.hover({trial: true});
  await frame.contentFrame().locator(selector).click();
}

/**
 * Scrolls until a text shows. Reads the text's position in the page itself, because Playwright's locators react too
 * late on a busy machine.
 */
export async function scrollToText(page: Page, text: string | RegExp) {
  const foot = page.viewportSize()!.height - 70;
  await page.mouse.move(180, 400);
  await until(async () => {
    const y = await page
      .getByText(text, {exact: true})
      .filter({visible: true})
      .evaluateAll(places => places.at(-1)?.getBoundingClientRect().y ?? Number.POSITIVE_INFINITY);
    if (y > 90 && y < foot) return true;
    await page.mouse.wheel(0, y <= 90 ? -200 : 300);
    return false;
  }, `${text} shows`);
}

/**
 * Empties a field. Focusing the field can undo the selection that `fill` is about to replace, so it may need several
 * tries.
 */
export const clearField = (field: Locator) =>
  until(async () => {
    await field.fill('');
    return !(await field.inputValue());
  }, 'the field is empty');

/**
 * Focuses a field of a web page. A page that has just opened ignores presses for a moment (`PressGuard`), so it may
 * need several tries.
 */
export const focusOn = (field: Locator) =>
  until(async () => {
    await field.click();
    return field.evaluate(element => element.ownerDocument.hasFocus() && element.matches(':focus'));
  }, 'the field has the focus');

/** Presses a tab until it is selected: it ignores presses while its page still scrolls. */
export const chooseTab = (tab: Locator) =>
  until(async () => {
    await tab.click();
    return becomesTrue(async () => (await tab.getAttribute('aria-selected')) === 'true', 3000);
  }, 'the tab is selected');

/** Goes back until `left` has gone. If a one-time card covers the page, the first step back only closes the card. */
export async function goBackFrom(page: Page, left: Locator) {
  await left.filter({visible: true}).first().waitFor();
  await until(async () => {
    if (!(await left.filter({visible: true}).count())) return true;
    await page.goBack();
    // give a busy machine time to close the page, because a second step would close another page
    await left
      .filter({visible: true})
      .first()
      .waitFor({state: 'hidden', timeout: 3000})
      .catch(() => undefined);
    return false;
  }, 'the page has closed');
}

/** Closes a hint. A normal click would wait for the end of its animation, which is endless. */
export const dismissHint = (page: Page, text: string) => page.getByText(text).dispatchEvent('click');

export async function openArticleMenu(page: Page) {
  const more = page.getByLabel('更多').last();
  // closing the one-time guide card scrolls an article down to its gifts, which hides the bar with this button.
  // Scrolling up shows the bar again
  await until(async () => {
    if (await page.getByLabel('关闭菜单').isVisible()) return true;
    if (((await more.boundingBox())?.y ?? -1) < 0) await page.mouse.wheel(0, -100);
    await more.click({timeout: 500}).catch(() => undefined);
    return false;
  }, 'the menu is open');
}

export async function openDiscoveryTab({page, start}: Testbed) {
  await start();
  await tab(page, '发现').click();
}

export async function requestSmsCode({page, backend}: Testbed, phone: string): Promise<string> {
  await page
    .getByPlaceholder(/^请输入手机号码?$/)
    .last()
    .fill(phone);
  await page.getByText('获取验证码').last().click();
  await page.getByText('验证码发送成功').waitFor();
  return backend.objects('SmsCode').find(row => row.phone === phone)!.code;
}

export async function submitLogin(page: Page, password = PASSWORD, name = STUDENT.phone) {
  await page.getByPlaceholder('请输入手机号或邮箱').fill(name);
  await page.getByPlaceholder('请输入密码').fill(password);
  await button(page, '登录').click();
}

export async function signIn({page}: Testbed, {phone, nickname} = STUDENT) {
  await mineTab(page).click();
  await signInButton(page).click();
  await submitLogin(page, PASSWORD, phone);
  await page.getByText(nickname, {exact: true}).filter({visible: true}).first().waitFor();
}

export async function signOut(page: Page) {
  await page.getByLabel('设置').click();
  await page.getByText('退出当前帐号').click();
  await button(page, '确定').click();
  await page.getByText('退出当前帐号').waitFor({state: 'detached'});
}

/** The ID of the user whose sign-in is stored. The client stores it a moment after the user has signed in or out. */
export const savedUserId = (page: Page) =>
  page.evaluate(
    () =>
      new Promise(resolve => {
        const opening = indexedDB.open('wexa');
        opening.onsuccess = () => {
          const reading = opening.result.transaction('texts').objectStore('texts').get('wexa_prod:user');
          reading.onsuccess = () => resolve(JSON.parse(reading.result ?? '{}').activeUser);
        };
      }),
  );

export async function restart({page, start}: Testbed, isSignedIn: boolean, query = '') {
  await until(async () => Boolean(await savedUserId(page)) === isSignedIn, 'the sign-in or sign-out is stored');
  await start(query);
}

export const delayRequest = async (route: Route) => {
  await new Promise(resolve => setTimeout(resolve, 2000));
  await route.continue().catch(() => undefined);
};

/** The backend handles the request, but its response is lost. */
export const dropResponse = async (route: Route) => {
  await route.fetch();
  await new Promise(resolve => setTimeout(resolve, 500));
  await route.abort();
};

/**
 * The two ways in which requests fail. `word` is the message that the login page then shows. `toast` receives the
 * message for a refused change, and returns the message that shows.
 */
export const FAILURES = [
  {
    state: 'refuses',
    word: '用户不存在或密码错误',
    toast: (refusal: string) => refusal,
    answer: (route: Route) =>
      route.fulfill({status: 500, contentType: 'application/json', body: '{"code": 1, "error": "refused"}'}),
  },
  {state: 'is down', word: '网络错误', toast: () => '网络错误', answer: (route: Route) => route.abort()},
];

/**
 * Notices from now on whether the page ignores presses for a moment, see `PressGuard`. On a busy machine, Playwright
 * could miss the cover.
 */
export async function watchPressGuard(page: Page) {
  const seen = await page.evaluateHandle(() => {
    const {document, MutationObserver} = globalThis as any;
    const result = {isBlocked: false};
    new MutationObserver(() => {
      result.isBlocked ||= document.querySelector('[data-testid="cover"]') !== null;
    }).observe(document.body, {childList: true, subtree: true});
    return result;
  });
  const wasBlocked = () => seen.evaluate(({isBlocked}) => isBlocked);
  return {
    wasBlocked,
    /** Waits until the page has ignored presses and accepts them again. */
    async untilBlocked() {
      await until(wasBlocked, 'presses are ignored');
      await page.getByTestId('cover').waitFor({state: 'detached'});
    },
  };
}

export const middleOf = async (place: Locator) => {
  await place.click({trial: true});
  // wait, because a message about the previous press may be sliding in over `place`
  await place.page().waitForTimeout(300);
  await place.click({trial: true});
  const {x, y, width, height} = (await place.boundingBox()) ?? assert.fail('the element isn’t visible');
  return {x: x + width / 2, y: y + height / 2};
};

/**
 * Taps a point twice, 200 ms apart. The second tap hits whatever is there after the first tap. The pause is timed in
 * the page, so that a busy machine can't lengthen it.
 */
export const tapTwice = (page: Page, point: {x: number; y: number}) =>
  page.evaluate(async ({x, y}) => {
    const {document, MouseEvent} = globalThis as any;
    for (const pause of [200, 0]) {
      document.elementFromPoint(x, y).dispatchEvent(new MouseEvent('click', {bubbles: true, cancelable: true}));
      await new Promise(resolve => setTimeout(resolve, pause));
    }
  }, point);

/** Presses `offer` and chooses a photo from the album. */
export async function choosePhoto({page, url}: Pick<Testbed, 'page' | 'url'>, offer: Locator, photo?: Buffer) {
  const usual = async () => Buffer.from(await (await fetch(`${url}/pictures/cover/spring.png`)).arrayBuffer());
  const buffer = photo ?? (await usual());
  await offer.click();
  const album = page.getByText(/^从相册选[取择]$/);
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), album.click()]);
  await chooser.setFiles({name: 'photo.png', mimeType: 'image/png', buffer});
}

/** Holds back matching requests until the returned function is called. */
export async function holdRequests(page: Page, requests: RegExp): Promise<() => void> {
  let letThrough = () => {};
  const late = new Promise<void>(resolve => {
    letThrough = resolve;
  });
  await page.route(requests, route => late.then(() => route.continue()));
  return letThrough;
}

/**
 * Presses a row until its menu opens, then chooses an entry. A press of fixed length could be too short on a busy
 * machine.
 */
export async function longPressAndChoose(row: Locator, entry: Locator) {
  const {mouse} = row.page();
  await row.hover();
  await mouse.down();
  await entry.waitFor();
  await mouse.up();
  await entry.click();
}

/**
 * Opens a chat from the profile of somebody whom the user follows. The button does nothing until the follow status has
 * loaded.
 */
export async function openChat(page: Page) {
  await page
    .getByLabel(/^(已关注|相互关注)$/)
    .last()
    .waitFor();
  await button(page, '私信').last().click();
}

/** Goes from the editor to the page that selects where to publish, and chooses the required tags there. */
export async function chooseTargets(page: Page) {
  await button(page, '发布').last().click();
  await page.getByText('点击选择').click();
  await page.getByText('原创', {exact: true}).last().click();
  await page.getByText('选择版块').waitFor();
  await page.getByText('成长习作', {exact: true}).last().click();
  await page.getByText('体裁与题材').waitFor();
  await page.getByText('随笔', {exact: true}).last().click();
  // the list stays open for a second tag, and a press beside it closes it
  await until(async () => {
    if (!(await page.getByText('体裁与题材').count())) return true;
    await page.mouse.click(180, 60);
    return false;
  }, 'the tags are chosen');
}
