import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {write} from '../editorSteps';
import {type Flow, resetStorageBeforeStart, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  chooseTargets,
  FAILURES,
  focusOn,
  longPressAndChoose,
  middleOf,
  mineTab,
  openScene,
  PASSWORD,
  scrollToText,
  signIn,
  signOut,
  submitLogin,
  tapTwice,
} from '../steps';

const CONTEST = groupId('寄给春天的一封信');
const CALL = feedId('征稿：寄给春天的一封信');
const ENDED = groupId('这一年我最喜欢的一篇');
const REFUSED = {code: 1, message: 'refused'};
const OWNER = {phone: '13800000014', nickname: '叶知微'};
const ADMINISTRATOR = {phone: '13800000003', nickname: '站长老周'};

/** The last visible match: pages below stay in the document. */
const shown = (page: Page, text: string | RegExp) => page.getByText(text, {exact: true}).filter({visible: true}).last();
const openActivity = (page: Page, id = CONTEST) =>
  openScene(page, 'ACTIVITY_PRACTICE_DETAILS', {groupId: id, groupType: 'activity'});

async function chooseInMenu(page: Page, text: string) {
  await page.getByLabel('更多').last().click();
  await shown(page, text).click();
}

async function changeUser(testbed: Testbed, user: typeof OWNER) {
  const {page} = testbed;
  await page.evaluate(() => (globalThis as any).router.pop({popActionName: 'HOME_TABS'}));
  await mineTab(page).click();
  await signOut(page);
  await signIn(testbed, user);
}

async function takePart({page, backend, shoot}: Testbed) {
  await shown(page, '投稿').click();
  await submitLogin(page, PASSWORD);
  await scrollToText(page, '我的投稿');
  await shown(page, '1篇文章').waitFor();
  await shoot('contest');

  await tapTwice(page, await middleOf(shown(page, '投稿')));
  await shown(page, '选择作品').click();
  await shown(page, '已投稿').waitFor();
  await shown(page, '投稿').click();
  await shown(page, '投稿成功').waitFor();
  await shown(page, '确认').click();
  await shown(page, '2篇文章').waitFor();

  await shown(page, '投稿').click();
  await shown(page, '发布文章').click();
  const editor = page.frameLocator('iframe').last();
  await focusOn(editor.locator('#title'));
  await page.keyboard.insertText('春天收');
  await editor.locator('.ql-editor').click();
  await page.keyboard.insertText('楼下的树醒了，请放心。河也醒了，只有我的闹钟还没有。');
  await chooseTargets(page);
  backend.answer({func: 'wexaPostFeed', delay: 2000, times: 1});
  await shown(page, '投稿到社区').click();
  await shown(page, '完成').click();
  await shown(page, '投稿成功').waitFor();
  await shown(page, '确认').click();
  await scrollToText(page, '我的投稿');
  await shown(page, '3篇文章').waitFor();
  await shown(page, '共11篇文章').waitFor();
}

async function openMessage(page: Page) {
  await shown(page, '写留言').click();
  const field = page.getByPlaceholder('回复 叶知微').last();
  await until(() => field.evaluate(input => input.matches(':focus')), 'the message field has the focus');
}

async function talk({page, backend, shoot}: Testbed) {
  await scrollToText(page, '全部留言（共16条）');
  await openMessage(page);
  await page.keyboard.type('xin yi ji chu');
  await button(page, '发布').last().click();
  await shown(page, '全部留言（共17条）').waitFor();
  await shown(page, 'xin yi ji chu').waitFor();

  await shown(page, '转发(0)').click();
  await page.getByPlaceholder('聊聊分享的理由').fill('dou lai xie');
  await button(page, '发布').last().click();
  await shown(page, '转发(1)').waitFor();
  assert.equal(
    backend.objects('Status').filter(({type, content}) => type === 'repostFeed' && content === CALL).length,
    1,
  );
  await shoot('talk');
}

/** In an activity that has ended, users can still write messages and forward, but not contribute. */
async function visitAnother({page, backend, shoot}: Testbed) {
  await openActivity(page, ENDED);
  await shown(page, '全部留言（共1条）').waitFor();
  await shown(page, '投稿').dispatchEvent('click');
  await openMessage(page);
  assert.equal(await shown(page, '选择作品').count(), 0);
  await page.keyboard.type('hai neng shuo');
  await button(page, '发布').last().click();
  await shown(page, '全部留言（共2条）').waitFor();
  await shown(page, '转发(0)').click();
  await page.getByPlaceholder('聊聊分享的理由').fill('lai kan');
  await button(page, '发布').last().click();
  await shown(page, '转发(1)').waitFor();
  await shoot('ended');
  // going back requests the first activity again, and shows its cached data until the response arrives
  const asked = () => backend.calls().filter(({func}) => func === 'wexaFetchActivityInfo').length;
  const before = asked();
  await page.goBack();
  await shown(page, '全部留言（共17条）').waitFor();
  await until(() => asked() > before, 'the first activity is requested again');
}

async function lookAfter(testbed: Testbed) {
  const {page, backend, start, shoot} = testbed;
  await changeUser(testbed, OWNER);
  await openActivity(page);
  await scrollToText(page, '参与作品');
  await shown(page, '参与作品').click();
  await shown(page, '春天收').waitFor();

  // rows of the previous filter must not show under the new one
  backend.answer({func: 'wexaFetchActivityFeeds', error: REFUSED, delay: 500});
  await shown(page, '点评状态').click();
  await shown(page, '已点评').click();
  await page.getByLabel('加载中').filter({visible: true}).last().waitFor();
  await shown(page, '点击重新加载').waitFor();
  assert.equal(await shown(page, '春天收').count(), 0);
  backend.answer({func: 'wexaFetchActivityFeeds'});
  await shown(page, '点击重新加载').click();
  await shown(page, '晚自习的十四行').waitFor();
  assert.equal(await shown(page, '春天收').count(), 0);
  await shown(page, '已点评').click();
  await shown(page, '未点评').click();

  const remove = async () => {
    await longPressAndChoose(shown(page, '春天收'), shown(page, '移除文章'));
    await shown(page, '确认移除').click();
  };
  const func = 'wexaDeleteContributionByFeedId';
  backend.answer({func, error: REFUSED, times: 1});
  await remove();
  await shown(page, '移除投稿失败').waitFor();
  await remove();
  await shown(page, '移除投稿成功').waitFor();
  await shown(page, '春天收').waitFor({state: 'detached'});
  await shoot('works');
  await page.goBack();
  await shown(page, '共10篇文章').waitFor();

  await chooseInMenu(page, '配置管理');
  await shown(page, '书页之间').click();
  await shown(page, '完成').click();
  await scrollToText(page, '书页之间');
  await shoot('places');

  // editing the text must not change the groups in which the activity is shown
  const before = placesOf(testbed);
  await chooseInMenu(page, '编辑活动');
  await write(page, '，', '请在立夏以前寄出。');
  // unpublished changes are saved in the backend, too, so that other devices show them. Clearing the client's storage
  // imitates another device
  await page.getByText('保存成功').waitFor();
  await page.getByLabel('返回').last().click();
  await resetStorageBeforeStart(page, testbed.url);
  await start();
  await signIn(testbed, OWNER);
  await openActivity(page);
  await chooseInMenu(page, '编辑活动');
  await page.frameLocator('iframe').last().getByText('请在立夏以前寄出。').waitFor();
  await button(page, '发布').last().click();
  await shown(page, '哪里可以看到这个活动？').waitFor();
  await shown(page, '完成').click();
  await shown(page, '活动范围：').waitFor();
  assert.deepEqual(placesOf(testbed), before);
}

const placesOf = ({backend}: Testbed) => backend.objects('Feed').find(({objectId}) => objectId === CALL)!.ctrbTags;

/** The owner deletes the announcement. Only the administrator can remove the activity itself. */
async function remove(testbed: Testbed) {
  const {page, backend, shoot} = testbed;
  const refuse = async ({answer, toast}: (typeof FAILURES)[number], func: string, press: () => Promise<void>) => {
    await page.route(API_URL_PATTERN, answer);
    await press();
    await shown(page, toast('删除失败')).waitFor();
    await page.unroute(API_URL_PATTERN);
    backend.answer({func, delay: 1000, times: 1});
  };
  const removeText = async () => {
    await chooseInMenu(page, '删除活动');
    await shown(page, '确定').click();
  };
  await refuse(FAILURES[0], 'wexaDeleteFeed', removeText);
  assert.equal(await shown(page, '抱歉，此内容已被删除').count(), 0);
  await removeText();
  await shown(page, '抱歉，此内容已被删除').waitFor();
  await shoot('no-text');

  await changeUser(testbed, ADMINISTRATOR);
  await openActivity(page);
  await shown(page, '抱歉，此内容已被删除').waitFor();
  const removeAll = async () => {
    await chooseInMenu(page, '彻底删除');
    await shown(page, '确认删除').click();
  };
  await refuse(FAILURES[1], 'wexaDeleteActivity', removeAll);
  await removeAll();
  // the page closes by itself
  await shown(page, '抱歉，此内容已被删除').waitFor({state: 'detached'});
  assert.equal(
    backend.objects('Group').some(({objectId}) => objectId === CONTEST),
    false,
  );
}

export const flows: Flow[] = [
  {
    name: 'activity: its announcement opens the activity page, also when neither is cached',
    async run({page, start}) {
      await start();
      await openScene(page, 'FEED_DETAIL', {feedId: CALL});
      await shown(page, '全平台').waitFor();
      await shown(page, '投稿').waitFor();
      await page.goBack();
      await page.getByText('全平台', {exact: true}).waitFor({state: 'detached'});
      assert.equal(await page.evaluate(() => (globalThis as any).router.currentScene().key), 'FIND_INDEX');
    },
  },
  {
    name: 'activity: a long title does not push the menu button off the smallest screen',
    size: {width: 320, height: 568},
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      await openActivity(page);
      await shown(page, '全平台').waitFor();
      const menu = page.getByLabel('更多', {exact: true}).last();
      await until(async () => {
        const place = await menu.boundingBox();
        return place && place.x + place.width <= 320;
      }, 'the menu button is on the screen');
    },
  },
  {
    name: 'activity: a student takes part, the owner edits it, and the administrator removes it',
    async run(testbed) {
      const {page, backend, start} = testbed;
      await start();
      backend.answer({func: 'wexaFetchActivityInfo', error: REFUSED});
      await openActivity(page);
      await shown(page, '点击重新加载').waitFor();
      backend.answer({func: 'wexaFetchActivityInfo'});
      await shown(page, '点击重新加载').click();
      await shown(page, '全平台').waitFor();
      // if the backend refuses a request for a cached activity, its page shows the cached data and still loads the
      // messages
      await page.goBack();
      backend.answer({func: 'wexaFetchActivityInfo', error: REFUSED, times: 1});
      await openScene(page, 'ACTIVITY_PRACTICE_DETAILS', {groupId: CONTEST, from: 'elsewhere'});
      await scrollToText(page, '全部留言（共16条）');
      await takePart(testbed);
      await talk(testbed);
      await visitAnother(testbed);
      await lookAfter(testbed);
      await remove(testbed);
    },
  },
];
