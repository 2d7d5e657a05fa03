import assert from 'node:assert/strict';
import {idOf} from '@/backend/ids';
import {groupId} from '@/backend/situations/groups';
import type {Flow, Stage} from '../flow';
import {
  button,
  middleOf,
  open,
  openFind,
  REQUESTS,
  STUDENT,
  slow,
  submitLogin,
  TROUBLES,
  tab,
  tapTwice,
} from '../steps';
import {someoneElse} from './notices';

const PLATE = '诗与书信';
const OWNER = {phone: '13800000013', nickname: '裴远山'};

const isFollowed = ({backend}: Stage, column: string) =>
  backend.objects('GroupFollow').some(({group, user}) => group === column && user === idOf(STUDENT.nickname)) ||
  backend.objects('GroupMember').some(({group, user}) => group === column && user === idOf(STUDENT.nickname));

export const flows: Flow[] = [
  {
    name: 'groups: a student follows a column, brings a text, and joins a class',
    async run(stage) {
      const {page, backend, shoot} = stage;
      const sent = (func: string) => backend.calls().filter(call => call.func === func).length;
      await openFind(stage);
      await tab(page, PLATE).click();
      await page.getByText('最新回复').last().waitFor();
      await shoot('plate');

      const column = backend
        .objects('Group')
        .find(
          ({subType, status, objectId}) =>
            subType === 'interest' && status === 'recognized' && !isFollowed(stage, objectId),
        )!;
      await page.route(REQUESTS, TROUBLES[1].answer);
      const openColumn = () => open(page, 'GROUP_DETAIL_VIEW', {groupId: column.objectId, groupType: 'interest'});
      await openColumn();
      await page.getByText('点击重新加载').last().waitFor();
      await page.unroute(REQUESTS);
      await page.getByText('点击重新加载').last().click();

      const follow = button(page, '关注').last();
      await follow.click();
      await submitLogin(page);
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      await page.route(/wexaFollowGroup/, slow);
      const before = sent('wexaFollowGroup');
      await tapTwice(page, await middleOf(follow));
      await button(page, '已关注').last().waitFor();
      assert.equal(sent('wexaFollowGroup'), before + 1);
      await shoot('column');

      await button(page, '投稿').last().click();
      await page.getByText('选择作品').click();
      await button(page, '投稿').first().click();
      await page.getByText('审核中', {exact: true}).first().waitFor();
      await page.goBack();

      await page.goBack();

      const site = {groupId: groupId('高中1班', '纸鹤中学'), groupType: 'classSite'};
      await open(page, 'GROUP_DETAIL_VIEW', site);
      await button(page, '申请加入').last().click();
      await page.route(/wexaSubmitApply/, slow);
      const applied = sent('wexaSubmitApply');
      await tapTwice(page, await middleOf(page.getByText('申请加入').last()));
      await page.getByText('申请成功，请耐心等待审核').waitFor();
      await page.getByText('已申请', {exact: true}).last().waitFor();
      assert.equal(sent('wexaSubmitApply'), applied + 1);
      await shoot('class');

      const request = backend.objects('Status').findLast(({type}) => type === 'applyJoinGroup')!;
      const call = await someoneElse(stage, OWNER);
      await call('wexaApproveApply', {
        ...{groupId: site.groupId, statusId: request.objectId},
        ...{operType: 'APPROVE', applyType: 'joinGroup'},
      });
      await page.goBack();
      await open(page, 'GROUP_DETAIL_VIEW', site);
      await page.getByText('已加入').last().waitFor();
      await page.getByText('提交作业').last().click();
      await page.getByText('发布文章').last().click();
      await button(page, '发布').last().waitFor();
    },
  },
];
