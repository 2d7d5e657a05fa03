import assert from 'node:assert/strict';
import type {Locator} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  delayRequest,
  FAILURES,
  goBackFrom,
  middleOf,
  openDiscoveryTab,
  openScene,
  STUDENT,
  signIn,
  submitLogin,
  tab,
  tapTwice,
} from '../steps';
import {signInWithoutBrowser} from './notices';

const PLATE = '诗与书信';
const OWNER = {phone: '13800000013', nickname: '裴远山'};
const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};

const isFollowed = ({backend}: Testbed, column: string) =>
  backend.objects('GroupFollow').some(({group, user}) => group === column && user === idFromName(STUDENT.nickname)) ||
  backend.objects('GroupMember').some(({group, user}) => group === column && user === idFromName(STUDENT.nickname));

export const flows: Flow[] = [
  {
    name: 'groups: a student follows a column, contributes an article, and joins a class',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      const sent = (func: string) => backend.calls().filter(call => call.func === func).length;
      await openDiscoveryTab(testbed);
      await tab(page, PLATE).click();
      await page.getByText('最新回复').last().waitFor();
      await shoot('plate');

      const column = backend
        .objects('Group')
        .find(
          ({subType, status, objectId}) =>
            subType === 'interest' && status === 'recognized' && !isFollowed(testbed, objectId),
        )!;
      await page.route(API_URL_PATTERN, FAILURES[1].answer);
      const openColumn = () => openScene(page, 'GROUP_DETAIL_VIEW', {groupId: column.objectId, groupType: 'interest'});
      await openColumn();
      await page.getByText('点击重新加载').last().waitFor();
      await page.unroute(API_URL_PATTERN);
      await page.getByText('点击重新加载').last().click();

      const follow = button(page, '关注').last();
      await follow.click();
      await submitLogin(page);
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      await page.route(/wexaFollowGroup/, delayRequest);
      const before = sent('wexaFollowGroup');
      await tapTwice(page, await middleOf(follow));
      await button(page, '已关注').last().waitFor();
      assert.equal(sent('wexaFollowGroup'), before + 1);
      await shoot('column');

      await button(page, '投稿').last().click();
      await page.getByText('选择作品').click();
      await button(page, '投稿').first().click();
      const waiting = page.getByText('审核中', {exact: true});
      await waiting.first().waitFor();
      await goBackFrom(page, waiting);
      await page.goBack();

      const site = {groupId: groupId('高中1班', '纸鹤中学'), groupType: 'classSite'};
      await openScene(page, 'GROUP_DETAIL_VIEW', site);
      await button(page, '申请加入').last().click();
      await page.route(/wexaSubmitApply/, delayRequest);
      const applied = sent('wexaSubmitApply');
      await tapTwice(page, await middleOf(page.getByText('申请加入').last()));
      await page.getByText('申请成功，请耐心等待审核').waitFor();
      await page.getByText('已申请', {exact: true}).last().waitFor();
      assert.equal(sent('wexaSubmitApply'), applied + 1);
      await shoot('class');

      const request = backend.objects('Status').findLast(({type}) => type === 'applyJoinGroup')!;
      const call = await signInWithoutBrowser(testbed, OWNER);
      await call('wexaApproveApply', {
        groupId: site.groupId,
        statusId: request.objectId,
        operType: 'APPROVE',
        applyType: 'joinGroup',
      });
      await page.goBack();
      await openScene(page, 'GROUP_DETAIL_VIEW', site);
      await page.getByText('已加入').last().waitFor();
      await page.getByText('提交作业').last().click();
      await page.getByText('发布文章').last().click();
      await button(page, '发布').last().waitFor();
    },
  },
  {
    name: 'groups: the sort menu of a class opens within the screen, and its tabs stay at the top',
    size: {width: 360, height: 640},
    async run(testbed) {
      const {page, start} = testbed;
      const placeOf = async (text: Locator) => (await text.boundingBox()) ?? assert.fail('the element isn’t visible');
      const scroll = async (distance: number) => {
        await page.mouse.move(180, 400);
        await page.mouse.wheel(0, distance);
      };
      await start();
      await page.route(API_URL_PATTERN, FAILURES[0].answer);
      await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: groupId('高中1班', '纸鹤中学'), groupType: 'classSite'});
      const reload = page.getByText('点击重新加载').last();
      await reload.waitFor();
      await page.unroute(API_URL_PATTERN);
      await page.route(API_URL_PATTERN, delayRequest);
      await reload.click();
      await reload.waitFor({state: 'detached', timeout: 1500});
      await page.unroute(API_URL_PATTERN);
      await goBackFrom(page, page.getByText('班级详情'));

      await signIn(testbed, TEACHER);
      await page.getByText('我的班级', {exact: true}).last().click();
      await page.route(/wexaGetGroupInfo_2/, delayRequest);
      await page.getByText('初中2班', {exact: true}).filter({visible: true}).last().click();
      await page.getByText('来自 纸鹤中学').waitFor();
      assert.equal(await page.getByText('申请加入').count(), 0, 'the teacher’s own class has no button to join it');
      await page.getByText('作业批阅').waitFor();

      const order = page.getByText('最新回复').last();
      await order.waitFor();
      await page.getByText('批改四十五本作文的晚上').last().waitFor();
      await scroll((await placeOf(order)).y - 560);
      await until(async () => (await placeOf(order)).y < 580, 'the sort button is at the bottom of the screen');
      await order.click();
      const released = page.getByText('最新发布').last();
      const {y, height} = await placeOf(released);
      assert.ok(y + height < 640, `the second entry of the sort menu is at ${y}, below the screen`);
      await released.click();

      await page.getByText('批改四十五本作文的晚上').last().waitFor();
      const essence = page.getByRole('tab', {name: '精华', exact: true});
      await until(async () => {
        await scroll(300);
        return (await essence.count()) === 2;
      }, 'the tabs stick to the top');
      const {y: top} = await placeOf(essence.last());
      await page.route(/wexaFetchRecommendDatas/, delayRequest);
      await essence.last().click();
      await page.getByText('值得慢慢读。').first().waitFor();
      assert.ok(Math.abs((await placeOf(essence.last())).y - top) < 2, 'the tabs have not moved');
    },
  },
];
