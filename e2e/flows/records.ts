import assert from 'node:assert/strict';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  FAILURES,
  longPressAndChoose,
  mineTab,
  openScene,
  PASSWORD,
  signIn,
  signInButton,
  submitLogin,
} from '../steps';

const ARTICLE = '外婆的秤';
const PLATE = '成长习作';
const ADMINISTRATOR = {phone: '13800000003', nickname: '站长老周'};

const openArticle = (testbed: Testbed, props: object = {}) =>
  openScene(testbed.page, 'FEED_DETAIL', {feedId: feedId(ARTICLE), feedType: 'article', ...props});

/** Presses while requests fail, and waits for the page's message. */
async function failFirst({page}: Testbed, press: () => Promise<unknown>, refusal: string) {
  for (const {answer, toast} of FAILURES) {
    const message = toast(refusal);
    await page.route(API_URL_PATTERN, answer);
    await press();
    await page.getByText(message).waitFor();
    await page.unroute(API_URL_PATTERN);
    await page.getByText(message).waitFor({state: 'detached'});
  }
}

async function readAsAdministrator(testbed: Testbed, props: object) {
  const {page, start} = testbed;
  await start();
  await mineTab(page).click();
  await signInButton(page).click();
  await submitLogin(page, PASSWORD, ADMINISTRATOR.phone);
  await page.getByText(ADMINISTRATOR.nickname, {exact: true}).last().waitFor();
  await openArticle(testbed, props);
  await page.getByText('立即体验').click();
}

export const flows: Flow[] = [
  {
    name: 'records: a student forwards an article',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const words = 'wo men jia ';
      const text = `${words}@沈砚秋 `;
      const forwards = () =>
        backend.objects('Status').filter(({type, message}) => type === 'repostFeed' && message === text);
      await start();
      await signIn(testbed);
      await openArticle(testbed);
      await page.getByText('立即体验').click();
      await page.getByText(/^转发 \(\d+\)/).click();
      const field = page.getByPlaceholder('聊聊分享的理由');
      await page.getByText('同时评论给原文作者').click();
      await button(page, '发布').click();
      await page.getByText('请输入分享理由').waitFor();

      await field.click();
      await page.keyboard.type(words);
      await button(page, '提醒好友').click();
      await page.getByText('搜索更多用户').waitFor();
      await button(page, '头像 沈砚秋').click();
      await until(async () => (await field.inputValue()) === text, 'the mention is inserted at the caret');
      const send = () => button(page, '发布').click();
      await failFirst(testbed, send, '转发失败');
      assert.equal(forwards().length, 0);
      assert.equal(await field.inputValue(), text);

      backend.answer({func: 'wexaRepostFeed', delay: 2000, times: 1});
      await send();
      await shoot('sending');
      await page.getByText('转发成功').waitFor();
      await field.waitFor({state: 'detached'});
      assert.equal(forwards().length, 1);
      assert.equal(backend.objects('Comment').filter(comment => comment.text === text).length, 1);
    },
  },
  {
    name: 'records: a student reports an article',
    async run(testbed) {
      const {page, backend, start, shoot} = testbed;
      const words = '这一篇和我在别处读到的一样';
      await start();
      await signIn(testbed);
      await openScene(testbed.page, 'FEED_DETAIL', {feedId: feedId('第十七路公交车'), feedType: 'article'});
      await page.getByText('立即体验').click();
      const report = page.getByText('举报文章', {exact: true});
      // scrolling up shows the bar with the menu
      await until(async () => {
        if (await report.isVisible()) return true;
        await page.mouse.wheel(0, -100);
        await page
          .getByLabel('更多')
          .last()
          .click({timeout: 500})
          .catch(() => undefined);
      }, 'the menu is open');
      await report.click();
      await page.getByText('文章抄袭或侵权').click();
      await page.getByPlaceholder('请输入举报内容').fill(words);
      const send = () => button(page, '确定').click();
      const reports = () => backend.objects('Ratout').filter(({reason}) => reason === words);
      await failFirst(testbed, send, '举报失败');
      assert.equal(reports().length, 0);
      assert.equal(await page.getByPlaceholder('请输入举报内容').inputValue(), words);

      backend.answer({func: 'wexaSubmitRatoutApply', delay: 2000, times: 1});
      await send();
      await shoot('sending');
      await page.getByText('已将举报信息发送至管理员').waitFor();
      await page.getByText(/本文版权归 许多多/).waitFor();
      await page.getByPlaceholder('请输入举报内容').waitFor({state: 'detached'});
      assert.deepEqual(
        reports().map(({type}) => type),
        ['plagiarism'],
      );
    },
  },
  {
    name: 'records: an administrator approves a contribution',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      const group = groupId(PLATE);
      const asked = backend.objects('Status').find(row => row.type === 'applyContribute' && row.group === group)!;
      const isPublished = () =>
        backend.objects('Status').some(({type, group: place, content}) => {
          return type === 'postGroupFeed' && place === group && content === asked.content;
        });
      await readAsAdministrator(testbed, {
        feedId: asked.content,
        groupId: group,
        groupType: 'plate',
        groupName: PLATE,
        statusId: asked.objectId,
        applyType: 'contribute',
      });
      await page.getByText(`[版块]${PLATE}(待审核)`).waitFor();
      const pass = button(page, '通过');
      await failFirst(testbed, () => pass.click(), '请求失败');
      assert.equal(isPublished(), false);
      const before = backend.calls().length;
      backend.answer({func: 'wexaApproveApply', delay: 2000, times: 1});
      // while the request runs, the button shows a spinner and ignores presses
      const place = (await pass.boundingBox())!;
      for (let press = 0; press < 3; press++) await page.mouse.click(place.x + 20, place.y + 14);
      await shoot('passing');
      await page.getByText('审核成功').waitFor();
      await page.getByText('(待审核)').waitFor({state: 'detached'});
      assert.equal(isPublished(), true);
      assert.equal(backend.calls(before).filter(({func}) => func === 'wexaApproveApply').length, 1);
    },
  },
  {
    name: 'records: an administrator restores an older version',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      const current = () => backend.objects('Feed').find(({objectId}) => objectId === feedId(ARTICLE))!.article;
      await readAsAdministrator(testbed, {});
      await page.getByText('查看记录').click();
      const versions = page.getByText('了文章');
      await versions.nth(2).waitFor();
      assert.deepEqual(await versions.allTextContents(), [
        '林小满(作者) 编辑了文章',
        '裴远山 编辑了文章',
        '林小满(作者) 发布了文章',
      ]);

      await button(page, '查看版本').first().click();
      await page.locator('iframe').last().contentFrame().getByText('（结尾请再想一想。）').waitFor();
      await shoot('preview');
      await page.goBack();

      const latest = current();
      const restore = async () => {
        await longPressAndChoose(versions.nth(1), page.getByText('恢复至该版本', {exact: true}));
        await button(page, '确定').click();
      };
      await failFirst(testbed, restore, '恢复失败');
      assert.equal(current(), latest);
      await restore();
      await page.getByText('恢复成功').waitFor();
      assert.notEqual(current(), latest);
      // the restored version is now the current one and has no preview, so only the other two versions have this button
      assert.equal(await button(page, '查看版本').count(), 2);
      await shoot('restored');
    },
  },
];
