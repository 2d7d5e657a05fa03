import assert from 'node:assert/strict';
import type {Page, Route} from 'playwright-core';
import {type Flow, LARGE, type Stage, until} from '../flow';

const STUDENT = {phone: '13800000001', nickname: '林小满'};
const PASSWORD = 'wexa1234';
const REQUESTS = /\/1\.1\//;

const open = (page: Page, key: string) => page.evaluate(scene => (globalThis as any).router.open(scene), key);
const mineTab = (page: Page) => page.getByLabel('我的', {exact: true});
const busy = (page: Page) => page.getByRole('progressbar');
const button = (page: Page, name: string) => page.getByRole('button', {name, exact: true});

async function submitLogin(page: Page, name: string, password = PASSWORD) {
  await page.getByPlaceholder('请输入手机号或邮箱').fill(name);
  await page.getByPlaceholder('请输入密码').fill(password);
  await button(page, '登录').click();
}

async function signIn({page}: Stage) {
  await mineTab(page).click();
  await page.getByText('注册/登录').click();
  await submitLogin(page, STUDENT.phone);
  await page.getByText(STUDENT.nickname).waitFor();
}

async function signOut(page: Page) {
  await page.getByLabel('设置').click();
  await page.getByText('退出当前帐号').click();
  await button(page, '确定').click();
  await page.getByText('退出当前帐号').waitFor({state: 'detached'});
}

async function assertSignedOut(page: Page) {
  await mineTab(page).click();
  await page.getByText('注册/登录').waitFor();
  assert.equal(await page.getByText(STUDENT.nickname).count(), 0, 'nothing of the last user shows');
}

/** Who is signed in after the next start; the state is written a moment after it changed. */
const savedUser = (page: Page) =>
  page.evaluate(
    () =>
      new Promise(resolve => {
        const opening = indexedDB.open('wexa');
        opening.onsuccess = () => {
          const reading = opening.result.transaction('texts').objectStore('texts').get('wexa_prod:user');
          reading.onsuccess = () => resolve(JSON.parse(reading.result ?? '{}').activeUser);
        };
      }),
  );

async function restart({page, start}: Stage, isSignedIn: boolean) {
  await until(async () => Boolean(await savedUser(page)) === isSignedIn, 'the state is saved');
  await start();
}

export const flows: Flow[] = [
  {
    name: 'sign in, stay signed in, sign out',
    async run(stage) {
      const {page, backend, start, shoot} = stage;
      await start();
      await mineTab(page).click();
      await shoot('nobody');
      await page.getByText('收藏作品').click();
      await submitLogin(page, STUDENT.phone, 'wrong-one');
      await page.getByText('用户不存在或密码错误').waitFor();
      await shoot('refused');
      await submitLogin(page, STUDENT.phone);
      await page.getByText(STUDENT.nickname).waitFor();
      const [user] = backend.objects('_User').filter(({nickname}) => nickname === STUDENT.nickname);
      await until(
        () => backend.calls().some(({func, userId}) => func === 'wexaGetUserPermissions' && userId === user.objectId),
        'the rights of the user who signed in are asked for',
      );
      await page.getByText('收藏作品').click();
      await page.getByText('最后一班地铁开往海底').waitFor();
      await shoot('favourites');
      await page.getByText('修月亮的人').click({delay: 1000});
      await page.getByText('取消收藏').click();
      await button(page, '确定').click();
      await page.getByText('修月亮的人').waitFor({state: 'detached'});

      await restart(stage, true);
      await mineTab(page).click();
      await page.getByText(STUDENT.nickname).waitFor();
      await shoot('mine');

      await page.getByLabel('设置').click();
      await page.getByText('错误反馈').click();
      await page.getByText('反馈成功!').waitFor();
      assert.equal(backend.objects('_File').at(-1)?.name, `${user.objectId}.txt`);
      await page.goBack();
      await signOut(page);
      await assertSignedOut(page);
      await restart(stage, false);
      await assertSignedOut(page);
    },
  },
  {
    name: 'sign in from another page, clear the cache',
    size: LARGE,
    async run(stage) {
      const {page, start} = stage;
      await start();
      await open(page, 'ABOUT_US_TEXT');
      await open(page, 'LOGIN_VIEW');
      await submitLogin(page, STUDENT.phone);
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      assert(await page.getByText('ABOUT_US_TEXT').first().isVisible(), 'the page that was left is back');
      await page.goBack();

      await mineTab(page).click();
      await page.getByLabel('设置').click();
      await page.getByText('清理缓存').click();
      await button(page, '取消').click();
      assert(await page.getByText('退出当前帐号').isVisible());
      await page.getByText('清理缓存').click();
      await button(page, '确定').click();
      await page.getByText('退出当前帐号').waitFor({state: 'detached'});
      await assertSignedOut(page);
    },
  },
  {
    name: 'sign in with an address that is not verified',
    async run({page, backend, start, shoot}) {
      const email = 'guyu@example.org';
      const user = {objectId: 'guyu', username: email, email, emailVerified: false, password: PASSWORD};
      backend.setObjects('_User', [{...user, nickname: '谷雨', type: 'normal'}]);
      await start();
      await open(page, 'ABOUT_US_TEXT');
      await open(page, 'LOGIN_VIEW');
      await submitLogin(page, email);
      const again = page.getByText('重新发送验证邮箱');
      await again.waitFor();
      await shoot('dialog');
      const sent = () => backend.calls().filter(({func}) => func === 'POST /requestEmailVerify').length;
      for (const times of [1, 2]) {
        await again.click();
        await until(() => sent() === times, 'another mail is sent');
        await page.getByText('验证邮箱已发送,请注意查收').waitFor();
      }
      await page.getByText('知道啦').click();
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      assert(await page.getByText('ABOUT_US_TEXT').first().isVisible(), 'only the login page was closed');
    },
  },
  {
    name: 'sign in and out while the backend is slow',
    async run(stage) {
      const {page, start, shoot} = stage;
      await start();
      await page.route(REQUESTS, async route => {
        await new Promise(resolve => setTimeout(resolve, 2000));
        await route.continue().catch(() => undefined);
      });
      const signedIn = signIn(stage);
      await busy(page).waitFor();
      await shoot('waiting');
      await signedIn;
      await shoot('mine');
      await page.getByText('收藏作品').click();
      await busy(page).waitFor();
      await page.getByText('最后一班地铁开往海底').waitFor();
      await page.goBack();
      await signOut(page);
      await assertSignedOut(page);
    },
  },
  ...[
    {state: 'refuses', word: '用户不存在或密码错误', answer: refuse},
    {state: 'is down', word: '网络错误', answer: (route: Route) => route.abort()},
  ].map(
    ({state, word, answer}): Flow => ({
      name: `sign in and out while the backend ${state}`,
      async run(stage) {
        const {page, start, shoot} = stage;
        await start();
        await page.route(REQUESTS, answer);
        await open(page, 'LOGIN_VIEW');
        await submitLogin(page, STUDENT.phone);
        await page.getByText(word).waitFor();
        await busy(page).waitFor({state: 'detached'});
        await shoot('login');
        await page.goBack();

        await page.unroute(REQUESTS);
        await signIn(stage);
        await page.route(REQUESTS, answer);
        await restart(stage, true);
        await mineTab(page).click();
        await page.getByText(STUDENT.nickname).waitFor();
        await shoot('mine');
        await page.getByText('收藏作品').click();
        await page.getByText('点击重新加载').waitFor();
        await shoot('favourites');
        await page.goBack();
        await page.getByLabel('设置').click();
        await page.getByText('错误反馈').click();
        await page.getByText('反馈失败，请稍后重试!').waitFor();
        await page.goBack();
        await signOut(page);
        await assertSignedOut(page);
      },
    }),
  ),
];

function refuse(route: Route) {
  return route.fulfill({status: 500, contentType: 'application/json', body: '{"code": 1, "error": "refused"}'});
}
