import assert from 'node:assert/strict';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  choosePhoto,
  delayRequest,
  FAILURES,
  longPressAndChoose,
  middleOf,
  openPageWithoutRequests,
  openScene,
  PASSWORD,
  restart,
  signIn,
  submitLogin,
  tapTwice,
} from '../steps';

const TEACHER = {phone: '13800000013', nickname: '裴远山'};
const NAME = '粉笔灰里的春天';
/** A user who has no column and follows none. */
const NEWCOMER = {phone: '13800000024', nickname: '乔木木'};

const OWNER = {phone: '13800000005', nickname: '陆听潮'};
const COLUMN = groupId('海边来信');
const REASON = '读到最后一句，潮水刚好退下去。';

export const flows: Flow[] = [
  {
    name: 'columns: a visitor signs in on the page of all columns',
    async run({page, backend, start, shoot}) {
      const shown = (text: string) => page.getByText(text, {exact: true}).filter({visible: true}).last();
      await start();
      await page.route(API_URL_PATTERN, FAILURES[0].answer);
      await openScene(page, 'SPECIAL_COLUMN_HOME');
      await shown('点击重新加载').waitFor();
      await page.unroute(API_URL_PATTERN);
      await shown('点击重新加载').click();
      await shown('最新专栏').waitFor();
      await shoot('home');

      await shown('查看全部').waitFor();
      await page.getByText('查看全部').first().click();
      await button(page, '海边来信').last().click();
      await shown('每封信里都有一点盐。').waitFor();
      await button(page, '返回').last().click();
      await button(page, '返回').last().click();
      await shown('热门专栏').waitFor();

      assert.equal(await page.getByText('我的专栏').count(), 0);
      await page.getByText('关注', {exact: true}).first().click();
      await submitLogin(page, PASSWORD, NEWCOMER.phone);
      await shown('我的专栏').click();
      await shown('创建属于你的专栏，整理优秀作品').waitFor();
      await shown('我知道了').click();
      await shown('还未创建专栏或成为专栏编辑').waitFor();
      await button(page, '返回').last().click();
      await page.getByText('关注', {exact: true}).first().click();
      await shown('已关注').waitFor();
      const follows = () => backend.calls().filter(({func}) => func === 'wexaFollowGroup');
      await until(() => follows().length, 'the client has sent the follow request');
      assert.equal(follows().length, 1);
    },
  },
  {
    name: 'columns: a teacher creates a column and deletes it',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const done = () => button(page, '完成').last();
      const submitExpecting = async (text: string) => {
        await done().click();
        await page.getByText(text).last().waitFor();
      };
      const made = () => backend.objects('Group').filter(({name}) => name === NAME);
      const attempts = () => backend.calls().filter(({func}) => func === 'wexaCreateGroup_2').length;
      await start();
      await signIn(testbed, TEACHER);
      await page.getByText('我的专栏', {exact: true}).click();
      await page.getByLabel('创建专栏').click();
      await submitExpecting('请上传封面图');

      // a picture whose upload failed must not become the cover
      await page.route(API_URL_PATTERN, FAILURES[0].answer);
      await choosePhoto(testbed, button(page, '选择图片').last());
      await page.getByText('网络错误').waitFor();
      await page.getByText('设置封面图').waitFor();
      await page.unroute(API_URL_PATTERN);
      await choosePhoto(testbed, button(page, '选择图片').last());
      await page.getByText('设置封面图').waitFor({state: 'detached'});

      const name = page.getByPlaceholder(/^来给你的专栏取个名字/);
      const desc = page.getByPlaceholder('向大家介绍你的专栏');
      await name.fill('海边 来信');
      await desc.fill('一二三四五六七八九');
      await submitExpecting('简介不可以少于10个字哦');
      await desc.fill('一二三四五六七八九十');
      await button(page, '选择专栏标签').last().click();
      await shoot('plates');
      for (const tag of ['教师随笔', '科学手记', '天文', '植物', '物理', '生活'])
        await button(page, tag).last().click();
      await page.getByText('够多啦，不可以再选了！').waitFor();
      await shoot('topics');
      await done().click();
      await button(page, '科学手记 天文 植物 物理').waitFor();

      await submitExpecting('该专栏名已经存在');
      await name.fill(NAME);
      await page.route(API_URL_PATTERN, FAILURES[1].answer);
      await submitExpecting('网络错误');
      await page.unroute(API_URL_PATTERN);
      await shoot('filled');
      const before = attempts();
      await page.route(API_URL_PATTERN, delayRequest);
      await tapTwice(page, await middleOf(done()));
      // another page opens over the form: the new column must not open until that page is closed
      const other = await openPageWithoutRequests(page);
      await page.getByText('创建专栏成功').waitFor();
      await page.unroute(API_URL_PATTERN);
      assert(await other.isVisible());
      await page.goBack();
      await page.getByText('1名编辑').waitFor();
      await name.waitFor({state: 'detached'});
      assert.equal(attempts(), before + 1);
      const tags = ['科学手记', '天文', '植物', '物理'];
      assert.deepEqual(
        made().map(column => [column.relativePlate, column.tags, Boolean(column.coverImage)]),
        [[groupId('科学手记'), tags, true]],
      );

      await button(page, '更多').last().click();
      await page.getByText('删除该专栏').click();
      await button(page, '确定').click();
      await page.getByText('1名编辑').waitFor({state: 'detached'});
      await page.getByText('写作急诊室').last().waitFor();
      const columnRow = page.getByText(NAME).filter({visible: true});
      await until(async () => !(await columnRow.count()), 'the list below no longer contains the column');
    },
  },
  {
    name: 'columns: what the owner recommends, pins and sets is still there after a restart',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const sent = (func: string) => backend.calls().filter(call => call.func === func).length;
      const text = (words: string) => page.getByText(words, {exact: true}).filter({visible: true}).last();
      const contents = (type: string) =>
        backend.objects('Status').flatMap(row => (row.group === COLUMN && row.type === type ? [row.content] : []));
      const best = contents('postIntoGroupRecomendation');
      const [praised, pinned] = contents('postGroupFeed')
        .filter(feedId => !best.includes(feedId))
        .map(feedId => backend.objects('Feed').find(({objectId}) => objectId === feedId)!.title as string);
      const openColumn = async () => {
        await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: COLUMN, groupType: 'interest'});
        await text(praised).waitFor();
      };
      const choose = (title: string, entry: string) => longPressAndChoose(text(title), text(entry));
      const openSettings = async () => {
        await button(page, '更多').last().click();
        await text('投稿审核时间').waitFor();
      };
      await start();
      await signIn(testbed, OWNER);
      await openColumn();

      await choose(pinned, '置顶文章');
      await text('置顶成功').waitFor();
      await choose(praised, '推荐文章');
      const reason = page.getByPlaceholder('输入推荐该篇文章的理由');
      await reason.fill(REASON);
      const before = sent('wexaContributeIntoRecommendation');
      await tapTwice(page, await middleOf(text('完成')));
      await text('推荐成功').waitFor();
      await reason.waitFor({state: 'detached'});
      assert.equal(sent('wexaContributeIntoRecommendation'), before + 1);
      await openSettings();
      await text('投稿审核时间').click();
      await text('1天内').click();
      await text('保存成功').waitFor();

      await restart(testbed, true);
      await openColumn();
      await shoot('latest');
      const heightOf = async (title: string) => (await text(title).boundingBox())!.y;
      assert.ok((await heightOf(pinned)) < (await heightOf(praised)), 'the pinned article is first');
      await text('置顶').waitFor();
      await page.getByRole('tab', {name: '精华', exact: true}).last().click();
      await text(REASON).waitFor();
      await shoot('essence');
      await openSettings();
      await text('1天内').waitFor();
    },
  },
];
