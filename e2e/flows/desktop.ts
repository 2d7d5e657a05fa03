import assert from 'node:assert/strict';
import type {Locator, Page} from 'playwright-core';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, until} from '../flow';
import {
  button,
  chooseTab,
  middleOf,
  mineTab,
  openDiscoveryTab,
  openScene,
  PASSWORD,
  STUDENT,
  signInButton,
  tab,
} from '../steps';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};

async function dragLeft(page: Page, target: Locator, distance: number) {
  const {x, y} = await middleOf(target);
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x - distance, y + 3, {steps: 4});
  await page.mouse.up();
}

const isInColumn = async (page: Page, place: Locator) => {
  const box = await place.boundingBox();
  const middle = page.viewportSize()!.width / 2;
  return Boolean(box) && box!.x >= middle - 240 && box!.x + box!.width <= middle + 240;
};

export const flows: Flow[] = [
  {
    name: 'desktop: the keyboard is enough to log in, and dragging with the mouse scrolls sideways',
    size: {width: 1366, height: 768},
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      backend.message({from: STUDENT.nickname, to: TEACHER.nickname, text: '老师好'});
      await openDiscoveryTab(testbed);
      await mineTab(page).click();
      await signInButton(page).click();
      await page.getByPlaceholder('请输入手机号或邮箱').click();
      await page.keyboard.insertText(TEACHER.phone);
      await page.keyboard.press('Tab');
      await page.keyboard.insertText(PASSWORD);
      await page.keyboard.press('Enter');
      await page.getByText(TEACHER.nickname, {exact: true}).filter({visible: true}).first().waitFor();

      await chooseTab(tab(page, '发现'));
      const tabs = page.getByRole('tablist').filter({hasText: '推荐'}).getByRole('tab');
      await tabs.last().waitFor();
      assert(!(await isInColumn(page, tabs.last())));
      await dragLeft(page, tabs.nth(4), 300);
      await until(() => isInColumn(page, tabs.last()), 'the last tab shows');
      assert.equal(
        await tabs.first().getAttribute('aria-selected'),
        'true',
        'dragging the tabs doesn’t select another tab',
      );
      await shoot('find');

      await page.getByRole('tab', {name: '消息', exact: true}).click();
      await page.getByRole('tab', {name: '私信', exact: true}).click();
      const said = page.getByText('老师好');
      await dragLeft(page, said, 50);
      const remove = button(page, '删除').first();
      await until(() => isInColumn(page, remove), 'the row shows its delete button');
      await shoot('messages');
      await remove.click();
      await said.waitFor({state: 'detached'});

      await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: groupId('初中2班', '纸鹤中学'), groupType: 'classSite'});
      await dragLeft(page, button(page, '作业布置').last(), 300);
      const handIn = button(page, '提交作业').last();
      await until(() => isInColumn(page, handIn), 'the second page shows');
      await shoot('class');
      await handIn.click();
      await page.getByText('发布文章').last().waitFor();
    },
  },
  {
    name: 'desktop: a window that is narrower than the page scrolls sideways',
    size: {width: 1366, height: 768},
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await tab(page, '文库').click();
      await page.getByText('全部文章').filter({visible: true}).first().click();
      const label = button(page, '标题');
      await label.waitFor();
      await page.setViewportSize({width: 420, height: 768});
      const edges = async () => {
        const {x, width} = (await page.locator('#root > div > div').first().boundingBox())!;
        return [x, x + width];
      };
      await until(async () => (await edges()).join() === '0,480', 'the page starts at its left edge');
      await shoot('left');
      await page.mouse.move(200, 400);
      await page.mouse.wheel(300, 0);
      await until(async () => (await edges()).join() === '-60,420', 'the page has scrolled to its right edge');

      // measured from the application's left edge, because pressing the button may scroll the window
      const fromLeft = async () => (await label.boundingBox())!.x - (await edges())[0];
      const field = await fromLeft();
      await label.click();
      await button(page, '作者').waitFor();
      await shoot('right');
      assert(Math.abs((await fromLeft()) - field) < 2, 'the menu opens under its button');
    },
  },
];
