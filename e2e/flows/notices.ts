import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, type Testbed, until} from '../flow';
import {API_URL_PATTERN, button, delayRequest, goBackFrom, PASSWORD, restart, STUDENT, signIn} from '../steps';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};
const EDITOR = {phone: '13800000003', nickname: '站长老周'};

/** The last match: pages below have back buttons, too. */
const back = (page: Page) => page.getByRole('button', {name: '返回', exact: true}).last();
const row = (page: Page, name: string) => page.getByText(name, {exact: true}).filter({visible: true}).last();

async function openNotices(testbed: Testbed, who = STUDENT) {
  await testbed.start();
  await signIn(testbed, who);
  await testbed.page.getByRole('tab', {name: '消息', exact: true}).click();
}

/** Signs in as another user without a browser. Returns a function that calls cloud functions as this user. */
export async function signInWithoutBrowser({url}: Testbed, {phone} = TEACHER) {
  const post = async (path: string, body: object, headers = {}) => {
    const answer = await fetch(`${url}/1.1/${path}`, {
      method: 'POST',
      headers: {'Content-Type': 'application/json', ...headers},
      body: JSON.stringify(body),
    });
    const read = await answer.json();
    assert.ok(answer.ok, `${path}: ${JSON.stringify(read)}`);
    return read;
  };
  const {sessionToken} = await post('login', {username: phone, password: PASSWORD});
  return (func: string, params: object) => post(`functions/${func}`, params, {'X-LC-Session': sessionToken});
}

const articleOf = ({backend}: Testbed, title: string) =>
  backend.objects('Feed').find(feed => feed.title === title) ?? assert.fail(`there is no article “${title}”`);

export const flows: Flow[] = [
  {
    name: 'notices arrive while their page is open, and open the comment, gift, user or article that they are about',
    async run(testbed) {
      const {page} = testbed;
      const call = await signInWithoutBrowser(testbed);
      const {objectId: feedId, creator: userId} = articleOf(testbed, '外婆的秤');
      await openNotices(testbed);

      await row(page, '评论与回复').click();
      await page.getByText('外婆的豆角还有吗？想去买。').waitFor();
      const words = '秤星今晚也亮着';
      await call('wexaPostComment', {
        parentInfo: {id: feedId, type: 'feed'},
        commentInfo: {text: words, abstract: words, parentType: 'feed', atUsers: []},
      });
      await page.getByText(words).click();
      await page.getByText('评论详情').waitFor();
      await until(
        async () => (await page.getByText(words).count()) === 2,
        'the notice and the comment’s page both contain the text',
      );
      await back(page).click();
      await back(page).click();

      await row(page, '喜欢与收藏').click();
      await page.getByText('许多多送来小心心', {exact: false}).waitFor();
      await call('wexaPostDeluxeLike', {feedId, gift: 'dog', nickname: TEACHER.nickname, avatar: ''});
      await page.getByText('刚刚', {exact: true}).click();
      await page.getByText(`${TEACHER.nickname}给你送了`).waitFor();
      // the article's one-time guide card shows only if the article has loaded before the gift opens
      const card = page.getByText('立即体验');
      if (await card.isVisible()) await card.click();
      await button(page, '关闭').last().click();
      await page.getByText(`${TEACHER.nickname}给你送了`).waitFor({state: 'detached'});
      // the article has scrolled down to its gifts, which hides its own back button
      await page.goBack();
      await back(page).click();

      await row(page, '粉丝').click();
      await page.getByText('关注了你').first().waitFor();
      await call('wexaUnfollow', {userId});
      await call('wexaFollow', {userId});
      await page.getByText('刚刚', {exact: true}).waitFor();
      await page.getByRole('link', {name: TEACHER.nickname}).first().click();
      await button(page, '私信').waitFor();
      await back(page).click();
      await back(page).click();

      await row(page, 'WEXA广播').click();
      const text = {
        title: '明晚停电',
        abstract: '带手电筒',
        content: '<p>从七点到九点，请带手电筒。</p>',
        wordCount: 12,
      };
      const kind = {
        operType: 'create',
        postType: 'direct',
        feedType: 'article',
        category: 'noticeFeed',
        isDraft: false,
      };
      const callAsEditor = await signInWithoutBrowser(testbed, EDITOR);
      await callAsEditor('wexaPostFeed', {...text, ...kind, cover: '', tags: ['通知'], ctrbTags: [], isGlobal: true});
      const told = page.getByText('全平台通知：《明晚停电》').filter({visible: true});
      await told.waitFor();
      await testbed.shoot('announced');
      await told.getByRole('link', {name: '《明晚停电》'}).click();
      const announced = page.frameLocator('iframe').last().getByText('请带手电筒');
      await announced.waitFor();
      await testbed.shoot('announcement');
      // the article may have hidden its back button, or its one-time guide card may cover the button
      await goBackFrom(page, announced);
      await told.waitFor();
      await back(page).click();

      // notices that arrived while their page was open count as read, later ones as new
      const news = page.getByRole('button').filter({hasText: '粉丝', visible: true}).getByLabel('有新内容');
      assert.equal(await news.count(), 0);
      await call('wexaUnfollow', {userId});
      await call('wexaFollow', {userId});
      await news.waitFor();
    },
  },
  {
    name: 'notices: the first comment notice shows on the open page, and a link to a deleted article says so',
    async run(testbed) {
      const {page, backend} = testbed;
      const call = await signInWithoutBrowser(testbed);
      const owner = backend.objects('_User').find(({nickname}) => nickname === EDITOR.nickname)!.objectId;
      const say = (text: string, id = owner, type = 'user') =>
        call('wexaPostComment', {
          parentInfo: {id, type},
          commentInfo: {text, abstract: text, parentType: type, atUsers: []},
        });
      await openNotices(testbed, EDITOR);
      await row(page, '评论与回复').click();
      await page.getByText('一大波评论正在赶来').waitFor();
      await say('第一句话');
      await page.getByText('第一句话').waitFor();
      await back(page).click();
      const news = page.getByRole('button').filter({hasText: '评论与回复', visible: true}).getByLabel('有新内容');
      await row(page, '评论与回复').waitFor();
      assert.equal(await news.count(), 0);
      await say('第二句话');
      await news.waitFor();

      // after a restart the client opens the realtime connection by itself
      const before = backend.calls().at(-1)!.n;
      await restart(testbed, true);
      await until(
        () => backend.calls(before).some(({func}) => func === 'POST /rtm/sign'),
        'the client has opened the realtime connection',
      );
      await page.getByRole('tab', {name: '消息', exact: true}).click();

      await row(page, '举报中心').click();
      const {objectId} = articleOf(testbed, '第十七路公交车');
      backend.setObjects('Feed', [{objectId, privacy: true}]);
      await page.getByRole('link', {name: '《第十七路公交车》'}).click();
      await page.getByText('抱歉，此文章已被删除').waitFor();
    },
  },
  {
    name: 'notices load page after page',
    async run(testbed) {
      const {page} = testbed;
      await openNotices(testbed);
      await row(page, '喜欢与收藏').click();
      await page.getByText('收藏了你的文章').first().waitFor();
      await until(
        async () => {
          await page.mouse.move(180, 400);
          await page.mouse.wheel(0, 1500);
          return page.getByText('我是有底线的').last().isVisible();
        },
        'the end of the list shows',
        20_000,
      );
      await testbed.shoot('end');
    },
  },
  {
    name: 'notices that could not be loaded show once the connection is back',
    async run(testbed) {
      const {page, backend} = testbed;
      await openNotices(testbed);
      await row(page, '点评').click();
      await page.getByText('推荐给所有觉得').waitFor();
      backend.realtime('refused');
      await back(page).click();
      await row(page, '评论与回复').click();
      await page.getByText('网络错误').waitFor({timeout: 20_000});
      await back(page).click();
      // the user hasn't seen the new notices, so they stay unread
      await page.getByRole('button').filter({hasText: '评论与回复', visible: true}).getByLabel('有新内容').waitFor();
      await row(page, '点评').click();
      await page.getByText('推荐给所有觉得').waitFor();
      await back(page).click();
      await row(page, '评论与回复').click();
      backend.realtime('open');
      await page.getByText('外婆的豆角还有吗？想去买。').waitFor({timeout: 40_000});
    },
  },
  {
    name: 'notices: do-not-disturb stays off when the backend refuses it, and can be switched on again',
    async run(testbed) {
      const {page, backend} = testbed;
      await openNotices(testbed);
      await row(page, '动态').click();
      await page.getByText('屏蔽未关注用户的提醒').waitFor();
      await testbed.shoot('guide');
      backend.answer({func: 'wexaSetMuteNotifyType', error: {code: 1, message: 'refused'}, times: 1});
      await button(page, '开启勿扰模式').click();
      await testbed.shoot('asked');
      await button(page, '确定').click();
      await page.getByText('网络错误').waitFor();
      await button(page, '开启勿扰模式').click();
      assert.equal(await page.getByText('消息勿扰').count(), 0);
      await button(page, '确定').click();
      await button(page, '关闭勿扰模式').waitFor();
      assert.equal(backend.objects('MuteNotify').length, 1);
    },
  },
  {
    name: 'notices of reports lead an editor to a report, which he can dismiss',
    async run(testbed) {
      const {page, backend} = testbed;
      await openNotices(testbed, EDITOR);
      await row(page, '举报中心').click();
      const reason = '清单里有一把伞的牌子。';
      const {objectId} = backend.objects('Ratout').find(report => report.reason === reason)!;
      const status = () => backend.objects('Ratout').find(report => report.objectId === objectId)!.applyStatus;
      await page.getByText(reason).click();
      await page.getByText('待处理').waitFor();
      await testbed.shoot('open');
      backend.answer({func: 'wexaApproveRatoutApply', error: {code: 1, message: 'refused'}, times: 1});
      await button(page, '标记处理').click();
      await until(
        () => backend.calls().some(({func}) => func === 'wexaApproveRatoutApply'),
        'the backend has refused the decision',
      );
      await page.getByText('待处理').waitFor();
      await page.route(API_URL_PATTERN, delayRequest);
      await button(page, '忽略举报').click();
      await button(page, '标记处理').click();
      await page.getByText('已忽略').waitFor();
      assert.equal(status(), 'rejected');
      assert.equal(backend.calls().filter(({func}) => func === 'wexaApproveRatoutApply').length, 2);
    },
  },
];
