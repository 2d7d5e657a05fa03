import assert from 'node:assert/strict';
import {type Flow, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  choosePhoto,
  delayRequest,
  FAILURES,
  goBackFrom,
  middleOf,
  mineTab,
  openScene,
  restart,
  STUDENT,
  signIn,
  signOut,
  tapTwice,
} from '../steps';
import {signInWithoutBrowser} from './notices';

const CREATE = 'wexaCreateGroup_2';
const APPLY = 'wexaSubmitApply';
const WORDS = '把每天的一句话攒起来。';
const NEWCOMER = '新来的同学';

const [refusing, down] = FAILURES;

async function search({page}: Testbed, text: string) {
  await page.getByPlaceholder('搜索学校或班级号').fill(text);
  await button(page, '搜索').click();
}

async function openSearch({page}: Testbed, isInNoClass = false) {
  await page.getByText('我的班级', {exact: true}).click();
  if (isInNoClass) await page.getByText('我知道了').click();
  await page.getByLabel('查找班级').last().click();
}

/** Creates a class, with every error that the form can show on the way. Ends at the page with the invite code. */
async function createClass(testbed: Testbed) {
  const {page, backend, shoot} = testbed;
  const done = button(page, '完成').last();
  await done.click();
  await page.getByText('请上传封面图').waitFor();
  // a cover whose upload failed must not count as chosen
  await page.route(API_URL_PATTERN, down.answer);
  await choosePhoto(testbed, button(page, '选择图片').last());
  await page.getByText('网络错误').waitFor();
  await page.getByText('设置封面图').waitFor();
  await page.unroute(API_URL_PATTERN);
  await choosePhoto(testbed, button(page, '选择图片').last());
  await page.getByText('设置封面图').waitFor({state: 'detached'});
  await until(async () => {
    await done.click();
    return page.getByText('请选择学校').isVisible();
  }, 'the form asks for the school');

  await button(page, '选择你的学校').click();
  await page.getByText('纸鹤中学', {exact: true}).last().click();
  await button(page, '纸鹤中学').last().waitFor();
  await done.click();
  await page.getByText('班级名不能为空').waitFor();
  await button(page, '请选择年级').click();
  await page.getByText('初中', {exact: true}).click();
  const number = page.getByPlaceholder('请输入你的班号(例:1608)');
  await number.fill('1a');
  await done.click();
  await page.getByText('班级号不能小于2位').waitFor();
  await number.fill('1608');
  await page.getByPlaceholder('向大家介绍你的班级吧').fill(WORDS);
  await shoot('form');

  backend.answer({func: CREATE, error: {code: 202, message: 'taken'}, times: 1});
  await done.click();
  await page.getByText('该班级已经存在').waitFor();
  assert.equal(await number.inputValue(), '1608');
  const asked = backend.calls().at(-1)!.n;
  backend.answer({func: CREATE, delay: 1500, times: 1});
  await tapTwice(page, await middleOf(done));
  await page.getByText('哇! 一颗班级新星冉冉升起').waitFor();
  assert.equal(backend.calls(asked).filter(({func}) => func === CREATE).length, 1);
}

export const flows: Flow[] = [
  {
    name: 'classes: a newcomer creates a class that does not exist yet, and a schoolmate applies to join it',
    async run(testbed) {
      const {page, start, backend, shoot} = testbed;
      const {mobilePhoneNumber: phone} = backend.objects('_User').find(({nickname}) => nickname === NEWCOMER)!;
      await start();
      await signIn(testbed, {phone, nickname: NEWCOMER});
      await openSearch(testbed, true);
      await page.getByText('居然没有匹配到班级，尝试搜索一下或').waitFor();

      // a search that failed must not look like one without results
      await page.route(API_URL_PATTERN, refusing.answer);
      await search(testbed, '1608');
      const again = button(page, '点击重新加载').filter({visible: true});
      await again.waitFor();
      await page.unroute(API_URL_PATTERN);
      await again.click();
      await page.getByText('很遗憾没有找到哦').waitFor();
      await page.getByText('创建新班级').click();
      await createClass(testbed);

      const made = backend.objects('Group').find(({name}) => name === '初1608')!;
      assert.deepEqual([made.grade, made.campus, made.desc, made.status], ['初中', '纸鹤中学', WORDS, 'unrecognized']);
      await page.getByText(made.inviteCode, {exact: true}).waitFor();
      await shoot('code');
      await button(page, '一键复制').click();
      await page.getByText('内容已复制到剪贴板').waitFor();
      const copied = await page.evaluate(() => navigator.clipboard.readText());
      assert.equal(copied, `【WEXA】${NEWCOMER}邀请你加入初1608班，班级邀请码:${made.inviteCode}`);
      await button(page, '完成').last().click();
      await page.getByText('你的班级还没有一个同学').waitFor();

      await restart(testbed, true);
      await mineTab(page).click();
      await signOut(page);
      await signIn(testbed, STUDENT);
      await openSearch(testbed);
      await page.getByText('这些是你的班级吗？你也可以直接').waitFor();
      await page.getByText('已加入').waitFor();
      await shoot('recommended');
      await page.route(API_URL_PATTERN, delayRequest);
      await search(testbed, '1608');
      await page.getByText('1名成员').waitFor();
      await page.unroute(API_URL_PATTERN);
      const apply = button(page, '申请加入');
      backend.answer({func: APPLY, error: {code: 1, message: 'refused'}, times: 1});
      await apply.click();
      await page.getByText('申请失败').waitFor();
      const asked = backend.calls().at(-1)!.n;
      backend.answer({func: APPLY, delay: 1000, times: 1});
      await tapTwice(page, await middleOf(apply));
      await page.getByText('申请成功，请耐心等待审核').waitFor();
      await page.getByText('已申请').waitFor();
      assert.equal(backend.calls(asked).filter(({func}) => func === APPLY).length, 1);
      await shoot('applied');
      // a new search must show, too, that the student has already applied to this class
      await goBackFrom(page, page.getByPlaceholder('搜索学校或班级号'));
      await page.getByLabel('查找班级').last().click();
      await search(testbed, '初16');
      await page.getByText('已申请').waitFor();

      // the owner accepts the application, so the student's own list must contain the class after going back
      const {objectId: statusId} = backend.objects('Status').findLast(({type}) => type === 'applyJoinGroup')!;
      const owner = await signInWithoutBrowser(testbed, {phone, nickname: NEWCOMER});
      await owner('wexaApproveApply', {
        groupId: made.objectId,
        statusId,
        operType: 'APPROVE',
        applyType: 'joinGroup',
      });
      await goBackFrom(page, page.getByPlaceholder('搜索学校或班级号'));
      await page.getByText('初1608', {exact: true}).filter({visible: true}).waitFor();
    },
  },
  {
    name: 'classes: the messages about a missing school or class are gone when a new user goes back',
    async run(testbed) {
      const {page, start, backend} = testbed;
      const {mobilePhoneNumber: phone, objectId: userId} = backend
        .objects('_User')
        .find(({nickname}) => nickname === NEWCOMER)!;
      await start();
      await signIn(testbed, {phone, nickname: NEWCOMER});
      await page.getByText('我的学校', {exact: true}).click();
      await page.getByText('去设置').click();
      await page.getByText('教育经历').last().waitFor();
      await goBackFrom(page, page.getByText('教育经历'));
      await page.getByText('我的学校', {exact: true}).filter({visible: true}).waitFor();
      assert.equal(await page.getByText('你还没有设置当前所在学校哦').count(), 0);

      await openScene(page, 'PERSONAL_PROFILE', {userId});
      await page.getByText('更多', {exact: true}).filter({visible: true}).last().click();
      await page.getByText('我所在的班级').click();
      await page.getByText('这个人看起来还没找到组织').waitFor();
      await openScene(page, 'INVITE_CODE');
      await page.getByPlaceholder('输入邀请码').fill('TC1W');
      await button(page, '确认').click();
      await page.getByText('恭喜通过邀请码加入班级').waitFor();
      await goBackFrom(page, page.getByPlaceholder('输入邀请码'));
      await page.getByText('听潮文学社').filter({visible: true}).waitFor();
    },
  },
];
