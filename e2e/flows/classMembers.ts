import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, until} from '../flow';
import {button, longPressAndChoose, middleOf, openScene, restart, signIn, tapTwice} from '../steps';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};
const CLASS = groupId('初中2班', '纸鹤中学');
const refusal = {code: 1, message: 'refused'};

const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, {exact: true}).filter({visible: true}).last();
/** A member's row, found as a button: the class's page below this one also shows the names, but not as buttons. */
const member = (page: Page, name: string) => page.getByRole('button', {name: new RegExp(`^${name}`)});

export const flows: Flow[] = [
  {
    name: 'the owner of a class manages its members and applications',
    async run(testbed) {
      const {page, start, backend} = testbed;
      const sent = (func: string) => backend.calls().filter(call => call.func === func).length;
      const membershipOf = (nickname: string) =>
        backend.objects('GroupMember').find(({group, user}) => group === CLASS && user === idFromName(nickname));
      const choose = (nickname: string, entry: string) => longPressAndChoose(member(page, nickname), text(page, entry));
      const openMembers = async () => {
        await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: CLASS, groupType: 'classSite'});
        await text(page, /^\d+位成员$/).click();
        await text(page, '默认排序').waitFor();
      };
      await start();
      await signIn(testbed, TEACHER);
      await openMembers();

      backend.answer({func: 'wexaAddGroupAdmins', error: refusal, times: 1});
      await choose('许多多', '设为班级管理员');
      await until(() => sent('wexaAddGroupAdmins') === 1, 'the backend has refused the change');
      assert.equal(await text(page, '管理员').count(), 0);
      await choose('许多多', '设为班级管理员');
      await text(page, '管理员设置成功').waitFor();
      await member(page, '许多多 ?管理员').waitFor();

      await choose('唐果', '设为班级之星');
      await text(page, '班级之星').waitFor();

      await choose('林小满', '设置班内备注名');
      await page.getByPlaceholder(/^请填写您的备注名/).fill('小满同学');
      await text(page, '提交').click();
      await text(page, '小满同学').waitFor();

      await choose('唐果', '从该班级踢出');
      await button(page, '取消').last().click();
      await button(page, '确定').waitFor({state: 'detached'});
      await choose('唐果', '从该班级踢出');
      backend.answer({func: 'wexaRemoveGroupMembers_2', delay: 800, times: 1});
      await tapTwice(page, await middleOf(button(page, '确定').last()));
      await text(page, '踢出成员成功').waitFor();
      // this member is also star of the class, and the card that shows this must disappear, too
      await member(page, '唐果').waitFor({state: 'detached'});
      assert.equal(sent('wexaRemoveGroupMembers_2'), 1);
      await button(page, '返回').last().click();

      await button(page, '更多').last().click();
      await text(page, '成员审核').click();
      const decide = async (nickname: string, choice: string) => {
        // the innermost element that holds both the name and the button
        const applicant = page
          .getByText(nickname, {exact: true})
          .last()
          .locator('xpath=ancestor::*[.//*[text()="立即审核"]][1]');
        await applicant.getByText('立即审核').click();
        await text(page, choice).click();
      };
      await text(page, '江一苇').waitFor();
      backend.answer({func: 'wexaApproveApply', error: refusal, times: 1});
      const asked = sent('wexaFetchUserProcessList');
      await decide('江一苇', '通过审核');
      // the page accepts no other decision until it has the response
      await until(
        () => sent('wexaFetchUserProcessList') > asked,
        'the decision is refused, and the list requested again',
      );
      await decide('江一苇', '通过审核');
      await text(page, '已通过').waitFor();
      await decide('陆听潮', '拒绝申请');
      await text(page, '全部申请').click();
      await text(page, '未审核').click();
      await text(page, '顾北辰').waitFor();
      await until(
        async () => !(await text(page, /^(江一苇|陆听潮)$/).count()),
        'applications that were decided have left the list',
      );

      await restart(testbed, true);
      await openMembers();
      for (const name of ['江一苇', '小满同学', '许多多 ?管理员']) await member(page, name).waitFor();
      for (const name of ['唐果', '陆听潮']) assert.equal(await member(page, name).count(), 0);
      assert.deepEqual(
        [membershipOf('唐果'), membershipOf('陆听潮'), membershipOf('许多多')?.isAdmin],
        [undefined, undefined, true],
      );
    },
  },
];
