import assert from 'node:assert/strict';
import type {Locator, Page, Route} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  dismissHint,
  FAILURES,
  middleOf,
  mineTab,
  openScene,
  requestSmsCode,
  restart,
  STUDENT,
  savedUserId,
  signIn,
  tapTwice,
} from '../steps';

const ARTICLE = '批改四十五本作文的晚上';
const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};
const SLOW = 2000;
const CHARGE = 'wexaCreatePayChargeInfo';

const read = (page: Page, props = {}) =>
  openScene(page, 'FEED_DETAIL', {feedId: feedId(ARTICLE), feedType: 'article', ...props});

/** Signs in and opens an article. Closing its one-time guide card scrolls the article down to its gifts. */
async function openGifts(testbed: Testbed, {query = '', reader = STUDENT} = {}) {
  const {page, start} = testbed;
  await start(query);
  await signIn(testbed, reader);
  await read(page);
  await page.getByText('立即体验').click();
  await page.getByText('给作者鼓励').click({trial: true});
}

const calls = ({backend}: Testbed, name: string) => backend.calls().filter(({func}) => func === name);
const tipsOf = ({backend}: Testbed) => backend.objects('Reward').filter(({feed}) => feed === feedId(ARTICLE));
const numberIn = async (page: Page, text: RegExp) =>
  Number((await page.getByText(text).last().textContent())?.match(/\d+/)?.[0]);

const pressTwice = async (testbed: Testbed, name: string) =>
  tapTwice(testbed.page, await middleOf(button(testbed.page, name)));

/** Presses until `result` shows: an overlay that is just closing can swallow the first press. */
const pressFor = (page: Page, text: string, result: Locator) =>
  until(async () => {
    if (await result.isVisible()) return true;
    const press = page.getByText(text).first().click({timeout: 500});
    await press.catch(() => undefined);
    return false;
  }, `a press on ${text} has an effect`);

async function chooseMoney({page}: Testbed, yuan: string) {
  await pressFor(page, '给作者鼓励', page.getByText('自定义金额'));
  await page.getByText('自定义金额').click();
  await page.getByPlaceholder('0.00').fill(yuan);
  await button(page, '确认支付').click();
  await page.getByText('选择支付方式').waitFor();
}

async function toWallet(testbed: Testbed, yuan: string) {
  await chooseMoney(testbed, yuan);
  await testbed.page.getByText(/余额:\d*[1-9]/).click();
  await testbed.page.getByText('使用钱包支付').waitFor();
}

/** The code of the text message that was sent last. */
const sentCode = ({backend}: Testbed) => backend.objects('SmsCode').at(-1)?.code;

export const flows: Flow[] = [
  {
    name: 'gifts: two quick taps give one flower, and the counts go up',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      await openGifts(testbed);
      const [likes, flowers] = [await numberIn(page, /^文章喜欢度:\s*\d+$/), await numberIn(page, /^收到\d+朵$/)];
      await page.getByText('小红花').click();
      const points = await numberIn(page, /^剩余积分：\d+$/);
      backend.answer({func: 'wexaPostDeluxeLike', delay: SLOW, times: 1});
      await pressTwice(testbed, '送出礼物');
      await page.getByText('送出礼物成功').waitFor();
      await shoot('given');
      await page.getByText(`收到${flowers + 1}朵`).waitFor();
      await page
        .getByText(String(likes + 5), {exact: true})
        .first()
        .waitFor();
      assert.equal(calls(testbed, 'wexaPostDeluxeLike').length, 1);

      await page.getByText('小心心').click();
      await page.getByText(`剩余积分：${points - 5}`).waitFor();
      backend.answer({func: 'wexaPostDeluxeLike', error: {code: 10011, message: '积分不足'}, times: 1});
      await button(page, '送出礼物').click();
      await page.getByText('积分不足').waitFor();
      await testbed.context.route(API_URL_PATTERN, route => route.abort());
      await button(page, '送出礼物').click();
      // after a network error the button can be pressed again
      await button(page, '送出礼物').waitFor();
      await testbed.context.unroute(API_URL_PATTERN);
      await button(page, '关闭').click();
      await button(page, '送出礼物').waitFor({state: 'detached'});
      assert.equal(await numberIn(page, /^收到\d+朵$/), flowers + 1);
    },
  },
  {
    name: 'gifts: the author opens a gift, and finds everybody who gave one',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, start, shoot} = testbed;
      await start();
      await signIn(testbed, TEACHER);
      await read(page, {giftType: 'flower', senderId: 'none', senderNickname: '许多多'});
      await page.getByText('许多多给你送了一朵').waitFor();
      await shoot('received');
      // if the article has loaded before the gift opens, its guide card covers the gift and must be closed first
      await until(async () => {
        const presses = [page.getByText('立即体验'), button(page, '关闭').last()];
        for (const each of presses) await each.click({timeout: 500}).catch(() => undefined);
        return !(await page.getByText('许多多给你送了一朵').isVisible());
      }, 'the gift is closed');
      await pressFor(page, '给作者鼓励', page.getByText('不可给自己的文章进行赞赏哦'));
      await page.getByText('小红花').click();
      await page.getByText('不能给自己送礼物哦').waitFor();

      await page.getByLabel('送礼物记录').click();
      await dismissHint(page, '看看收到谁的赞赏在这里哦');
      const names = testbed.backend
        .objects('LikeDetail')
        .filter(({feed}) => feed === feedId(ARTICLE))
        .map(({sender}) => testbed.backend.objects('_User').find(({objectId}) => objectId === sender)?.nickname);
      assert(names.length > 20);
      const seen = new Set<string>();
      await page.mouse.move(200, 500);
      await until(async () => {
        const lines = (await page.locator('body').innerText()).split('\n');
        for (const name of names) if (lines.includes(name)) seen.add(name);
        await page.mouse.wheel(0, 400);
        return names.every(name => seen.has(name));
      }, 'the list has shown every giver');
      await page.getByRole('tab', {name: '赞赏'}).click();
      await page.getByText(/^总计：/).waitFor();
      await page.getByText('￥1.00').first().waitFor();
      await shoot('tips');
    },
  },
  {
    name: 'tips: quick presses pay once, from the wallet and through a provider',
    async run(testbed) {
      const {page, backend} = testbed;
      await openGifts(testbed);
      const before = tipsOf(testbed).length;
      const shown = await numberIn(page, /^收到\d+份$/);
      backend.answer({func: CHARGE, delay: SLOW});
      await toWallet(testbed, '1.1');
      await page.getByText('￥1.1', {exact: true}).waitFor();
      await pressTwice(testbed, '确认支付');
      await page.getByText('作者已收到你的赞赏了哦').waitFor();
      await button(page, '关闭').click();
      await page.getByText(`收到${shown + 1}份`).waitFor();
      assert.deepEqual(
        tipsOf(testbed)
          .slice(before)
          .map(({amount}) => amount),
        [110],
      );

      await chooseMoney(testbed, '2');
      await testbed.context.route(/\/pay\//, async route => {
        await new Promise(resolve => setTimeout(resolve, SLOW));
        await route.continue();
      });
      await tapTwice(page, await middleOf(page.getByText('微信支付')));
      await page.waitForTimeout(SLOW);
      // press again: by now the charge exists, and its payment is pending
      await page.getByText('微信支付').dispatchEvent('click');
      await page.getByText('作者已收到你的赞赏了哦').waitFor();
      assert.equal(calls(testbed, CHARGE).length, 2);
      assert.equal(tipsOf(testbed).length, before + 2);
    },
  },
  {
    name: 'tips and gifts: after a lost response nobody is charged twice',
    async run(testbed) {
      const {page, context} = testbed;
      await openGifts(testbed);
      const tips = tipsOf(testbed).length;
      const shown = await numberIn(page, /^收到\d+份$/);
      const loseAnswers = async (name: string) =>
        context.route(new RegExp(name), async route => {
          await route.fetch();
          await route.abort();
        });
      await loseAnswers(CHARGE);
      await toWallet(testbed, '5');
      await button(page, '确认支付').click();
      await page.getByText('作者已收到你的赞赏了哦').waitFor();
      await button(page, '关闭').click();
      await page.getByText(`收到${shown + 1}份`).waitFor();
      assert.equal(tipsOf(testbed).length, tips + 1);

      await context.unroute(new RegExp(CHARGE));
      await loseAnswers('/pay/');
      await chooseMoney(testbed, '2');
      await page.getByText('微信支付').click();
      await until(() => tipsOf(testbed).length === tips + 2, 'the payment is stored');
      await pressFor(page, '微信支付', page.getByText('作者已收到你的赞赏了哦'));
      await button(page, '关闭').click();
      await page.getByText(`收到${shown + 2}份`).waitFor();
      assert.equal(tipsOf(testbed).length, tips + 2);

      const flowers = await numberIn(page, /^收到\d+朵$/);
      await loseAnswers('wexaPostDeluxeLike');
      await pressFor(page, '小红花', button(page, '送出礼物'));
      await button(page, '送出礼物').click();
      await page.getByText('送出礼物成功').waitFor();
      await page.getByText(`收到${flowers + 1}朵`).waitFor();
      assert.equal(calls(testbed, 'wexaPostDeluxeLike').length, 1);
    },
  },
  {
    name: 'tips and gifts: after a lost response nobody is charged twice, even if the application was restarted and its cache cleared',
    async run(testbed) {
      const {page, context, start} = testbed;
      await openGifts(testbed);
      const gifts = () => testbed.backend.objects('LikeDetail').length;
      const before = [tipsOf(testbed).length, gifts()];
      const paid = () => [tipsOf(testbed).length, gifts()].map((count, at) => count - before[at]).join();
      const silence = (route: Route) => void route.fetch().catch(() => undefined);
      await context.route(/wexaPostDeluxeLike/, silence);
      await context.route(new RegExp(CHARGE), silence);
      await pressFor(page, '小红花', button(page, '送出礼物'));
      await button(page, '送出礼物').click();
      await until(() => paid() === '0,1', 'the gift is stored');
      await restart(testbed, true);
      await read(page);
      await toWallet(testbed, '5');
      await button(page, '确认支付').click();
      await until(() => paid() === '1,1', 'the tip is stored');

      await start();
      await context.unrouteAll();
      await mineTab(page).click();
      await page.getByLabel('设置').click();
      await page.getByText('清理缓存').click();
      await button(page, '确定').click();
      await until(async () => !(await savedUserId(page)), 'the user is signed out');
      await start();
      await signIn(testbed);
      await read(page);
      await toWallet(testbed, '5');
      await button(page, '确认支付').click();
      await page.getByText('作者已收到你的赞赏了哦').waitFor();
      await button(page, '关闭').click();
      await pressFor(page, '小红花', button(page, '送出礼物'));
      await button(page, '送出礼物').click();
      await page.getByText('送出礼物成功').waitFor();
      assert.equal(paid(), '1,1');
    },
  },
  {
    name: 'tips: a large tip needs the code of a text message',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, shoot} = testbed;
      await openGifts(testbed);
      const before = tipsOf(testbed).length;
      await toWallet(testbed, '50');
      await button(page, '确认支付').click();
      await page.getByText('已发送至 138****0001').waitFor();
      await page.getByText('验证码已发送').waitFor();
      await button(page, '验证并支付').click();
      await page.getByText('验证码格式不正确').waitFor();
      const type = async (code: string) => {
        await page.getByLabel('验证码', {exact: true}).focus();
        for (let deleted = 0; deleted < 6; deleted++) await page.keyboard.press('Backspace');
        await page.keyboard.type(code);
      };
      await type(sentCode(testbed) === '000000' ? '111111' : '000000');
      await shoot('code');
      await button(page, '验证并支付').click();
      await until(() => calls(testbed, 'wexaVerifyPayCheckSmsCode').length === 1, 'the wrong code was sent');
      await page.getByText('验证码格式不正确').waitFor({state: 'detached'});
      await type(sentCode(testbed));
      await pressTwice(testbed, '验证并支付');
      await page.getByText('作者已收到你的赞赏了哦').waitFor();
      assert.deepEqual(
        tipsOf(testbed)
          .slice(before)
          .map(({amount}) => amount),
        [5000],
      );
    },
  },
  {
    name: 'tips: a refused payment says so, and can be tried again',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      await openGifts(testbed);
      const before = tipsOf(testbed).length;
      await toWallet(testbed, '5');
      backend.answer({func: CHARGE, answer: {code: 30001, message: '钱包已被冻结'}, times: 1});
      await button(page, '确认支付').click();
      await page.getByText('钱包已被冻结').waitFor();
      for (const [{answer}, told] of [
        [FAILURES[0], 'refused'],
        [FAILURES[1], '网络错误'],
      ] as const) {
        await testbed.context.route(API_URL_PATTERN, answer);
        await button(page, '确认支付').click();
        await page.getByText('支付没有成功哦').waitFor();
        await shoot('failed payment');
        await button(page, '重新支付').click();
        await page.getByText('点击重新加载').waitFor();
        await page.getByText('微信支付').click();
        await page.getByText(told, {exact: true}).waitFor();
        assert.equal(await page.getByRole('progressbar').count(), 0);
        await testbed.context.unroute(API_URL_PATTERN);
        await button(page, '关闭').click();
        await page.getByText('选择支付方式').waitFor({state: 'detached'});
        await toWallet(testbed, '5');
      }
      assert.equal(tipsOf(testbed).length, before);
      await button(page, '确认支付').click();
      await page.getByText('作者已收到你的赞赏了哦').waitFor();
      assert.equal(tipsOf(testbed).length, before + 1);
    },
  },
  {
    name: 'tips: a large tip waits until the user has bound a phone number',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      const username = 'xiaoman@wexa.example';
      const account = {objectId: idFromName(STUDENT.nickname), username, email: username, emailVerified: true};
      backend.setObjects('_User', [{...account, mobilePhoneNumber: undefined}]);
      await openGifts(testbed, {reader: {...STUDENT, phone: username}});
      await toWallet(testbed, '60');
      await button(page, '确认支付').click();
      await page.getByText('当前账户未绑定手机号').waitFor();
      await shoot('no phone');
      await button(page, '去绑定').click();
      await page.getByText('绑定手机').click();
      await button(page, '绑定手机号码').click();
      const phone = '13900000079';
      await page.getByPlaceholder('请输入验证码').fill(await requestSmsCode(testbed, phone));
      backend.answer({func: 'POST /verifySmsCode', delay: SLOW});
      await button(page, '完成').dblclick();
      await page.getByText('已发送至 139****0079').waitFor();
      await shoot('phone bound');
      assert.deepEqual(calls(testbed, CHARGE), []);
      await page.getByText('验证码已发送').waitFor();
      await page.getByLabel('验证码', {exact: true}).focus();
      await page.keyboard.type(sentCode(testbed));
      await button(page, '验证并支付').click();
      await page.getByText('作者已收到你的赞赏了哦').waitFor();
    },
  },
  {
    name: 'tips: on iOS a message says that tips are not available yet',
    async run(testbed) {
      const {page, shoot} = testbed;
      await openGifts(testbed, {query: '?os=ios'});
      await page.getByText('给作者鼓励').click();
      await page.getByText('iOS还未开通赞赏哦').waitFor();
      await page.getByText(testbed.url).waitFor();
      await shoot('ios');
      await button(page, '关闭').click();
      await page.getByText('iOS还未开通赞赏哦').waitFor({state: 'detached'});
      assert.deepEqual(calls(testbed, 'wexaFetchUserWalletInfo'), []);
    },
  },
];
