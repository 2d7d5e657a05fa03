import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {fillRegistration, friendsInviteCode, NEWCOMER, usersWithPhone} from '../newcomers';
import {
  button,
  dropResponse,
  goBackFrom,
  mineTab,
  openScene,
  requestSmsCode,
  STUDENT,
  submitLogin,
  tab,
} from '../steps';
import {type AuthorisationResult, mockShareModule} from '../thirdPartyAccounts';

const busy = (page: Page) => page.getByRole('progressbar');
const named = ({backend}: Testbed, nickname: string) =>
  backend.objects('_User').filter(user => user.nickname === nickname);

/** Opens the login page above another page, and signs in there with an account of another application. */
async function signInThrough(testbed: Testbed, thirdPartyAccount: AuthorisationResult, ...presses: string[]) {
  const {page, start} = testbed;
  await mockShareModule(page, thirdPartyAccount);
  await start();
  await openScene(page, 'ABOUT_US');
  await openScene(page, 'LOGIN_VIEW');
  // the last match: a page that is replaced stays until the new one has slid in
  for (const label of presses.length ? presses : ['微信登录']) await button(page, label).last().click();
}

async function assertBack({page}: Testbed, nickname: string) {
  await page.getByText('关于我们').waitFor();
  await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
  // a card that welcomes new users can show at any time
  const welcome = page.getByText('恭喜你成为WEXA的一员');
  const close = () => page.getByLabel('关闭').last().dispatchEvent('click');
  await page.addLocatorHandler(welcome, () => close().catch(() => undefined));
  await goBackFrom(page, page.getByText('关于我们'));
  await mineTab(page).click();
  await page.getByText(nickname, {exact: true}).filter({visible: true}).first().waitFor();
}

const stranger = {event: 'OnComplete', openId: 'stranger'} as const;

export const flows: Flow[] = [
  {
    name: 'a newcomer registers with the invite code of a friend',
    async run(testbed) {
      const {page, backend, start} = testbed;
      await start();
      await fillRegistration(testbed, 'ZZZZZZ');
      const register = button(page, '注册');
      await register.click();
      await page.getByText('邀请码不存在').waitFor();
      assert.equal(usersWithPhone(testbed, NEWCOMER.phone).length, 0);

      await page.getByPlaceholder('请输入邀请码(选填)').fill(friendsInviteCode(testbed));
      backend.answer({func: 'wexaRegisterWithVerifyMobile', delay: 2000});
      await register.dblclick();
      await busy(page).waitFor();
      // a message about the reward shows only if its notice arrives before the page closes, so don't wait for it
      await page.getByText('注册成功').waitFor();
      await page.getByPlaceholder('取个超酷的笔名').waitFor({state: 'detached'});
      await testbed.shoot('rewarded');
      await page.getByText(NEWCOMER.nickname, {exact: true}).last().waitFor();
      const [{objectId: invited}, ...others] = usersWithPhone(testbed, NEWCOMER.phone);
      assert.equal(others.length, 0);
      const invites = () => backend.objects('Invite').filter(invite => invite.invited === invited).length;
      await until(() => invites() === 1, 'the friend has one invited user');
    },
  },
  {
    name: 'a refused registration can be sent again, also one that succeeded without a response',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend, start} = testbed;
      await start();
      await fillRegistration(testbed);
      const register = button(page, '注册');
      const code = page.getByPlaceholder('请输入6位验证码');
      const right = await code.inputValue();
      await code.fill(right === '000000' ? '000001' : '000000');
      await register.click();
      await page.getByText('无效短信验证码').waitFor();
      await code.fill(right);
      backend.answer({func: 'wexaRegisterWithVerifyMobile', error: {code: 1, message: '系统繁忙'}, times: 1});
      await register.click();
      await page.getByText('未知错误系统繁忙').waitFor();

      await page.route(/wexaRegisterWithVerifyMobile/, dropResponse);
      await register.click();
      await page.getByText('网络错误').waitFor();
      await busy(page).waitFor({state: 'detached'});
      await testbed.shoot('lost');
      await register.click();
      await page.getByText('注册成功').waitFor();
      assert.equal(usersWithPhone(testbed, NEWCOMER.phone).length, 1);
      await page.getByPlaceholder('取个超酷的笔名').waitFor({state: 'detached'});
      await page.getByText(NEWCOMER.nickname, {exact: true}).last().waitFor();
    },
  },
  {
    name: 'a login with a known account of another application returns to the previous page',
    async run(testbed) {
      testbed.backend.answer({func: 'wexaLoginThroughThird', error: {code: 1, message: 'no'}, times: 1});
      const {page} = testbed;
      await signInThrough(testbed, {event: 'OnComplete', openId: 'wendi'});
      await until(
        () => testbed.backend.calls().some(({func}) => func === 'wexaLoginThroughThird'),
        'the client has tried to sign in',
      );
      await busy(page).waitFor({state: 'detached'});
      testbed.backend.answer({func: 'wexaCheckUserBindedWithThird', delay: 2000});
      await button(page, '微信登录').dblclick();
      await busy(page).waitFor();
      await assertBack(testbed, '闻笛');
    },
  },
  ...(
    [
      ['is cancelled', {event: 'OnCancel'}],
      ['is refused', {event: 'OnError'}],
      ['finds no application', {event: 'OnError', DATA: 'cn.sharesdk.wechat.utils.WechatClientNotExistException'}],
    ] as const
  ).map(
    ([end, thirdPartyAccount]): Flow => ({
      name: `the login page stays open when a login with another application ${end}`,
      async run(testbed) {
        const {page} = testbed;
        await signInThrough(testbed, thirdPartyAccount);
        const toast = page.getByText('你都没安装微信，干嘛调戏我');
        if ('DATA' in thirdPartyAccount) await toast.waitFor();
        else await page.waitForTimeout(400);
        assert.equal(await toast.count(), 'DATA' in thirdPartyAccount ? 1 : 0);
        assert.equal(await busy(page).count(), 0);
        assert(await button(page, '微信登录').isVisible());
        assert(!testbed.backend.calls().some(({func}) => func === 'wexaCheckUserBindedWithThird'));
      },
    }),
  ),
  {
    name: 'an unknown account of another application is bound to a new phone number, only once',
    async run(testbed) {
      const {page, backend} = testbed;
      await signInThrough(testbed, stranger);
      const code = await requestSmsCode(testbed, NEWCOMER.phone);
      await page.getByPlaceholder('请输入验证码').fill(code);
      const group = backend.objects('Group').find(({subType, inviteCode}) => subType === 'classSite' && inviteCode)!;
      const classCode = page.getByPlaceholder('请输入班级邀请码(选填)');
      await classCode.fill('ZZZZ');
      await button(page, '完成').click();
      await page.getByText('邀请码不存在').waitFor();
      await classCode.fill(group.inviteCode);

      await page.route(/wexaRegisterThroughThird/, dropResponse);
      await button(page, '完成').click();
      await busy(page).waitFor();
      await busy(page).waitFor({state: 'detached'});
      await testbed.shoot('lost');
      backend.answer({func: 'wexaJoinGroupViaInviteCode', delay: 2000});
      await button(page, '完成').dblclick();
      await page.getByText(/已绑定手机号，可用手机号登录/).waitFor();
      await testbed.shoot('bound');
      await assertBack(testbed, '山那边');

      const [{objectId, authData}, ...others] = usersWithPhone(testbed, NEWCOMER.phone);
      assert.equal(others.length, 0);
      assert.equal(authData.weixin.openId, stranger.openId);
      const memberships = backend
        .objects('GroupMember')
        .filter(({user, group: id}) => user === objectId && id === group.objectId);
      assert.equal(memberships.length, 1);
    },
  },
  {
    name: 'an unknown account of another application is merged into the user with the same phone number',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page} = testbed;
      await signInThrough(testbed, stranger, '用户注册', 'QQ登录');
      await page.getByText('绑定手机', {exact: true}).waitFor();
      await page.getByPlaceholder('请输入验证码').fill(await requestSmsCode(testbed, STUDENT.phone));
      await button(page, '完成').click();
      await page.getByText('已绑定原手机号，账号已进行合并').waitFor();
      await assertBack(testbed, STUDENT.nickname);
      assert.equal(usersWithPhone(testbed, STUDENT.phone)[0].authData.qq.openId, stranger.openId);
    },
  },
  {
    name: 'an unknown account of another application leads to the login page if its phone number is already registered',
    async run(testbed) {
      const {page, backend} = testbed;
      await signInThrough(testbed, stranger);
      await page.getByPlaceholder('请输入验证码').fill(await requestSmsCode(testbed, NEWCOMER.phone));
      backend.answer({func: 'wexaRegisterThroughThird', error: {code: 202, message: '已注册'}, times: 1});
      await button(page, '完成').click();
      await page.getByText('你的手机号已注册WEXA').waitFor();
      await button(page, '登录').last().click();
      await page.getByText('绑定手机', {exact: true}).waitFor({state: 'detached'});
      await submitLogin(page);
      await assertBack(testbed, STUDENT.nickname);
    },
  },
  {
    name: 'an unknown account of another application can skip binding a phone number',
    async run(testbed) {
      const {page, backend} = testbed;
      await signInThrough(testbed, stranger);
      const skip = async () => {
        await page.getByText('跳过', {exact: true}).click();
        await button(page, '坚决跳过').click();
      };
      backend.answer({func: 'wexaRegisterThroughThird', error: {code: 1, message: '系统繁忙'}, times: 1});
      await skip();
      await page.getByText('系统繁忙').waitFor();
      backend.answer({func: 'wexaRegisterThroughThird', delay: 2000});
      await skip();
      await busy(page).waitFor();
      await assertBack(testbed, '山那边');
      assert.equal(named(testbed, '山那边').length, 1);
    },
  },
  {
    name: 'the guide for newcomers leads to the home tabs',
    async run({page, start}) {
      await start();
      await openScene(page, 'GUIDE_VIEW');
      const enter = button(page, '立即体验WEXA');
      await enter.waitFor();
      await enter.click();
      await enter.waitFor({state: 'detached'});
      await tab(page, '发现').waitFor();
    },
  },
];
