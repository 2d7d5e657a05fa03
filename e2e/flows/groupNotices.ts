import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  delayRequest,
  middleOf,
  openPageWithoutRequests,
  openScene,
  PASSWORD,
  STUDENT,
  signIn,
  tapTwice,
} from '../steps';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};
const CLASS = '初中2班';
const COLUMN = '批改本的边角';

/** The last match: pages below have back buttons, too. */
const back = (page: Page) => button(page, '返回').last().click();

/** Calls a cloud function as another user. */
async function actAs({url, backend}: Testbed, nickname: string, func: string, params: object) {
  const ask = async (path: string, body: object, session = '') => {
    const headers = {'content-type': 'application/json', 'x-lc-id': 'app', 'x-lc-key': 'key', 'x-lc-session': session};
    const answer = await fetch(`${url}/1.1/${path}`, {method: 'POST', headers, body: JSON.stringify(body)});
    assert.ok(answer.ok, `${path} was refused: ${answer.status}`);
    return answer.json();
  };
  const {username} = backend.objects('_User').find(user => user.nickname === nickname)!;
  const {sessionToken} = await ask('login', {username, password: PASSWORD});
  await ask(`functions/${func}`, params, sessionToken);
}

async function openKind({page}: Testbed, kind: string) {
  await page.getByRole('tab', {name: '消息', exact: true}).click();
  await page.getByText(kind, {exact: true}).last().click();
}

/** A group's row, with its count of new notices. */
const row = (page: Page, name: string, count = '') => page.getByRole('button', {name: `${name}${count}`, exact: true});

export const flows: Flow[] = [
  {
    name: 'notices of a class and of a column are counted until they are read',
    async run(testbed) {
      const {page, start, backend} = testbed;
      await start();
      await signIn(testbed, TEACHER);
      backend.answer({func: 'wexaFetchGroupsByIdList', error: {code: 1, message: 'refused'}, times: 1});
      await openKind(testbed, '校园');
      await page.getByText('点击重新加载').click();
      await row(page, CLASS).waitFor();
      const first = () =>
        page
          .getByRole('button', {name: /的主页$/})
          .first()
          .getAttribute('aria-label');
      assert.equal(await first(), '纸鹤中学的主页');

      // an application that arrives while the list is open is counted, and moves the class to the top
      await actAs(testbed, '小树苗', 'wexaSubmitApply', {applyType: 'joinGroup', groupId: groupId(CLASS, '纸鹤中学')});
      await row(page, CLASS, ' 1').waitFor();
      assert.equal(await first(), `${CLASS}的主页`);
      await row(page, CLASS, ' 1').click();
      await page.getByText(/^有\d+条新的加入申请，快去审核吧$/).click();
      await page.getByText('成员审核', {exact: true}).waitFor();
      await back(page);
      await back(page);
      await row(page, CLASS).waitFor();
      await back(page);

      await openKind(testbed, '专栏');
      await row(page, COLUMN).click();
      await page.getByText(/^有\d+条新的投稿申请，快去审核吧$/).waitFor();
      await page.getByText('我是有底线的').last().waitFor();
      const follower = {
        followerInfo: {id: idFromName('唐果')},
        followeeInfo: {groupId: groupId(COLUMN), id: groupId(COLUMN), groupType: 'interest'},
      };
      await actAs(testbed, '唐果', 'wexaFollowGroup', follower);
      await page.getByRole('link', {name: '唐果', exact: true}).click();
      await button(page, '私信').waitFor();
      await back(page);
      await back(page);
      // notices that arrived while their page was open count as read
      await row(page, COLUMN).waitFor();
    },
  },
  {
    name: 'notices of groups can be loaded again after the realtime connection failed',
    async run(testbed) {
      const {page, start, backend} = testbed;
      await start();
      backend.realtime('refused');
      await signIn(testbed, STUDENT);
      await openKind(testbed, '校园');
      // without a connection the client can't know whether there are notices
      await page.getByText('点击重新加载').waitFor({timeout: 30_000});
      assert.equal(await page.getByText('你可能还没找到你的组织').count(), 0);
      backend.realtime('open');
      await page.route(API_URL_PATTERN, delayRequest);
      await until(
        async () => {
          const again = page.getByText('点击重新加载');
          if (await again.isVisible()) await again.click({timeout: 500}).catch(() => undefined);
          return row(page, CLASS, ' 2').isVisible();
        },
        'the groups show',
        40_000,
      );

      backend.realtime('silent');
      await row(page, CLASS, ' 2').click();
      await page.getByLabel('加载中').last().waitFor();
      await page.getByText('点击重新加载').waitFor({timeout: 40_000});
      backend.realtime('open');
      await page.getByText('点击重新加载').click();
      await page.getByText('有画面感').first().waitFor({timeout: 40_000});
      await page.mouse.move(180, 400);
      await until(async () => {
        await page.mouse.wheel(0, 600);
        return page.getByText('我是有底线的').last().isVisible();
      }, 'all older notices have loaded');
    },
  },
  {
    name: 'service desks: a chat opens once, with a greeting, but not after the user has left the page',
    async run(testbed) {
      const {page, start, backend, url} = testbed;
      const greeting = (desk: string) => page.getByText(`你好，${desk}`);
      await start();
      await signIn(testbed, STUDENT);
      await openScene(page, 'SCHOOL_LIST_VIEW');
      await page.getByPlaceholder('搜索你的学校').fill('没有这所学校');
      await page.keyboard.press('Enter');
      const ask = button(page, '立即反馈');

      backend.answer({func: 'wexaGetMessageServerUserId', error: {code: 1, message: 'refused'}, times: 1});
      await ask.click();
      await page.getByText('网络错误').waitFor();
      await page.route(API_URL_PATTERN, delayRequest);
      await tapTwice(page, await middleOf(ask));
      // the chat must not open once the user has left the page
      await page.goBack();
      const quiet = await openPageWithoutRequests(page);
      await until(
        () => backend.calls().some(({func}) => func === 'wexaSendNormalMSg'),
        'the client has created the chat',
        15_000,
      );
      await page.unroute(API_URL_PATTERN);
      await quiet.waitFor();
      assert.equal(await page.getByPlaceholder('请输入消息').count(), 0);
      await back(page);

      await openScene(page, 'BANNER_DETAIL', {url: `${url}/pages/rules`, btnType: 'campus_support'});
      const support = button(page, '申请成为校园负责人');
      await support.waitFor();
      const before = backend.calls().at(-1)!.n;
      await tapTwice(page, await middleOf(support));
      await greeting('我是校园向导。学校想在这里安家，从这里开始。').waitFor();
      const asked = backend.calls(before).filter(({func}) => func === 'wexaGetMessageServerUserId');
      assert.equal(asked.length, 1);
    },
  },
];
