import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {body, openDrafts, openNewArticle, SAMPLE_TEXT, startWithoutDrafts, write} from '../editorSteps';
import {type Flow, LARGE_PHONE, resetStorageBeforeStart, SMALL_PHONE, type Testbed} from '../flow';
import {
  API_URL_PATTERN,
  button,
  dropResponse,
  FAILURES,
  focusOn,
  mineTab,
  openScene,
  PASSWORD,
  requestSmsCode,
  restart,
  STUDENT,
  signIn,
  signInButton,
  signOut,
  submitLogin,
} from '../steps';
import {mockShareModule} from '../thirdPartyAccounts';

const MORE = '还没有存下的一句';
const EXPIRED = '登陆信息已过期，请重新登陆';
const NEW = {phone: '13900000078', password: 'secret34'};

const busy = (page: Page) => page.getByRole('progressbar');
const calls = ({backend}: Testbed, name: string) => backend.calls().filter(({func}) => func.startsWith(name));
const student = ({backend}: Testbed) =>
  backend.objects('_User').find(({objectId}) => objectId === idFromName(STUDENT.nickname))!;

async function openSecurity({page}: Testbed) {
  await page.getByLabel('设置').click();
  await page.getByText('账户与安全').click();
  await page.getByText('账号与安全').waitFor();
}

async function changePassword(testbed: Testbed, phone: string) {
  const {page} = testbed;
  await page.getByText('密码修改').click();
  const code = await requestSmsCode(testbed, phone);
  await page.getByPlaceholder('请输入6位验证码').fill(code);
  await page.getByPlaceholder('设置新的密码').fill(NEW.password);
  await button(page, '确认修改').click();
  await page.getByText('密码重置成功').waitFor();
}

const row = (page: Page, title: string) => page.getByRole('button').filter({hasText: title});

export const flows: Flow[] = [
  {
    name: 'a user changes his phone number and password, and signs in with them',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      await start();
      await signIn(testbed);
      await openSecurity(testbed);
      await shoot('security');
      await page.getByText(STUDENT.phone).click();
      await page.getByText(`当前绑定手机号:${STUDENT.phone}`).waitFor();
      await shoot('bound phone');
      await button(page, '更换手机').click();
      const password = page.getByPlaceholder('验证登录密码');
      await password.fill('wrong-one');
      await button(page, '验证密码').click();
      await page.getByText('账号密码不匹配').waitFor();
      await shoot('password');
      await password.fill(PASSWORD);
      await button(page, '验证密码').click();
      await page.getByText('绑定新的号码').waitFor();

      // with the country code, as a phone fills it in
      await page.getByPlaceholder('请输入手机号').fill('+86 139 0000 0078');
      const code = await requestSmsCode(testbed, NEW.phone);
      const codeField = page.getByPlaceholder('请输入验证码');
      await codeField.fill(code === '000000' ? '000001' : '000000');
      await button(page, '完成').click();
      await page.getByText('无效的短信验证码').waitFor();
      await shoot('new phone');
      await codeField.fill(code);
      const saving = /classes\/_User\/|\/batch/;
      await page.route(saving, dropResponse);
      await button(page, '完成').click();
      await page.getByText('网络错误').waitFor();
      assert.equal(student(testbed).mobilePhoneNumber, NEW.phone);
      await page.unroute(saving);
      await button(page, '完成').dblclick();
      await page.getByText('手机绑定成功').waitFor();
      await page.getByText(NEW.phone).waitFor();

      await page.getByText('密码修改').click();
      const resetCode = await requestSmsCode(testbed, NEW.phone);
      await page.getByPlaceholder('请输入6位验证码').fill(resetCode);
      await page.getByPlaceholder('设置新的密码').fill(NEW.password);
      const phone = page.getByPlaceholder('请输入手机号码');
      await phone.fill('13800000002');
      await button(page, '确认修改').click();
      await page.getByText('无效短信验证码').waitFor();
      await shoot('new password');
      await phone.fill(NEW.phone);
      backend.answer({func: 'PUT /resetPasswordBySmsCode', delay: 2000});
      await button(page, '确认修改').dblclick();
      await busy(page).waitFor();
      await page.getByText('密码重置成功').waitFor();
      await shoot('done');
      assert.equal(calls(testbed, 'PUT /resetPasswordBySmsCode').length, 1);
      await page.goBack();
      await page.getByText('密码重置成功').waitFor({state: 'detached'});

      await mineTab(page).click();
      await signInButton(page).click();
      await submitLogin(page, NEW.password, NEW.phone);
      await page.getByText(STUDENT.nickname, {exact: true}).filter({visible: true}).first().waitFor();
      await restart(testbed, true);
      await mineTab(page).click();
      await openSecurity(testbed);
      await page.getByText(NEW.phone).waitFor();
    },
  },
  {
    name: 'a new password ends the session on other devices, where no text is lost',
    async run(testbed) {
      const {page, context, shoot} = testbed;
      await startWithoutDrafts(testbed);
      await signIn(testbed);
      await openNewArticle(page);
      await write(page, '雨', SAMPLE_TEXT);
      await page.getByText('保存成功').waitFor();

      // offline until the last words are typed: the first request after the new password ends this device's session
      await context.setOffline(true);
      const others = await context.browser()!.newContext({viewport: SMALL_PHONE, hasTouch: true});
      const second = {...testbed, page: await others.newPage()};
      await resetStorageBeforeStart(second.page, testbed.url);
      await second.page.goto(testbed.url);
      await signIn(second);
      await openSecurity(second);
      await changePassword(second, STUDENT.phone);
      await button(second.page, '进入WEXA').click();
      await mineTab(second.page).click();
      await signInButton(second.page).waitFor();
      assert.equal(
        await second.page.getByText(EXPIRED).count(),
        0,
        'the device that changed the password shows no message',
      );
      await others.close();

      await focusOn(body(page));
      await page.keyboard.press('End');
      await page.keyboard.insertText(MORE);
      await context.setOffline(false);
      await page.getByText(EXPIRED).waitFor();
      await shoot('told');
      await button(page, '确定').click();
      await page.getByPlaceholder('请输入密码').waitFor();
      await shoot('login');
      await submitLogin(page, NEW.password);
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      await openNewArticle(page);
      await openDrafts(page);
      await page.getByText(SAMPLE_TEXT.slice(0, 8)).last().click();
      await body(page)
        .getByText(SAMPLE_TEXT + MORE)
        .waitFor();
      await shoot('draft');
    },
  },
  {
    name: 'a new password for the number of another account does not sign the user out',
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      await openSecurity(testbed);
      await changePassword(testbed, '13800000002');
      await button(page, '进入WEXA').click();
      await mineTab(page).click();
      await page.getByText(STUDENT.nickname, {exact: true}).filter({visible: true}).first().waitFor();
    },
  },
  {
    name: 'a frozen user is signed out at the next start, and told why he cannot log in',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      await start();
      await signIn(testbed);
      backend.setObjects('_User', [{objectId: student(testbed).objectId, frozen: true}]);
      await restart(testbed, true);
      await page.getByText(EXPIRED).waitFor();
      await shoot('told');
      await mineTab(page).click();
      await signInButton(page).click();
      await submitLogin(page);
      await page.getByText('该账号已被冻结').waitFor();
    },
  },
  {
    name: 'a password check that ends late does not replace the user who has signed in meanwhile',
    async run(testbed) {
      const {page, backend, start} = testbed;
      await start();
      await signIn(testbed);
      await openSecurity(testbed);
      await page.getByText(STUDENT.phone).click();
      await button(page, '更换手机').click();
      await page.getByPlaceholder('验证登录密码').fill(PASSWORD);
      const asked = page.waitForRequest(request => request.url().endsWith('/login'));
      backend.answer({func: 'POST /login', delay: 12_000, times: 1});
      await button(page, '验证密码').click();
      for (const left of ['验证密码', '账号与安全', '账户与安全']) {
        await page.goBack();
        await page.getByText(left, {exact: true}).waitFor({state: 'detached'});
      }
      await signOut(page);
      await mineTab(page).click();
      await signInButton(page).click();
      await submitLogin(page, PASSWORD, '13800000002');
      const isNext = () => page.getByText('沈砚秋', {exact: true}).filter({visible: true}).first().waitFor();
      await isNext();
      await (await asked).response();
      await page.waitForTimeout(1000);
      await isNext();
      await restart(testbed, true);
      await mineTab(page).click();
      await isNext();
    },
  },
  {
    name: 'a user binds accounts of other applications, and unbinds one',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const chooseAccount = (openId: string) =>
        page.evaluate(id => Object.assign((globalThis as any).thirdPartyAccount, {openId: id}), openId);
      const [weixin, qq] = [row(page, '微信帐号'), row(page, 'QQ帐号')];
      await mockShareModule(page, {event: 'OnComplete', openId: 'wendi'});
      await start();
      await signIn(testbed);
      await openSecurity(testbed);
      await weixin.click();
      await page.getByText('当前微信已经绑定了其他账号').waitFor();
      await weixin.getByText('点击绑定').waitFor();

      await chooseAccount('xiaoman');
      const binding = /wexaBindUserAuthInfo/;
      backend.answer({func: 'wexaBindUserAuthInfo', error: {code: 1, message: '系统繁忙'}, times: 1});
      await qq.click();
      await page.getByText('系统繁忙').waitFor();
      await page.route(binding, dropResponse);
      await qq.click();
      await page.getByText('网络错误').waitFor();
      await qq.getByText('已绑定').waitFor();
      await page.unroute(binding);
      backend.answer({func: 'wexaBindUserAuthInfo', delay: 2000});
      await weixin.dblclick();
      await busy(page).waitFor();
      await page.getByText('绑定成功').waitFor();
      await weixin.getByText('已绑定').waitFor();
      await shoot('bound');
      assert.deepEqual(Object.keys(student(testbed).authData), ['qq', 'weixin']);

      await weixin.click();
      await page.getByText(/将无法微信登录/).waitFor();
      await shoot('asked');
      await button(page, '确定').click();
      await page.getByText('解绑成功').waitFor();
      await weixin.getByText('点击绑定').waitFor();

      backend.setObjects('_User', [{objectId: student(testbed).objectId, mobilePhoneNumber: undefined}]);
      await page.goBack();
      await page.getByText('账户与安全').click();
      await row(page, '绑定手机').getByText('未绑定').waitFor();
      await qq.click();
      await page.getByText(/该社交账号是目前登录wexa的唯一方式/).waitFor();
      await shoot('the only way');
      await button(page, '确定').click();
      assert.deepEqual(Object.keys(student(testbed).authData), ['qq']);
    },
  },
  {
    name: 'binding an account ends when the user returns from the other application without a result',
    async run(testbed) {
      const {page, start} = testbed;
      await page.addInitScript(`globalThis.nativeModuleProxy = {ShareSDKManager: {
        addListener() {}, registerApp() {}, authorize() {}, getImsi: done => done(),
        isInstallQQOrWeChat: done => done(null, {isInstallQQ: '1', isInstallWechat: '1'}),
      }}`);
      await start('?os=ios');
      await signIn(testbed);
      await openSecurity(testbed);
      await page.getByText(STUDENT.phone).waitFor();
      await row(page, '微信帐号').click();
      await busy(page).waitFor();
      await page.evaluate(`document.dispatchEvent(new Event('visibilitychange'))`);
      await busy(page).waitFor({state: 'detached'});
    },
  },
  {
    name: 'a forgotten password is replaced',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await mineTab(page).click();
      await signInButton(page).click();
      await page.getByText('忘记密码?').click();
      await page.getByPlaceholder('请输入手机号码').fill(NEW.phone);
      await page.getByText('获取验证码').click();
      await page.getByText('未知错误手机号暂未注册').waitFor();
      const code = await requestSmsCode(testbed, STUDENT.phone);
      // restart: a phone may end the application while the user reads the text message
      await start();
      await openScene(page, 'FINDPASSWORD_VIEW');
      await page.getByPlaceholder('请输入手机号码').fill(STUDENT.phone);
      await page.getByPlaceholder('请输入6位验证码').fill(code);
      await page.getByPlaceholder('设置新的密码').fill(NEW.password);
      for (const {answer} of FAILURES) {
        await page.route(API_URL_PATTERN, answer);
        await button(page, '确认修改').click();
        await page.getByText(/^(refused|网络错误)$/).waitFor();
        await busy(page).waitFor({state: 'detached'});
        await page.unroute(API_URL_PATTERN);
      }
      await shoot('failed');
      await button(page, '确认修改').click();
      await page.getByText('密码重置成功').waitFor();
      await shoot('done');
      await button(page, '进入WEXA').click();
      await mineTab(page).click();
      await signInButton(page).click();
      await submitLogin(page, NEW.password);
      await page.getByText(STUDENT.nickname, {exact: true}).filter({visible: true}).first().waitFor();
    },
  },
  ...FAILURES.map(
    ({state, answer}): Flow => ({
      name: `the ways to log in do not show as unbound when the backend ${state}`,
      async run(testbed) {
        const {page, start, shoot} = testbed;
        await start();
        await signIn(testbed);
        await page.route(API_URL_PATTERN, answer);
        await openSecurity(testbed);
        const again = page.getByText('点击重新加载');
        await again.waitFor();
        await shoot('security');
        assert.equal(await page.getByText('未绑定').count(), 0);
        await page.unroute(API_URL_PATTERN);
        await again.click();
        await page.getByText(STUDENT.phone).waitFor();
        await row(page, '微信帐号').click();
        await page.getByText('你都没安装微信，干嘛调戏我').waitFor();
      },
    }),
  ),
];
