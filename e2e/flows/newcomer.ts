import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {fillRegistration, friendsInviteCode, NEWCOMER, usersWithPhone} from '../newcomers';
import {
  API_URL_PATTERN,
  button,
  choosePhoto,
  delayRequest,
  dropResponse,
  middleOf,
  openScene,
  tapTwice,
} from '../steps';

const busy = (page: Page) => page.getByRole('progressbar');
const last = (page: Page, text: string) => page.getByText(text, {exact: true}).last();
const field = (page: Page, placeholder: string) => button(page, placeholder).last();

/** Registers a new user with a friend's invite code. */
async function register(testbed: Testbed) {
  const {page, start} = testbed;
  await start();
  await fillRegistration(testbed, friendsInviteCode(testbed));
  await tapTwice(page, await middleOf(button(page, '注册')));
  await page.getByPlaceholder('请输入6位验证码').waitFor({state: 'detached'});
}

/**
 * Whether the card with the result of the invite code shows. It opens only if the result arrives before the registration
 * page closes, 500 ms after the success message.
 */
const hasResultCard = ({page}: Testbed) => page.getByText('邀请码验证成功').isVisible();

async function closeCard(testbed: Testbed) {
  const {page} = testbed;
  if (!(await hasResultCard(testbed))) return;
  await page.goBack();
  await page.getByText('邀请码验证成功').waitFor({state: 'detached'});
}

/** Filters by area, then searches by name. */
async function findSchool({page}: Testbed, name: string) {
  await last(page, '福建省').click();
  await last(page, '厦门市').click();
  await last(page, '全部地区').click();
  await last(page, '灯塔中学').waitFor();
  await page.getByPlaceholder('搜索你的学校').fill(name);
  await last(page, '搜索').click();
  await last(page, '灯塔中学').waitFor({state: 'detached'});
  await last(page, name).click();
}

async function assertRewardedOnce(testbed: Testbed) {
  const {page, backend} = testbed;
  const [{objectId}, ...others] = usersWithPhone(testbed, NEWCOMER.phone);
  assert.equal(others.length, 0, 'there is one account');
  const rewards = () => backend.objects('Integral').filter(row => row.user === objectId && row.action === 'invite');
  await until(() => rewards().length === 1, 'there is one reward');
  await openScene(page, 'INTERGRAL_VIEW');
  await page.getByText('新用户奖励').waitFor();
  assert.equal(await page.getByText('新用户奖励').count(), 1);
  await testbed.shoot('points');
  return objectId;
}

async function fillBasics(testbed: Testbed, identity: string) {
  const {page} = testbed;
  await openScene(testbed.page, 'COMPLETE_BASIC_INFOS');
  const next = button(page, '下一步');
  await testbed.shoot('empty');
  await page.getByPlaceholder('取个超酷的笔名').fill('宋 晚舟');
  await field(page, '选择性别').click();
  await last(page, '女').click();
  await field(page, '选择身份').click();
  await last(page, identity).click();
  await next.click();
  await page.getByText('来张照片当头像吧').waitFor();
  await choosePhoto(testbed, page.getByLabel('选择图片'));
  await page.getByText('头像', {exact: true}).waitFor({state: 'detached'});
  return next;
}

export const flows: Flow[] = [
  {
    name: 'newcomer: a user who registers with an invite code and adds his school is rewarded once',
    async run(testbed) {
      const {page, backend} = testbed;
      await register(testbed);
      if (await hasResultCard(testbed)) await button(page, '去完善资料').click();
      else await openScene(page, 'EDIT_PROFILE_VIEW');
      await last(page, '添加学校信息').click();
      await last(page, '学校').click();
      await button(page, '手动选择').click();
      await findSchool(testbed, '凤凰木中学');
      await last(page, '学段').click();
      await last(page, '初中').click();
      for (const [row, year] of [
        ['开始时间', '2023年'],
        ['结束时间', ''],
      ]) {
        await last(page, row).click();
        if (year) await last(page, year).click();
        if (year) await last(page, '9月').click();
        await last(page, '确定').click();
      }
      await testbed.shoot('school');
      const submit = last(page, '提交');
      // the client looks for the record after the lost response, so that request must fail, too
      const requests = /wexaAddEducationRecord|wexaFetchUserEducationHistoryList/;
      await page.route(requests, dropResponse);
      await submit.click();
      const calls = () => backend.calls().filter(({func}) => func === 'wexaAddEducationRecord');
      await until(() => calls().length === 1, 'the client has sent the school');
      await busy(page).waitFor({state: 'detached'});
      await page.unroute(requests);
      await tapTwice(page, await middleOf(submit));
      await submit.waitFor({state: 'detached'});
      await page.getByText('凤凰木中学').last().waitFor();
      const userId = await assertRewardedOnce(testbed);
      assert.equal(backend.objects('Education').filter(({user}) => user === userId).length, 1);
    },
  },
  {
    name: 'newcomer: a student completes his profile and joins his class, once',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend} = testbed;
      await register(testbed);
      await closeCard(testbed);
      const next = await fillBasics(testbed, '学生-小学/初中/高中生');
      await testbed.shoot('filled');
      await page.route(/\/1\.1\/(classes|users)\//, dropResponse);
      await next.click();
      await page.getByText('网络错误').waitFor();
      await page.unroute(/\/1\.1\/(classes|users)\//);
      const calls = backend.calls().length;
      backend.answer({func: 'wexaCheckNickname', delay: 1000, times: 1});
      await tapTwice(page, await middleOf(next));
      await busy(page).waitFor();

      await field(page, '选择你的学校').waitFor();
      await testbed.shoot('school-empty');
      assert.equal(
        backend
          .calls()
          .slice(calls)
          .filter(({func}) => func === 'wexaCheckNickname').length,
        1,
      );
      await field(page, '选择你的学校').click();
      await last(page, '选择学校所在的地区').click();
      await findSchool(testbed, '凤凰木中学');
      await field(page, '选择年级').click();
      await last(page, '初二').click({trial: true});
      await testbed.shoot('grades');
      await last(page, '初二').click();
      await field(page, '凤凰木中学').waitFor();
      await field(page, '你的班级').click();
      await last(page, '我没有班级邀请码').click({trial: true});
      await testbed.shoot('modes');
      await last(page, '我没有班级邀请码').click();
      const done = button(page, '完成');
      await page.getByPlaceholder('请输入班级号(例：1608)').fill('a1');
      await done.click();
      await page.getByText('班级号不能小于2位').waitFor();
      await field(page, '我没有班级邀请码').click();
      await last(page, '我有班级邀请码').click();
      const code = page.getByPlaceholder('请输入4位数邀请码');
      assert.equal(await code.inputValue(), '');
      await code.fill('zzzz');
      await done.click();
      await page.getByText('邀请码不存在').waitFor();

      const group = backend.objects('Group').find(({subType, inviteCode}) => subType === 'classSite' && inviteCode)!;
      await code.fill(group.inviteCode.toLowerCase());
      await testbed.shoot('school-filled');
      await page.route(/wexaJoinGroupViaInviteCode/, dropResponse);
      await done.click();
      await busy(page).waitFor();
      await page.getByText('网络错误').waitFor();
      await busy(page).waitFor({state: 'detached'});
      assert.equal(await code.inputValue(), group.inviteCode);
      await page.unroute(/wexaJoinGroupViaInviteCode/);
      backend.answer({func: 'wexaJoinGroupViaInviteCode', delay: 1000, times: 1});
      await tapTwice(page, await middleOf(done));
      await page.getByText('欢迎加入WEXA').waitFor();
      await code.waitFor({state: 'detached'});

      const userId = await assertRewardedOnce(testbed);
      const memberships = backend
        .objects('GroupMember')
        .filter(({user, group: id}) => user === userId && id === group.objectId);
      assert.equal(memberships.length, 1);
      const supplements = backend
        .objects('Integral')
        .filter(({user, action}) => user === userId && action === 'SUPPLEMENT_USERINFO');
      assert.equal(supplements.length, 1);
    },
  },
  {
    name: 'newcomer: a guest and a teacher complete their profiles after requests have failed',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      await register(testbed);
      await closeCard(testbed);
      const next = await fillBasics(testbed, '其他-社会人士/特邀嘉宾/大学生等');
      await field(page, '其他-学生家长/社会人士/特邀嘉宾等').waitFor();
      await page.route(API_URL_PATTERN, route => route.abort());
      await next.click();
      await page.getByText('网络错误').waitFor();
      await busy(page).waitFor({state: 'detached'});
      await shoot('down');
      await page.unroute(API_URL_PATTERN);
      await page.route(API_URL_PATTERN, delayRequest);
      await tapTwice(page, await middleOf(next));
      await busy(page).waitFor();
      // the name, the picture, the profile and its points are sent one after another
      await page.getByText('欢迎加入WEXA').waitFor({timeout: 20_000});
      await next.waitFor({state: 'detached'});
      await page.unroute(API_URL_PATTERN);
      const [user] = usersWithPhone(testbed, NEWCOMER.phone);
      assert.deepEqual([user.nickname, user.type, user.gender], [NEWCOMER.nickname, 'other', 0]);
      assert.match(user.avatar, /^http/);

      await openScene(page, 'IDENTITY_SCHOOL_INFO_VIEW', {types: 'teacher'});
      await field(page, '选择你的学校').click();
      await last(page, '纸鹤中学').click();
      await field(page, '纸鹤中学').waitFor();
      assert.equal(await page.getByText('选择年级').count(), 0);
      const done = button(page, '完成');
      backend.answer({func: 'wexaUpdateUserDetailInfo', error: {code: 1, message: 'no'}, times: 1});
      await done.click();
      await page.getByText('完善学校信息失败').waitFor();
      await shoot('teacher');
      await done.click();
      await done.waitFor({state: 'detached'});
      await assertRewardedOnce(testbed);
    },
  },
];
