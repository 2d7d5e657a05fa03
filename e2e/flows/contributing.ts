import assert from 'node:assert/strict';
import {groupId} from '@/backend/seeds/groups';
import type {Flow} from '../flow';
import {button, delayRequest, FAILURES, middleOf, openScene, signIn, tapTwice} from '../steps';

const COLUMN = groupId('海边来信');
const PLATE = groupId('成长习作');
const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};

export const flows: Flow[] = [
  {
    name: 'contributing: two quick taps contribute an article only once, and add a column to a plate only once',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const sent = (func: string) => backend.calls().filter(call => call.func === func).length;
      await start();
      await signIn(testbed, TEACHER);

      const activeUserId = backend.objects('_User').find(({nickname}) => nickname === TEACHER.nickname)!.objectId;
      const site = {id: COLUMN, subType: 'interest'};
      await openScene(page, 'GROUP_CONTRIBUTE_VIEW', {title: '投稿到专栏', groupType: 'interest', site, activeUserId});
      const offer = button(page, '投稿').first();
      await offer.waitFor();
      for (const {answer, toast} of FAILURES) {
        await page.route(/wexaSubmitApply/, answer);
        await offer.click();
        await page.getByText(toast('投稿失败')).waitFor();
        await page.getByText(toast('投稿失败')).waitFor({state: 'detached'});
        await page.unroute(/wexaSubmitApply/);
      }
      const before = sent('wexaSubmitApply');
      await page.route(/wexaSubmitApply/, delayRequest);
      await tapTwice(page, await middleOf(offer));
      await page.getByText('审核中', {exact: true}).first().waitFor();
      assert.equal(sent('wexaSubmitApply'), before + 1);

      await page.getByText('在我的公开文章中搜索').click();
      const search = page.getByPlaceholder('在我的公开文章中搜索');
      await search.fill('没有这样的字');
      await page.getByText('很遗憾没有找到哦').waitFor();
      await page.getByText('取消', {exact: true}).click();
      await search.waitFor({state: 'detached'});
      await page.getByText('审核中', {exact: true}).first().waitFor();

      const {abstUser: userId} = backend.objects('Group').find(({objectId}) => objectId === PLATE)!;
      await openScene(page, 'SEARCH_REC_GROUP', {groupId: PLATE, userId, isGroupAdmin: true});
      const words = page.getByPlaceholder('输入专栏名或标签');
      await words.fill('海边来信');
      await words.press('Enter');
      await page.getByText('每封信里都有一点盐。').waitFor();
      await page.route(/wexaRecommendGroupIntoThisGroup/, delayRequest);
      await tapTwice(page, await middleOf(button(page, '添加')));
      await button(page, '已添加').waitFor();
      assert.equal(sent('wexaRecommendGroupIntoThisGroup'), 1);
    },
  },
];
