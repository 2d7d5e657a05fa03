import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  delayRequest,
  FAILURES,
  goBackFrom,
  openDiscoveryTab,
  pressInWebPage,
  restart,
  scrollToText,
  signIn,
  tab,
} from '../steps';

const shown = (page: Page, text: string) => page.getByText(text, {exact: true}).locator('visible=true');
const ownSchool = (page: Page) => button(page, '我的学校');
const schools = (page: Page) => shown(page, '活跃学校');
const waiting = (page: Page) => page.getByLabel('加载中').locator('visible=true');
const again = (page: Page) => shown(page, '点击重新加载');
const schoolPage = (page: Page) => shown(page, '本月排名');

async function openSquare(testbed: Testbed, name: string) {
  await openDiscoveryTab(testbed);
  await tab(testbed.page, name).click();
}

/** Deletes the cached responses, but leaves the user signed in. */
const forget = (page: Page) =>
  page.evaluate(
    () =>
      new Promise(resolve => {
        const opening = (globalThis as any).indexedDB.open('wexa');
        opening.onsuccess = () => {
          const texts = opening.result.transaction('texts', 'readwrite').objectStore('texts');
          texts.getAllKeys().onsuccess = ({target}: any) => {
            for (const key of target.result) if (String(key).includes('local_storage')) texts.delete(key);
            texts.transaction.oncomplete = resolve;
          };
        };
      }),
  );

export const flows: Flow[] = [
  {
    name: 'squares: a student opens his own school and the star schools of earlier periods',
    async run(testbed) {
      const {page, shoot} = testbed;
      await testbed.start();
      await signIn(testbed);
      await restart(testbed, true);
      await openSquare(testbed, '校园');
      await schools(page).waitFor();
      await shoot('campus');
      await until(async () => {
        if (await schoolPage(page).isVisible()) return true;
        await ownSchool(page)
          .click({timeout: 500})
          .catch(() => undefined);
        return false;
      }, 'the page of the student’s school is open');
      await goBackFrom(page, schoolPage(page));
      await shown(page, '查看往期').click();
      await shown(page, '往期明星学校').waitFor();
      await page.getByText('本期文章最多，点评最勤。').first().waitFor();
      await page.goBack();
      await scrollToText(page, '裴远山');
      await shoot('teachers');
    },
  },
  {
    name: 'squares list all activities, and a page that failed loads again at a press',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      const func = 'wexaFetchActivityList_v3_3';
      await openSquare(testbed, '活动');
      await shown(page, '进行中').waitFor();
      await shoot('activities');
      backend.answer({func, error: {code: 1, message: 'refused'}});
      await scrollToText(page, '点击重新加载');
      assert((await shown(page, '已结束').boundingBox())!.y < 200, 'the section’s title sticks to the top');
      await shoot('no-further-page');
      backend.answer({func});
      await again(page).click();
      await scrollToText(page, '我是有底线的');
      await shown(page, '开学第一课').waitFor();
      await shoot('end');
    },
  },
  {
    name: 'squares include a web page, whose links open new pages over it',
    async run(testbed) {
      const {page, shoot} = testbed;
      await openSquare(testbed, '锦囊');
      const frame = page.frameLocator('iframe').last();
      await frame.getByText('写不出来的时候，打开看一看').waitFor();
      await shoot('web');
      await pressInWebPage(page, 'text=给你的一封信');
      await page.frameLocator('iframe').last().getByText('几年前，几位语文老师').waitFor();
      await page.goBack();
      await pressInWebPage(page, 'text=看看别的学校在写什么');
      await schools(page).waitFor();
    },
  },
  {
    name: 'squares show a spinner until a slow backend responds',
    async run(testbed) {
      const {page, shoot} = testbed;
      await testbed.start();
      await forget(page);
      await page.route(API_URL_PATTERN, delayRequest);
      await openDiscoveryTab(testbed);
      for (const [name, sign] of [
        ['校园', schools(page)],
        ['活动', shown(page, '进行中')],
      ] as const) {
        await Promise.all([waiting(page).first().waitFor(), tab(page, name).click()]);
        await page.waitForTimeout(300);
        await shoot(`waiting-${name}`);
        await sign.waitFor();
        await until(async () => !(await waiting(page).count()), 'the spinners have disappeared');
      }
    },
  },
  ...FAILURES.map(
    ({state, answer}): Flow => ({
      name: `squares show cached data while the backend ${state}`,
      async run(testbed) {
        const {page, shoot} = testbed;
        await openSquare(testbed, '校园');
        await schools(page).waitFor();
        await page.route(API_URL_PATTERN, answer);
        await openSquare(testbed, '校园');
        await schools(page).waitFor();
        await forget(page);
        await openDiscoveryTab(testbed);
        await tab(page, '校园').click();
        await again(page).waitFor();
        await shoot('no-campus');
        await tab(page, '活动').click();
        await until(
          async () => (await again(page).count()) === 1 && !(await waiting(page).count()),
          'the tab says that loading failed',
        );
        await shoot('no-activities');
        await page.unroute(API_URL_PATTERN);
        await again(page).last().click();
        await shown(page, '进行中').waitFor();
        // the retry has loaded the other tabs, too
        await tab(page, '校园').click();
        await schools(page).waitFor();
      },
    }),
  ),
  {
    name: 'squares open without data, and an empty list of activities says so',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      backend.answer({func: 'wexaFetchCampusSquareAchvData', answer: {mySchoolInfo: {}}});
      backend.answer({func: 'wexaFetchActivityList_v3_3', answer: {groupList: [], plateList: [], totalCnt: 0}});
      await openSquare(testbed, '校园');
      await schools(page).waitFor();
      await shoot('no-schools');
      await tab(page, '活动').click();
      await shown(page, '暂无数据').waitFor();
      await shoot('nothing');
    },
  },
  {
    name: 'squares: the latest articles can be limited to teachers and sorted by date of publication',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      const asked = () =>
        backend
          .calls()
          .filter(({func}) => func === 'wexaFetchContentFlowDatas')
          .map(({params}) =>
            Object.values(params as object)
              .slice(0, 2)
              .join(' '),
          );
      await page.goto(`${testbed.url}?gallery=discovery`);
      await shown(page, '只看最新发布').waitFor();
      await shown(page, '最后一班地铁开往海底').waitFor();
      await shoot('latest');
      await shown(page, '全部身份').click();
      await until(async () => {
        await shown(page, '老师')
          .last()
          .click({timeout: 500})
          .catch(() => undefined);
        return asked().includes('LAST_UPDATED_FEED Teacher');
      }, 'the client has requested articles by teachers');
      await shown(page, '作文课上的沉默').waitFor();
      await shown(page, '只看最新发布').click();
      await until(() => asked().at(-1) === 'ORIGINAL Teacher', 'the client has requested the order by publication');
      await shown(page, '作文课上的沉默').waitFor();
      await shoot('latest-teachers');
      assert.equal(asked().length, 3);
    },
  },
];
