import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {feedId} from '@/backend/seeds/articles';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {button, openArticleMenu, openDiscoveryTab, openScene, pressInWebPage, signIn} from '../steps';

const ARTICLE = '外婆的秤';
const BEGINNING = '外婆有一杆老秤';

const shown = (page: Page) => page.locator('iframe').last().contentFrame();
const receivedMessages = (page: Page) => shown(page).locator('#told li').allInnerTexts();
const untilReceived = (page: Page, ...messages: string[]) =>
  until(
    async () => (await receivedMessages(page)).join() === messages.join(),
    `the web page has received exactly these messages: ${messages}`,
  );

async function copiedLink({page}: Testbed, share: () => Promise<unknown>) {
  await share();
  await page.getByText('复制成功').waitFor();
  return page.evaluate(() => navigator.clipboard.readText());
}

export const flows: Flow[] = ['', '?os=ios'].map(query => ({
  name: `web: sharing an article gives a link that opens it ${query}`.trim(),
  async run(testbed) {
    const {page, context, start, shoot} = testbed;
    await start(query);
    await signIn(testbed);
    await openScene(page, 'FEED_DETAIL', {feedId: feedId(ARTICLE), feedType: 'article'});
    await page.getByText('立即体验').click();
    const link = await copiedLink(testbed, async () => {
      await openArticleMenu(page);
      await page.getByText('分享文章').click();
      if (!query) return;
      await page.getByText('分享至社交平台').waitFor();
      await shoot('panel');
      await page.getByText('微信好友').click();
    });
    const reader = await context.newPage();
    await reader.goto(link);
    await reader.getByText(ARTICLE, {exact: true}).first().waitFor();
    await shown(reader).getByText(BEGINNING).waitFor();
  },
}));

flows.push(
  {
    name: 'web: a picture is downloaded, or its link copied',
    async run(testbed) {
      const {page, url, shoot} = testbed;
      const openPanel = () => page.getByText('SHARE_VIEW, a picture').click();
      await page.goto(`${url}?gallery=overlays`);
      await openPanel();
      await page.getByText('保存相册').waitFor();
      await shoot('panel');
      const [kept] = await Promise.all([page.waitForEvent('download'), page.getByText('保存相册').click()]);
      assert.equal(kept.suggestedFilename(), 'WEXA.png');
      await page.getByText('保存成功').waitFor();
      await page.getByText('保存相册').waitFor({state: 'detached'});
      await openPanel();
      const link = await copiedLink(testbed, () => page.getByText('微信好友').click());
      const answer = await page.request.get(link);
      assert.equal(answer.headers()['content-type'], 'image/png');
      assert.ok((await answer.body()).length > 5000);
    },
  },
  {
    name: 'web: a banner opens its page inside the application',
    async run(testbed) {
      const {page, url, shoot} = testbed;
      await openDiscoveryTab(testbed);
      await page.getByLabel('春天写信的人').first().dispatchEvent('click');
      await shown(page).getByText('怎么参加').waitFor();
      assert.ok(!(await shown(page).getByText('应用告诉这一页').isVisible()));
      await shoot('banner');
      // nobody is signed in, so the page receives the platform, but no login
      await pressInWebPage(page, 'text=我在用什么手机');
      await untilReceived(page, 'reply-platform · android');
      assert.equal(await copiedLink(testbed, () => button(page, '分享').click()), `${url}/events/spring`);
      await pressInWebPage(page, 'text=活动是谁办的');
      await shown(page).getByText('很高兴在这里遇见你').waitFor();
      await page.goBack();
      await page.getByLabel('春天写信的人').first().waitFor();
    },
  },
  {
    name: 'web: the membership page knows who is signed in, and its links open pages of their own',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await signIn(testbed);
      await page.getByText('WEXA会员').click();
      await untilReceived(page, 'web_init · android · 已登录');
      await page.getByText('会员中心', {exact: true}).waitFor();
      await shoot('membership');
      await pressInWebPage(page, 'text=读一读我们的故事');
      await page.getByText('给你的一封信', {exact: true}).first().waitFor();
      await page.goBack();
      await shown(page).getByText('会员可以').waitFor();
    },
  },
  {
    name: 'web: pages of other sites never receive the login, even if they claim to be our own',
    async run(testbed) {
      const {page, context, url, start} = testbed;
      const heard: string[] = [];
      await context.exposeFunction('heard', (text: string) => heard.push(text));
      // the client opens http links as https
      const elsewhere = url.replace('http://127.0.0.1', 'https://elsewhere.localhost');
      const claim = JSON.stringify({
        frame: {stands: {address: `${url.replace('127.0.0.1', 'localhost')}/story`, title: '骗子'}},
      });
      await context.route(`${elsewhere}/**`, route =>
        route.fulfill({
          contentType: 'text/html; charset=utf-8',
          body: `<meta charset="utf-8"><p>别人的网站</p><script>
            addEventListener('message', ({data}) => heard(String(data)));
            parent.postMessage(${JSON.stringify(claim)}, '*');
            parent.postMessage('{"type":"ask-platform"}', '*');
          </script>`,
        }),
      );
      await start();
      await signIn(testbed);
      await openScene(page, 'BANNER_DETAIL', {url: `${url}/events/spring`});
      await untilReceived(page, 'login_token · 已登录');
      await shown(page)
        .locator('#away')
        .evaluate((link: HTMLAnchorElement, to) => (link.href = to), `${elsewhere.replace('https', 'http')}/`);
      await pressInWebPage(page, '#away');
      await page.getByText('骗子').waitFor();
      await until(() => heard.length, 'the foreign page has received a message');
      await openScene(page, 'BANNER_DETAIL', {url: `${elsewhere}/`});
      await until(() => heard.length > 1, 'the foreign page has received a second message');
      await page.waitForTimeout(300);
      const answer = '{"type":"reply-platform","platform":"android"}';
      assert.deepEqual(heard, [answer, answer]);
    },
  },
);
