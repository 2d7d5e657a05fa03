import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  delayRequest,
  FAILURES,
  goBackFrom,
  holdRequests,
  middleOf,
  mineTab,
  openScene,
  signIn,
  submitLogin,
  tapTwice,
} from '../steps';
import {swipe} from './home';

const shown = (page: Page, text: string | RegExp) => page.getByText(text, {exact: true}).filter({visible: true}).last();
const again = (page: Page) => shown(page, '点击重新加载');

export const flows: Flow[] = [
  {
    name: 'school: a student looks around in his own school',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const calls = (func: string) => backend.calls().filter(call => call.func === func);
      await start();
      await signIn(testbed);
      await mineTab(page).click();

      // a page that could not be loaded must not look empty
      await page.route(API_URL_PATTERN, FAILURES[1].answer);
      await shown(page, '我的学校').click();
      await again(page).waitFor();
      assert.equal(await shown(page, /名成员/).count(), 0);
      await shoot('down');
      await page.unroute(API_URL_PATTERN);
      const ranking = 'wexaFetchCampusRankData';
      backend.answer({func: ranking, error: {code: 1, message: 'refused'}});
      await again(page).click();
      await shown(page, '32 名成员').waitFor();
      await shown(page, '本月排名').waitFor();

      await shown(page, '排行').click();
      await again(page).waitFor();
      backend.answer({func: ranking});
      await again(page).click();
      await shown(page, '查看全部班级(12)').waitFor();
      await shown(page, '精华').click();
      await shown(page, '外婆的秤').waitFor();
      await shown(page, '最新').click();
      await shown(page, '最新回复').click();
      await shown(page, '最新收录').click();
      const orders = () => calls('wexaFetchContentFlowDatas').map(({params}) => (params as {type: string}).type);
      await until(() => orders().includes('GROUP_ORIGINAL'), 'the client has requested the other order');

      await page.route(API_URL_PATTERN, delayRequest);
      await tapTwice(page, await middleOf(button(page, '关注').last()));
      await shown(page, '已关注').waitFor();
      await page.unroute(API_URL_PATTERN);
      assert.equal(backend.objects('GroupFollow').filter(({group}) => group === groupId('纸鹤中学')).length, 1);

      await shown(page, '32 名成员').click();
      await shown(page, '本月排名').waitFor({state: 'detached'});
      await shown(page, '许多多').click();
      const profile = page.getByLabel('私信');
      await profile.last().waitFor();
      await goBackFrom(page, profile);
      await goBackFrom(page, shown(page, '校友'));
      await shown(page, '排行').click();
      await shown(page, '语文老师，每年和学生通信一百封。').click();
      await profile.last().waitFor();
      await goBackFrom(page, profile);

      const message = 'wo ye kan jian na zhi ma que le';
      const messages = () => backend.objects('Comment').filter(({text}) => text === message);
      await shown(page, '留言板(5)').click();
      await shown(page, '输入内容参与讨论…').click();
      await page.locator('textarea:focus').waitFor();
      await page.keyboard.type(message);
      await tapTwice(page, await middleOf(button(page, '发布').last()));
      await shown(page, message).waitFor();
      await until(() => messages().length, 'the message is sent');
      assert.deepEqual(
        messages().map(({rootId}) => rootId),
        [groupId('纸鹤中学')],
      );
      await page.goBack();
      await shown(page, '留言板(6)').waitFor();

      await shown(page, /^[初高]中\d+班$/).click();
      await shown(page, '班级详情').waitFor();
    },
  },
  {
    name: 'school: a visitor looks around, and must sign in to follow the school or to comment',
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await openScene(page, 'CAMPUS_DETAIL', {groupId: groupId('纸鹤中学')});
      await shown(page, '32 名成员').waitFor();
      const login = page.getByPlaceholder('请输入密码');
      await button(page, '关注').last().click();
      await login.waitFor();
      await page.goBack();
      await login.waitFor({state: 'detached'});

      await shown(page, '留言板(5)').click();
      await shown(page, '输入内容参与讨论…').click();
      await submitLogin(page);
      await login.waitFor({state: 'detached'});
      await shown(page, '输入内容参与讨论…').click();
      await page.locator('textarea:focus').waitFor();
      await shoot('signed-in');
    },
  },
  {
    name: 'school: the articles stay where they are when the user’s classes above them have loaded',
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      const letThrough = await holdRequests(page, /wexaFetchUserGroupsByType/);
      await openScene(page, 'CAMPUS_HOME', {groupId: groupId('纸鹤中学')});
      const article = shown(page, '外婆的秤');
      await article.waitFor();
      const before = await article.boundingBox();
      letThrough();
      await shown(page, '初中2班').waitFor();
      assert.deepEqual(await article.boundingBox(), before);
    },
  },
  {
    name: 'school: the active schools are filtered by area, and one without members says so',
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await openScene(page, 'CAMPUS_DATA_LIST', {
        title: '活跃学校',
        dataType: 'campus',
        chooseAreaText: '选择学校所在的地区',
      });
      await shown(page, '纸鹤中学').waitFor();
      await shoot('active');
      await shown(page, '选择学校所在的地区').click();
      for (const area of ['福建省', '厦门市', '思明区']) await shown(page, area).click();
      await shown(page, '潮声中学').waitFor();
      assert.equal(await shown(page, '纸鹤中学').count(), 0);
      await shown(page, '福建省 厦门市 思明区').click();
      await shown(page, '全部省份').click();
      await shown(page, '纸鹤中学').waitFor();

      // the list has only some of a school's numbers, and the missing ones must not show as 0 on the school's page
      await page.route(API_URL_PATTERN, FAILURES[1].answer);
      await shown(page, '潮声中学').click();
      await again(page).waitFor();
      const rank = page.getByText('本月排名').last().locator('..');
      assert.equal(await rank.innerText(), '本月排名');
      await page.unroute(API_URL_PATTERN);
      // a pull has no effect while the page still loads
      await until(async () => {
        await swipe(page, [180, 200], [180, 500]);
        const people = page
          .getByText(/^\d+ 名成员$/)
          .last()
          .waitFor({timeout: 3000});
        return people.then(
          () => true,
          () => false,
        );
      }, 'pulling down loads the number of members');
      await until(async () => /\d/.test(await rank.innerText()), 'the ranking’s numbers show');
      await page.goBack();

      await openScene(page, 'CAMPUS_DETAIL', {groupId: groupId('海蛎巷中学')});
      await shown(page, '排行').click();
      await shown(page, '这个学校还没有一个人').waitFor();
      await page.getByLabel('更多', {exact: true}).last().click();
      await shown(page, '校园支持').click();
      await page.frameLocator('iframe').last().getByText('负责人做什么').waitFor();
      await shoot('guide');
      await button(page, '申请成为校园负责人').waitFor();
    },
  },
];
