import assert from 'node:assert/strict';
import {type Flow, LARGE_PHONE, type Testbed} from '../flow';
import {
  API_URL_PATTERN,
  button,
  delayRequest,
  dropResponse,
  FAILURES,
  middleOf,
  openScene,
  STUDENT,
  signIn,
  tapTwice,
} from '../steps';

const NEWCOMER = '新来的同学';

const userNamed = ({backend}: Testbed, nickname: string) =>
  backend.objects('_User').find(user => user.nickname === nickname)!;
const detailOf = (testbed: Testbed, nickname: string) =>
  testbed.backend.objects('UserDetail').find(({userId}) => userId === userNamed(testbed, nickname).objectId)!;

async function signInAs(testbed: Testbed, nickname: string) {
  await testbed.start();
  await signIn(testbed, {phone: userNamed(testbed, nickname).mobilePhoneNumber, nickname});
}

/** Enters an invite code, and waits until the message `word` has appeared and disappeared. */
async function enter({page}: Testbed, code: string, word: string) {
  await page.getByPlaceholder('输入邀请码').fill(code);
  await button(page, '确认').click();
  await page.getByText(word).waitFor();
  await page.getByText(word).waitFor({state: 'detached'});
}

async function openOwnCode({page}: Testbed) {
  await page.getByText('邀请好友', {exact: true}).click();
  await button(page, '复制邀请码')
    .or(page.getByText('复制邀请码', {exact: true}))
    .first()
    .waitFor();
}

export const flows: Flow[] = [
  {
    name: 'a newcomer enters the invite codes of a friend and of a class',
    async run(testbed) {
      const {page, backend} = testbed;
      const friendsCode = detailOf(testbed, STUDENT.nickname).inviteCode;
      const {objectId: invited} = userNamed(testbed, NEWCOMER);
      const invites = () => backend.objects('Invite').filter(invite => invite.invited === invited);
      await signInAs(testbed, NEWCOMER);
      await page.getByText('邀请码', {exact: true}).click();
      await enter(testbed, '', '请输入邀请码');
      await enter(testbed, 'ab-12_', '邀请码格式不正确');
      assert.equal(await page.getByPlaceholder('输入邀请码').inputValue(), 'AB12_');
      assert(!backend.calls().some(({func}) => /ViaUserInviteCode|ViaInviteCode/.test(func)));
      await enter(testbed, 'ZZZZZZ', '邀请码错误');
      await enter(testbed, detailOf(testbed, NEWCOMER).inviteCode, '不能填写自己的邀请码哦');
      for (const {answer} of FAILURES) {
        await page.route(API_URL_PATTERN, answer);
        await enter(testbed, friendsCode, '请求异常，请重试');
        await page.unroute(API_URL_PATTERN);
      }
      assert.equal(invites().length, 0);

      await page.route(API_URL_PATTERN, delayRequest);
      await tapTwice(page, await middleOf(button(page, '确认')));
      await page.getByRole('progressbar').waitFor();
      await page.getByText('邀请码验证成功').waitFor();
      await page.unroute(API_URL_PATTERN);
      await testbed.shoot('accepted');
      assert.equal(invites().length, 1);
      assert.equal(backend.calls().filter(({func}) => func === 'wexaViaUserInviteCode').length, 3);
      await button(page, '去完善资料').click();
      await page.getByText('邀请码验证成功').waitFor({state: 'detached'});
      await page.getByText('修改个人资料').waitFor();
      await page.goBack();
      await enter(testbed, friendsCode, '已填写过邀请码 完善资料后获得奖励');

      const group = backend.objects('Group').find(({subType, inviteCode}) => subType === 'classSite' && inviteCode)!;
      const members = () =>
        backend.objects('GroupMember').filter(({user, group: id}) => user === invited && id === group.objectId);
      await page.route(/wexaJoinGroupViaInviteCode/, dropResponse);
      await enter(testbed, group.inviteCode, '请求异常，请重试');
      await page.unroute(/wexaJoinGroupViaInviteCode/);
      await button(page, '确认').click();
      await page.getByText('你已经是该班级成员').waitFor();
      await testbed.shoot('class');
      assert.equal(members().length, 1);
    },
  },
  {
    name: 'an invite code is refused if the user registered long ago',
    size: LARGE_PHONE,
    async run(testbed) {
      await signInAs(testbed, STUDENT.nickname);
      await testbed.page.getByText('邀请码', {exact: true}).click();
      await enter(testbed, detailOf(testbed, '许多多').inviteCode, '邀请码仅在注册10天用户有效');
      await testbed.shoot('late');
    },
  },
  {
    name: 'a member shares his invite code and sees the friends who used it',
    async run(testbed) {
      const {page} = testbed;
      await signInAs(testbed, STUDENT.nickname);
      await openOwnCode(testbed);
      await button(page, '复制邀请码').click();
      await page.getByText('邀请码已复制成功').waitFor();
      const {inviteCode} = detailOf(testbed, STUDENT.nickname);
      assert.equal(await page.evaluate(() => navigator.clipboard.readText()), inviteCode);
      await testbed.shoot('own');

      await button(page, '立即分享邀请').click();
      await page.getByText(`我是 ${STUDENT.nickname}`).waitFor();
      await testbed.shoot('picture');
      const [download] = await Promise.all([page.waitForEvent('download'), page.getByText('保存相册').click()]);
      assert.equal(await download.failure(), null);
      await page.getByText('保存成功').waitFor();

      await page.getByText('累计收益').click();
      await page.getByText('唐果').waitFor();
      assert.equal(await page.getByText('已注册并完善资料').count(), 2);
      await testbed.shoot('friends');
    },
  },
  {
    name: 'an invitation or a profile that cannot be shared says so',
    async run(testbed) {
      const {page} = testbed;
      await page.addInitScript('navigator.share = () => Promise.reject(new Error("no"))');
      await signInAs(testbed, STUDENT.nickname);
      await openScene(page, 'PERSONAL_PROFILE', {userId: userNamed(testbed, '沈砚秋').objectId});
      await page.getByLabel('更多').last().click();
      await page.getByText('分享主页').click();
      const told = page.getByText('分享失败', {exact: true});
      await told.waitFor();
      await told.waitFor({state: 'detached'});
      await openScene(page, 'INVITE_FRIEND');
      await button(page, '立即分享邀请').click();
      await button(page, '微信好友').click();
      await told.waitFor();
    },
  },
  {
    name: 'the page for invitations shares nothing while the code is missing, and loads again at a press',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend} = testbed;
      const {objectId, inviteCode} = detailOf(testbed, '许多多');
      backend.setObjects('UserDetail', [{objectId, inviteCode: ''}]);
      await signInAs(testbed, '许多多');
      await page.route(API_URL_PATTERN, route => route.abort());
      await openOwnCode(testbed);
      const reload = button(page, '点击重新加载');
      await reload.first().waitFor();
      await testbed.shoot('unknown');
      await page.getByText('复制邀请码', {exact: true}).click({force: true});
      await page.getByText('立即分享邀请', {exact: true}).click({force: true});
      assert.equal(await page.evaluate(() => navigator.clipboard.readText()), '');
      assert.equal(await page.getByText('邀请码已复制成功').or(page.getByText('保存相册')).count(), 0);

      await page.getByText('累计收益').click();
      await page.getByText('网络错误').waitFor();
      await page.unroute(API_URL_PATTERN);
      await reload.last().click();
      await page.getByText('还没有记录，快去邀请好友吧~').waitFor();
      await testbed.shoot('nobody');
      await page.goBack();
      backend.setObjects('UserDetail', [{objectId, inviteCode}]);
      await reload.first().click();
      await page.getByText(inviteCode, {exact: true}).waitFor();
    },
  },
];
