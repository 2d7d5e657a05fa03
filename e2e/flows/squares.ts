import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE, type Stage, until} from '../flow';
import {button, mineTab, openFind, REQUESTS, signIn, signOut, slow, TROUBLES, tab} from '../steps';

const SQUARE = 'wexaFetchCampusSquareAchvData';
const ACTIVITIES = 'wexaFetchActivityList_v3_3';

const shown = (page: Page, text: string) => page.getByText(text, {exact: true}).locator('visible=true');
const ownSchool = (page: Page) => button(page, '我的学校');
const schools = (page: Page) => shown(page, '活跃学校');
const waiting = (page: Page) => page.getByLabel('加载中').locator('visible=true');

/** Scenes are opened over the tabs; the find page stays as it was. */
const findTab = async (page: Page, name: string) => {
  await page.getByLabel('发现', {exact: true}).last().click();
  await tab(page, '发现').click();
  await tab(page, name).click();
};

const asked = ({backend}: Stage, func: string) =>
  backend
    .calls()
    .filter(call => call.func === func)
    .map(({params}) => params as {groupId?: string; page?: number});

const roll = async (page: Page, way: number) => {
  await page.mouse.move(180, 400);
  await page.mouse.wheel(0, way);
};

/** The props that the school's page got; it covers the others. */
const openedSchool = (page: Page) =>
  page.evaluate(() => {
    const {routeName, params} = (globalThis as any).router.getRoutes().at(-1);
    return {routeName, ...params};
  });

export const flows: Flow[] = [
  {
    name: 'squares lead each reader to his own school',
    async run(stage) {
      const {page, backend, shoot} = stage;
      const schoolOf = (nickname: string) => {
        const user = backend.objects('_User').find(row => row.nickname === nickname);
        return backend.objects('UserDetail').find(row => row.objectId === user?.detail)?.campus;
      };
      await stage.start();
      await findTab(page, '校园');
      await schools(page).waitFor();
      assert.equal(await ownSchool(page).count(), 0);

      for (const one of [
        {phone: '13800000001', nickname: '林小满'},
        {phone: '13800000005', nickname: '陆听潮'},
      ]) {
        await signIn(stage, one);
        await findTab(page, '校园');
        await until(() => asked(stage, SQUARE).at(-1)?.groupId === schoolOf(one.nickname), 'his school is asked for');
        await ownSchool(page).scrollIntoViewIfNeeded();
        await shoot(one.phone);
        await until(async () => {
          await ownSchool(page).click();
          return (await openedSchool(page)).routeName === 'CAMPUS_DETAIL';
        }, 'the school opens');
        assert.equal((await openedSchool(page)).groupId, schoolOf(one.nickname));
        await page.goBack();
        await mineTab(page).click();
        await signOut(page);
        await page.goBack();
      }
    },
  },
];
