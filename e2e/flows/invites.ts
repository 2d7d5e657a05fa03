import assert from 'node:assert/strict';
import {type Flow, LARGE_PHONE, type Stage} from '../flow';
import {
  button,
  delayRequest,
  dropResponse,
  FAILURES,
  middleOf,
  open,
  REQUESTS,
  STUDENT,
  signIn,
  tapTwice,
} from '../steps';

const NEWCOMER = '新来的同学';

const userNamed = ({backend}: Stage, nickname: string) =>
  backend.objects('_User').find(user => user.nickname === nickname)!;
const detailOf = (stage: Stage, nickname: string) =>
  stage.backend.objects('UserDetail').find(({userId}) => userId === userNamed(stage, nickname).objectId)!;

async function signInAs(stage: Stage, nickname: string) {
  await stage.start();
  await signIn(stage, {phone: userNamed(stage, nickname).mobilePhoneNumber, nickname});
}

/** Enters an invite code, and waits until the message `word` has appeared and disappeared. */
async function enter({page}: Stage, code: string, word: string) {
  await page.getByPlaceholder('输入邀请码').fill(code);
  await button(page, '确认').click();
  await page.getByText(word).waitFor();
  await page.getByText(word).waitFor({state: 'detached'});
}

async function openOwnCode({page}: Stage) {
  await page.getByText('邀请好友', {exact: true}).click();
  await button(page, '复制邀请码')
    .or(page.getByText('复制邀请码', {exact: true}))
    .first()
    .waitFor();
}

export const flows: Flow[] = [
  {
    name: 'a newcomer enters the invite codes of a friend and of a class',
    async run(stage) {
      const {page, backend} = stage;
      const friendsCode = detailOf(stage, STUDENT.nickname).inviteCode;
      const {objectId: invited} = userNamed(stage, NEWCOMER);
      const invites = () => backend.objects('Invite').filter(invite => invite.invited === invited);
      await signInAs(stage, NEWCOMER);
      await page.getByText('邀请码', {exact: true}).click();
      await enter(stage, '', '请输入邀请码');
      await enter(stage, 'ab-12_', '邀请码格式不正确');
      assert.equal(await page.getByPlaceholder('输入邀请码').inputValue(), 'AB12_');
      assert(!backend.calls().some(({func}) => /ViaUserInviteCode|ViaInviteCode/.test(func)));
      await enter(stage, 'ZZZZZZ', '邀请码错误');
      await enter(stage, detailOf(stage, NEWCOMER).inviteCode, '不能填写自己的邀请码哦');
      for (const {answer} of FAILURES) {
        await page.route(REQUESTS, answer);
        await enter(stage, friendsCode, '请求异常，请重试');
        await page.unroute(REQUESTS);
      }
      assert.equal(invites().length, 0);

      await page.route(REQUESTS, delayRequest);
      await tapTwice(page, await middleOf(button(page, '确认')));
      await page.getByRole('progressbar').waitFor();
      await page.getByText('邀请码验证成功').waitFor();
      await page.unroute(REQUESTS);
      await stage.shoot('accepted');
      assert.equal(invites().length, 1);
      assert.equal(backend.calls().filter(({func}) => func === 'wexaViaUserInviteCode').length, 3);
      await button(page, '去完善资料').click();
      await page.getByText('邀请码验证成功').waitFor({state: 'detached'});
      await page.getByText('修改个人资料').waitFor();
      await page.goBack();
      await enter(stage, friendsCode, '已填写过邀请码 完善资料后获得奖励');

      const group = backend.objects('Group').find(({subType, inviteCode}) => subType === 'classSite' && inviteCode)!;
      const members = () =>
        backend.objects('GroupMember').filter(({user, group: id}) => user === invited && id === group.objectId);
      await page.route(/wexaJoinGroupViaInviteCode/, dropResponse);
      await enter(stage, group.inviteCode, '请求异常，请重试');
      await page.unroute(/wexaJoinGroupViaInviteCode/);
      await button(page, '确认').click();
      await page.getByText('你已经是该班级成员').waitFor();
      await stage.shoot('class');
      assert.equal(members().length, 1);
    },
  },
  {
    name: 'an invite code is refused if the user registered long ago',
    size: LARGE_PHONE,
    async run(stage) {
      await signInAs(stage, STUDENT.nickname);
      await stage.page.getByText('邀请码', {exact: true}).click();
      await enter(stage, detailOf(stage, '许多多').inviteCode, '邀请码仅在注册10天用户有效');
      await stage.shoot('late');
    },
  },
  {
    name: 'a member shares his invite code and sees the friends who used it',
    async run(stage) {
      const {page} = stage;
      await signInAs(stage, STUDENT.nickname);
      await openOwnCode(stage);
      await button(page, '复制邀请码').click();
      await page.getByText('邀请码已复制成功').waitFor();
      const {inviteCode} = detailOf(stage, STUDENT.nickname);
      assert.equal(await page.evaluate(() => navigator.clipboard.readText()), inviteCode);
      await stage.shoot('own');

      await button(page, '立即分享邀请').click();
      await page.getByText(`我是 ${STUDENT.nickname}`).waitFor();
      await stage.shoot('picture');
      const [download] = await Promise.all([page.waitForEvent('download'), page.getByText('保存相册').click()]);
      assert.equal(await download.failure(), null);
      await page.getByText('保存成功').waitFor();

      await page.getByText('累计收益').click();
      await page.getByText('唐果').waitFor();
      assert.equal(await page.getByText('已注册并完善资料').count(), 2);
      await stage.shoot('friends');
    },
  },
  {
    name: 'an invitation or a profile that cannot be shared says so',
    async run(stage) {
      const {page} = stage;
      await page.addInitScript('navigator.share = () => Promise.reject(new Error("no"))');
      await signInAs(stage, STUDENT.nickname);
      await open(page, 'PERSONAL_PROFILE', {userId: userNamed(stage, '沈砚秋').objectId});
      await page.getByLabel('更多').last().click();
      await page.getByText('分享主页').click();
      const told = page.getByText('分享失败', {exact: true});
      await told.waitFor();
      await told.waitFor({state: 'detached'});
      await open(page, 'INVITE_FRIEND');
      await button(page, '立即分享邀请').click();
      await button(page, '微信好友').click();
      await told.waitFor();
    },
  },
  {
    name: 'the page for invitations shares nothing while the code is missing, and loads again at a press',
    size: LARGE_PHONE,
    async run(stage) {
      const {page, backend} = stage;
      const {objectId, inviteCode} = detailOf(stage, '许多多');
      backend.setObjects('UserDetail', [{objectId, inviteCode: ''}]);
      await signInAs(stage, '许多多');
      await page.route(REQUESTS, route => route.abort());
      await openOwnCode(stage);
      const reload = button(page, '点击重新加载');
      await reload.first().waitFor();
      await stage.shoot('unknown');
      await page.getByText('复制邀请码', {exact: true}).click({force: true});
      await page.getByText('立即分享邀请', {exact: true}).click({force: true});
      assert.equal(await page.evaluate(() => navigator.clipboard.readText()), '');
      assert.equal(await page.getByText('邀请码已复制成功').or(page.getByText('保存相册')).count(), 0);

      await page.getByText('累计收益').click();
      await page.getByText('网络错误').waitFor();
      await page.unroute(REQUESTS);
      await reload.last().click();
      await page.getByText('还没有记录，快去邀请好友吧~').waitFor();
      await stage.shoot('nobody');
      await page.goBack();
      backend.setObjects('UserDetail', [{objectId, inviteCode}]);
      await reload.first().click();
      await page.getByText(inviteCode, {exact: true}).waitFor();
    },
  },
];
