import assert from 'node:assert/strict';
import type {Locator, Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  delayRequest,
  FAILURES,
  mineTab,
  openArticleMenu,
  openDiscoveryTab,
  restart,
  STUDENT,
  signIn,
  signInButton,
  signOut,
  submitLogin,
  tab,
} from '../steps';

const ARTICLE = '在阳台上数流星';
const LINKED = '怎样给星星画地图';
const MODULE = '科学手记';

const article = (page: Page, title: string) => page.getByText(title, {exact: true}).last();
const text = (page: Page) => page.locator('iframe').last().contentFrame();
const back = (page: Page) => page.goBack();

async function openArticle(page: Page) {
  await article(page, ARTICLE).click();
  await text(page).getByText('英仙座流星雨').waitFor();
  await page.getByText('立即体验').click();
}

const yOf = async (place: Locator) => (await place.boundingBox())?.y ?? Number.NaN;

/** Scrolls until `place` rests where it can be pressed. Returns its position. */
async function readTo(page: Page, place: Locator) {
  await page.mouse.move(180, 400);
  await until(async () => {
    const y = await yOf(place);
    await page.waitForTimeout(100);
    if ((await yOf(place)) !== y) return false;
    if (y > 100 && y < 550) return true;
    await page.mouse.wheel(0, y - 300);
  }, 'the element is in view and no longer moves');
  return yOf(place);
}

async function walk(testbed: Testbed) {
  const {page, shoot} = testbed;
  await openDiscoveryTab(testbed);
  const module = page.getByRole('heading', {name: MODULE});
  const pins = page.getByLabel('置顶', {exact: true});
  await module.waitFor();
  await pins.nth((await page.getByRole('heading').allInnerTexts()).indexOf(MODULE)).click();
  await until(
    async () => (await page.getByRole('heading').first().innerText()) === MODULE,
    'the pinned module is first',
  );
  const place = await yOf(module);

  // a visitor who presses 关注 must sign in, and then returns to the article
  await openArticle(page);
  const follow = page.getByText('关注', {exact: true}).last();
  const author = await readTo(page, follow);
  await follow.click();
  await submitLogin(page);
  await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
  await until(async () => (await yOf(follow)) === author, 'the article is at its old scroll position');
  await follow.click();
  await page.getByText('相互关注').waitFor();
  await shoot('followed');

  const picture = text(page).locator('img').first();
  await readTo(page, picture);
  await picture.click();
  await page.getByLabel('关闭').last().click();
  const link = text(page).getByText(LINKED);
  const sentence = await readTo(page, link);
  await link.click();
  await text(page).getByText('不需要望远镜').waitFor();
  await shoot('linked');
  await back(page);
  assert.equal(await yOf(link), sentence);

  await openArticleMenu(page);
  await page.getByText('收藏文章').click();
  await page.getByText(/^收藏成功/).waitFor();
  await back(page);
  await tab(page, '推荐').waitFor();
  assert.equal(await yOf(module), place);

  await mineTab(page).click();
  await page.getByText('收藏作品').click();
  await article(page, ARTICLE).waitFor();
  await shoot('collected');
  await restart(testbed, true);
  await mineTab(page).click();
  await page.getByText(STUDENT.nickname).filter({visible: true}).first().waitFor();
  await signOut(page);
  await mineTab(page).click();
  await signInButton(page).waitFor();
}

export const flows: Flow[] = [
  {name: 'road of a student, from the first article to signing out', run: walk},
  {
    name: 'road of a student works while every response is slow',
    size: LARGE_PHONE,
    async run(testbed) {
      await testbed.page.route(API_URL_PATTERN, delayRequest);
      await walk(testbed);
    },
  },
  ...FAILURES.map(
    ({state, answer, toast}): Flow => ({
      name: `road of a student: failed actions say so when the backend ${state} on the way`,
      async run(testbed) {
        const {page, shoot} = testbed;
        await openDiscoveryTab(testbed);
        await signIn(testbed);
        await page.getByLabel('发现').click();
        await openArticle(page);
        const follow = page.getByText('关注', {exact: true}).last();
        await readTo(page, follow);

        await page.route(API_URL_PATTERN, answer);
        await follow.click();
        await page.getByText(toast('关注失败')).waitFor();
        await shoot('not-followed');
        await openArticleMenu(page);
        await page.getByText('收藏文章').click();
        await page.getByText(toast('收藏失败')).waitFor();
        const link = text(page).getByText(LINKED);
        await readTo(page, link);
        await link.click();
        const again = page.getByText('点击重新加载');
        await again.waitFor();
        await shoot('no-article');

        await page.unroute(API_URL_PATTERN);
        await again.click();
        await text(page).getByText('不需要望远镜').waitFor();
      },
    }),
  ),
];
