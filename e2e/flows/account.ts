import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {backendDrafts, body, openNewArticle, SAMPLE_TEXT, startWithoutDrafts, write} from '../editorSteps';
import {becomesTrue, type Flow, LARGE_PHONE, SCREENSHOT_FOLDER, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  delayRequest,
  FAILURES,
  holdRequests,
  longPressAndChoose,
  mineTab,
  openPageWithoutRequests,
  openScene,
  PASSWORD,
  restart,
  STUDENT,
  savedUserId,
  signIn,
  signInButton,
  signOut,
  submitLogin,
} from '../steps';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};

const busy = (page: Page) => page.getByRole('progressbar');

async function assertSignedOut(page: Page) {
  await mineTab(page).click();
  await signInButton(page).waitFor();
  assert.equal(await page.getByText(STUDENT.nickname).count(), 0, 'the previous user’s name no longer shows');
}

/** Signs in, and opens the editor in a second window. Returns the second window. */
async function writeInOther(testbed: Testbed): Promise<Page> {
  await startWithoutDrafts(testbed);
  await signIn(testbed);
  await until(() => savedUserId(testbed.page), 'the sign-in is stored');
  const other = await testbed.context.newPage();
  await other.goto(testbed.url);
  await mineTab(other).click();
  await other.getByText(STUDENT.nickname, {exact: true}).filter({visible: true}).first().waitFor();
  await openNewArticle(other);
  return other;
}

export const flows: Flow[] = [
  {
    name: 'sign in: a user stays signed in after a restart, until he signs out',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      await start();
      await mineTab(page).click();
      await shoot('nobody');
      await page.getByText('收藏作品').click();
      await submitLogin(page, 'wrong-one');
      await page.getByText('用户不存在或密码错误').waitFor();
      await shoot('refused');
      backend.answer({func: 'POST /login', error: {code: 601, message: ''}, times: 1});
      await submitLogin(page);
      await page.getByText('请求异常，请重试').waitFor();
      // with the country code, as a phone fills it in
      await submitLogin(page, PASSWORD, '+86 138 0000 0001');
      await page.getByText(STUDENT.nickname).filter({visible: true}).first().waitFor();
      const [user] = backend.objects('_User').filter(({nickname}) => nickname === STUDENT.nickname);
      await until(
        () => backend.calls().some(({func, userId}) => func === 'wexaGetUserPermissions' && userId === user.objectId),
        'the client has requested the user’s permissions',
      );
      await page.getByText('收藏作品').click();
      await page.getByText('最后一班地铁开往海底').waitFor();
      await shoot('favourites');
      await longPressAndChoose(page.getByText('修月亮的人'), page.getByText('取消收藏'));
      await button(page, '确定').click();
      await page.getByText('修月亮的人').waitFor({state: 'detached'});

      await restart(testbed, true);
      await mineTab(page).click();
      await page.getByText(STUDENT.nickname).filter({visible: true}).first().waitFor();
      await shoot('mine');

      await page.getByLabel('设置').click();
      await page.getByText('错误反馈').click();
      await page.getByText('反馈成功!').waitFor();
      assert.equal(backend.objects('_File').at(-1)?.name, `${user.objectId}.txt`);
      await page.goBack();
      await signOut(page);
      await assertSignedOut(page);
      await restart(testbed, false);
      await assertSignedOut(page);
    },
  },
  {
    name: 'sign in in another window: a reload signs in the first window, too, also after a change of user',
    async run(testbed) {
      const {page, context, backend, start, url} = testbed;
      const idOf = (name: string) => backend.objects('_User').find(({nickname}) => nickname === name)?.objectId;
      await start();
      const other = await context.newPage();
      await other.goto(url);
      for (const [person, reader] of [
        [STUDENT, '许多多'],
        [TEACHER, '江一苇'],
      ] as const) {
        await signIn({...testbed, page: other}, person);
        const isSaved = async () => (await savedUserId(page)) === idOf(person.nickname);
        await until(isSaved, `the sign-in of ${person.nickname} is stored`);
        // the first window still has the previous user in memory: when it saves its state, the new sign-in must stay
        await openScene(page, 'PERSONAL_PROFILE', {userId: idOf(reader)});
        await page.getByText(reader).filter({visible: true}).first().waitFor();
        assert.ok(!(await becomesTrue(async () => !(await isSaved()), 1500)), `${person.nickname} stays signed in`);
        const before = backend.calls().length;
        await start();
        await mineTab(page).click();
        await page.getByText(person.nickname, {exact: true}).filter({visible: true}).first().waitFor();
        const askers = new Set(backend.calls(before).flatMap(({userId}) => userId ?? []));
        assert.deepEqual([...askers], [idOf(person.nickname)], 'after the reload, all requests come from the new user');
        if (person === STUDENT) await signOut(other);
      }
    },
  },
  {
    name: 'sign out in one window: the text that is open in another window is saved',
    async run(testbed) {
      const {page, start, shoot} = testbed;
      const other = await writeInOther(testbed);
      const letThrough = await holdRequests(other, /wexaPostFeedDraft/);
      await write(other, '桂花', SAMPLE_TEXT);

      await signOut(page);
      await body(other).waitFor({state: 'detached'});
      await busy(other).last().waitFor();
      await other.screenshot({path: `${SCREENSHOT_FOLDER}/other-window-leaves.png`});
      letThrough();
      await signIn(testbed, TEACHER);
      await mineTab(other).click();
      await assertSignedOut(other);
      await until(() => backendDrafts(testbed).length, 'the text is saved');
      assert.deepEqual(backendDrafts(testbed), [`<p>${SAMPLE_TEXT}</p>`]);
      await shoot('next');
      await start();
      await mineTab(page).click();
      await page.getByText(TEACHER.nickname, {exact: true}).filter({visible: true}).first().waitFor();
    },
  },
  {
    name: 'sign out in one window: unsaved words in another window are saved after the next sign-in',
    async run(testbed) {
      const {page, shoot} = testbed;
      const other = await writeInOther(testbed);
      // the draft can't reach the backend before the user signs out
      await other.route(/wexaPostFeedDraft/, route => route.abort());
      await write(other, '桂花', SAMPLE_TEXT);
      await signOut(page);
      await body(other).waitFor({state: 'detached'});
      await assertSignedOut(other);
      assert.deepEqual(backendDrafts(testbed), []);
      await signIn(testbed);
      await until(() => backendDrafts(testbed).length, 'the text is saved');
      assert.deepEqual(backendDrafts(testbed), [`<p>${SAMPLE_TEXT}</p>`]);
      await page.getByText('我的草稿').click();
      await page.getByText('桂花', {exact: true}).waitFor();
      await shoot('draft');
    },
  },
  {
    name: 'sign in returns to the previous page, and clearing the cache signs out',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      const quiet = await openPageWithoutRequests(page);
      await openScene(page, 'LOGIN_VIEW');
      await submitLogin(page);
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      assert(await quiet.isVisible(), 'the page below the login page shows again');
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
    name: 'sign in with an unverified e-mail address offers another verification mail',
    async run({page, backend, start, shoot}) {
      const email = 'guyu@example.org';
      const user = {objectId: 'guyu', username: email, email, emailVerified: false, password: PASSWORD};
      backend.setObjects('_User', [{...user, nickname: '谷雨', type: 'normal'}]);
      await start();
      const quiet = await openPageWithoutRequests(page);
      await openScene(page, 'LOGIN_VIEW');
      await submitLogin(page, PASSWORD, email);
      const again = page.getByText('重新发送验证邮箱');
      await again.waitFor();
      await shoot('dialog');
      const sent = () => backend.calls().filter(({func}) => func === 'POST /requestEmailVerify').length;
      for (const times of [1, 2]) {
        await again.click();
        await until(() => sent() === times, 'another e-mail is requested');
        await page.getByText('验证邮箱已发送,请注意查收').waitFor();
      }
      await page.getByText('知道啦').click();
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      assert(await quiet.isVisible(), 'only the login page has closed');
    },
  },
  {
    name: 'sign in and out works while the backend is slow',
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await page.route(API_URL_PATTERN, delayRequest);
      const seeWaiting = async () => {
        await busy(page).waitFor();
        await shoot('waiting');
      };
      await Promise.all([signIn(testbed), seeWaiting()]);
      await shoot('mine');
      await page.getByText('收藏作品').click();
      await busy(page).waitFor();
      await page.getByText('最后一班地铁开往海底').waitFor();
      await page.goBack();
      await signOut(page);
      await assertSignedOut(page);
    },
  },
  ...FAILURES.map(
    ({state, word, answer}): Flow => ({
      name: `sign in shows a message while the backend ${state}, and signing out still works`,
      async run(testbed) {
        const {page, start, shoot} = testbed;
        await start();
        await page.route(API_URL_PATTERN, answer);
        await openScene(page, 'LOGIN_VIEW');
        await submitLogin(page);
        await page.getByText(word).waitFor();
        await busy(page).waitFor({state: 'detached'});
        await shoot('login');
        await page.goBack();

        await page.unroute(API_URL_PATTERN);
        await signIn(testbed);
        await page.route(API_URL_PATTERN, answer);
        await restart(testbed, true);
        await mineTab(page).click();
        await page.getByText(STUDENT.nickname).filter({visible: true}).first().waitFor();
        await shoot('mine');
        await page.getByText('收藏作品').click();
        await page.getByText('点击重新加载').last().waitFor();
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
