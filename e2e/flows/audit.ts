import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, type Testbed, until} from '../flow';
import {button, goBackFrom, longPressAndChoose, middleOf, openScene, signIn, tapTwice} from '../steps';
import {signInWithoutBrowser} from './notices';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};
const ADMINISTRATOR = {phone: '13800000003', nickname: '站长老周'};
const COLUMN = '批改本的边角';
const PLATE = '成长习作';
const READ = '在阳台上数流星';
const REASON = '文章还需精益求精，继续加油，我很看好你呦！';
const APPROVE = 'wexaApproveApply';

const back = (page: Page) => button(page, '返回').last().click();
const auditButton = (page: Page) => button(page, '审核').filter({visible: true}).first();
const auditTab = (page: Page, name: string) => page.getByRole('tab', {name, exact: true}).last();

/** The contributions to a group that await review, read from the backend. */
function waitingIn({backend}: Testbed, name: string) {
  const group = groupId(name);
  const asked = new Set(
    backend
      .objects('Status')
      .flatMap(row => (row.type === 'applyContribute' && row.group === group ? row.metadata : [])),
  );
  return backend
    .objects('StatusMetadata')
    .filter(({objectId, applyStatus}) => applyStatus === 'approving' && asked.has(objectId));
}

/** Checks that the review centre and the 我的 tab show the backend's counts. Ends in the review centre. */
async function compareCounts(testbed: Testbed) {
  const {page} = testbed;
  const counts = [COLUMN, PLATE].map(name => ({name, count: waitingIn(testbed, name).length}));
  for (const {name, count} of counts) await page.getByRole('button', {name: `${name} 待审核 ${count}篇`}).waitFor();
  await back(page);
  await page.getByText(`${counts.reduce((sum, {count}) => sum + count, 0)}篇作品待审核`).click();
}

const PAGE = 3;

/**
 * Approves all but seven of the column's contributions, which makes the flow faster. The backend returns the seven in
 * pages of `PAGE` rows, so that the list still has three pages.
 */
async function keepThreePages(testbed: Testbed) {
  const {page, backend} = testbed;
  const gone = waitingIn(testbed, COLUMN).slice(2 * PAGE + 1);
  backend.setObjects(
    'StatusMetadata',
    gone.map(row => ({...row, applyStatus: 'approved'})),
  );
  await page.route(/wexaFetchContributeApplies/, async route => {
    const {page: number = 0, ...asked} = route.request().postDataJSON();
    if (asked.applyStatus !== 'approving') return route.continue();
    const response = await route.fetch({postData: {...asked, page: 0}});
    const {result} = await response.json();
    const statuses = result.statuses.slice(number * PAGE, (number + 1) * PAGE);
    await route.fulfill({response, json: {result: {...result, statuses}}});
  });
}

async function approveFirst(testbed: Testbed, name: string) {
  const {page} = testbed;
  const before = waitingIn(testbed, name).length;
  const pressed = await auditButton(page).elementHandle();
  await pressed!.click();
  await page.getByText('通过审核').click();
  await until(() => waitingIn(testbed, name).length < before, 'the contribution is approved');
  // the row stays, and ignores presses, until the page has the response
  await pressed!.waitForElementState('hidden');
}

/**
 * Presses where the next row's button is, just when the approved row disappears. The rows below move up at this moment,
 * so the press would hit a different row and must be ignored.
 */
async function pressNextRow(testbed: Testbed) {
  const {page, backend} = testbed;
  const buttons = button(page, '审核').filter({visible: true});
  const next = await middleOf(buttons.nth(1));
  const pressed = await buttons.first().elementHandle();
  backend.answer({func: APPROVE, delay: 1500, times: 1});
  await pressed!.click();
  await page.getByText('通过审核').click();
  await page.getByText('通过审核').waitFor({state: 'detached'});
  await pressed!.evaluate(async (row: any, {x, y}) => {
    const {document, requestAnimationFrame, MouseEvent} = globalThis as any;
    while (row.isConnected) await new Promise(requestAnimationFrame);
    document.elementFromPoint(x, y).dispatchEvent(new MouseEvent('click', {bubbles: true}));
  }, next);
  await page.waitForTimeout(700);
  assert.equal(await page.getByText('通过审核').count(), 0, 'a row that has just moved ignores the press');
}

export const flows: Flow[] = [
  {
    name: 'audit: a manager approves and rejects three pages of contributions',
    async run(testbed) {
      const {page, start, backend} = testbed;
      await keepThreePages(testbed);
      await start();
      await openScene(page, 'AUDIT_INDEX');
      await page.getByText('文章审核中心').waitFor();
      // nothing loads for somebody who isn't signed in
      await page.getByRole('progressbar').filter({visible: true}).waitFor({state: 'detached'});
      await back(page);
      await signIn(testbed, TEACHER);
      const entry = page.getByText(/篇作品待审核$/);
      await entry.waitFor();
      backend.answer({func: 'wexaFetchGroupWhichCanManage', error: {code: 1, message: 'refused'}, times: 1});
      await entry.click();
      await page.getByText('点击重新加载').click();
      await compareCounts(testbed);

      await page.getByRole('button', {name: new RegExp(`${COLUMN} 待审核`)}).click();
      await auditButton(page).click();
      await page.getByText('拒绝', {exact: true}).click();
      const field = page.getByPlaceholder('说点安慰的话吧');
      await button(page, '跳过').waitFor();
      await field.fill('长'.repeat(101));
      await page.getByText('101/100').waitFor();
      await button(page, '提交').click();
      await page.getByText('超过字数限制，请重新提交').waitFor();
      await page.getByText(REASON).last().click();
      await page.getByText(`${REASON.length}/100`).waitFor();

      const asked = backend.calls().at(-1)!.n;
      backend.answer({func: APPROVE, error: {code: 1, message: 'refused'}, times: 1});
      await button(page, '提交').click();
      await page.getByText('请求失败').waitFor();
      assert.equal(await field.inputValue(), REASON);
      backend.answer({func: APPROVE, delay: 1500, times: 1});
      await tapTwice(page, await middleOf(button(page, '提交')));
      await page.getByText('拒绝成功').waitFor();
      await field.waitFor({state: 'detached'});
      assert.equal(backend.calls(asked).filter(({func}) => func === APPROVE).length, 2);

      await pressNextRow(testbed);
      while (waitingIn(testbed, COLUMN).length) await approveFirst(testbed, COLUMN);
      await page.getByText('当前无待审核投稿作品').waitFor();
      await auditTab(page, '已拒绝').click();
      await longPressAndChoose(page.getByText(`拒绝理由：${REASON}`), page.getByText('撤销审核'));
      await page.getByText('撤销投稿成功').waitFor();
      assert.equal(waitingIn(testbed, COLUMN).length, 1);
      await back(page);
      await compareCounts(testbed);
      await page.getByRole('button', {name: new RegExp(`${COLUMN} 待审核`)}).click();
      await approveFirst(testbed, COLUMN);
      await page.getByText('当前无待审核投稿作品').waitFor();
      await back(page);
      await compareCounts(testbed);

      // review a contribution on its article's page
      await page.getByRole('button', {name: new RegExp(`${PLATE} 待审核`)}).click();
      await page
        .getByText(/^投稿人: /)
        .filter({visible: true})
        .first()
        .click();
      await page.getByText('立即体验').click();
      await page.getByText(`[版块]${PLATE}(待审核)`).waitFor();
      await button(page, '拒绝').click();
      await page.getByText('主题与质量都不太符合版块要求。').waitFor();
      await button(page, '跳过').click();
      await page.getByText('(待审核)').waitFor({state: 'detached'});
      await goBackFrom(page, page.getByText(/^转发 \(/));

      // an administrator approves the contribution while the teacher has its article open
      const others = page.getByText(/^投稿人: /).filter({visible: true});
      await others.nth(1).waitFor();
      await page.getByText(READ).click();
      await page.getByText('(待审核)').waitFor();
      const call = await signInWithoutBrowser(testbed, ADMINISTRATOR);
      const content = feedId(READ);
      const {objectId: statusId} = backend
        .objects('Status')
        .find(row => row.type === 'applyContribute' && row.group === groupId(PLATE) && row.content === content)!;
      await call(APPROVE, {statusId, operType: 'APPROVE', applyType: 'contribute'});
      await button(page, '拒绝').click();
      await button(page, '跳过').click();
      await page.getByText('该申请已经处理过了').waitFor();
      await goBackFrom(page, page.getByText(/^转发 \(/));
      await until(
        async () => (await others.count()) === 1,
        'the contribution that was already approved has left the list',
      );
      await approveFirst(testbed, PLATE);
      await back(page);
      await compareCounts(testbed);
    },
  },
  {
    name: 'audit: a manager who returns to the list sees the contributions that are waiting now',
    async run(testbed) {
      const {page, start, backend} = testbed;
      const setWaiting = (applyStatus: string, rows = waitingIn(testbed, COLUMN)) =>
        backend.setObjects(
          'StatusMetadata',
          rows.map(({objectId}) => ({objectId, applyStatus})),
        );
      const others = page.getByText(/^投稿人: /).filter({visible: true});
      await start();
      await signIn(testbed, TEACHER);
      await openScene(page, 'AUDIT_HOME', {groupId: groupId(COLUMN), groupType: 'interest', groupName: COLUMN});
      await others.first().click();
      await page.getByText('立即体验').click();
      await page.getByText(`[专栏]${COLUMN}(待审核)`).waitFor();
      await goBackFrom(page, page.getByText(/^转发 \(/));

      const three = waitingIn(testbed, COLUMN).slice(0, 3);
      setWaiting('approved');
      await auditTab(page, '已通过').click();
      await auditTab(page, '待审核').click();
      await page.getByText('当前无待审核投稿作品').waitFor();
      setWaiting('approving', three);
      await page.getByText('进入专栏').click();
      await page.getByText('3篇作品待审核').click();
      await until(async () => (await others.count()) === 3, 'the list shows the new contributions');
    },
  },
];
