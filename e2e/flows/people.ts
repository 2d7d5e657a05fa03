import assert from 'node:assert/strict';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {type Flow, LARGE_PHONE, resetStorageBeforeStart, SMALL_PHONE, type Testbed, until} from '../flow';
import {
  button,
  choosePhoto,
  chooseTab,
  delayRequest,
  FAILURES,
  middleOf,
  openScene,
  PASSWORD,
  STUDENT,
  signIn,
  submitLogin,
  tapTwice,
} from '../steps';

const TEACHER = '沈砚秋';
const SELLER = '裴远山';
const AUTHOR = '苏木槿';
const VISITOR = {phone: '13800000005', nickname: '陆听潮'};

const bar = (page: Testbed['page'], name: string) => page.getByRole('tab', {name, exact: true}).last();
const openProfile = (page: Testbed['page'], name: string) =>
  openScene(page, 'PERSONAL_PROFILE', {userId: idFromName(name)});

export const flows: Flow[] = [
  {
    name: 'people: a visitor follows an author, who follows back',
    async run(testbed) {
      const {page, context, backend, start} = testbed;
      const more = (of: Testbed['page']) => bar(of, '更多').click();
      const schools = async (of: Testbed['page']) => {
        await of.getByText('教育经历').waitFor();
        return of
          .getByText(/^(纸鹤|潮声)中学$/)
          .filter({visible: true})
          .count();
      };
      const all = (of: Testbed['page']) => of.getByText('查看更多', {exact: true}).last();
      await start();
      await openScene(page, 'FEED_DETAIL', {feedId: feedId('馒头为什么会长个子')});
      // one request that fails must not affect what the others load
      backend.answer({func: 'wexaFindUserVovodPayInfo', error: {code: 1, message: 'no'}});
      await page.getByText('立即体验').click();
      await page.getByText(AUTHOR, {exact: true}).first().click();
      const followers = backend.objects('Follow').filter(({followee}) => followee === idFromName(AUTHOR)).length;
      await page.getByText(`粉丝 ${followers}`).waitFor();
      for (const [tab, text] of [
        ['文章', '诗三首：厨房'],
        ['点评', '暂时还没有内容'],
        ['评论', /^评论了/],
      ] as const) {
        await bar(page, tab).click();
        await page.getByText(text).last().waitFor();
      }
      await more(page);
      assert.equal(await schools(page), 1);

      await button(page, '关注').last().click();
      await submitLogin(page, PASSWORD, VISITOR.phone);
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      await button(page, '关注').last().click();
      await button(page, '已关注').waitFor();
      await page.getByText(`粉丝 ${followers + 1}`).waitFor();
      assert.equal(await all(page).isVisible(), false);

      const others = await context.browser()!.newContext({viewport: SMALL_PHONE, hasTouch: true});
      const second = await others.newPage();
      await resetStorageBeforeStart(second, testbed.url);
      await second.goto(testbed.url);
      await signIn({...testbed, page: second}, {phone: '13800000008', nickname: AUTHOR});
      await openProfile(second, VISITOR.nickname);
      await button(second, '关注').last().click();
      await button(second, '相互关注').waitFor();
      await more(second);
      await all(second).click();
      assert.equal(await schools(second), 2);
      await others.close();

      await page.goBack();
      await openProfile(page, AUTHOR);
      await button(page, '相互关注').waitFor();
      await more(page);
      await all(page).click();
      assert.equal(await schools(page), 2);
    },
  },
  {
    name: 'people: two quick taps open one paid column, and only a member’s profile has the mark of members',
    async run({page, backend, start}) {
      await page.addInitScript(() => {
        const scope = globalThis as any;
        scope.shown = [];
        const ShareSDKManagerAndroid = {
          addListener() {},
          isClientValid(_type: number, answer: (valid: string) => void) {
            setTimeout(() => answer('1'), 100);
          },
          openMiniProgram(_userName: string, path: string) {
            scope.shown.push(path);
          },
          async tryPromiseLocalVersion() {
            return {};
          },
        };
        scope.nativeModuleProxy = {ShareSDKManagerAndroid};
      });
      await start();
      await openProfile(page, SELLER);
      await page.getByText('免费', {exact: true}).waitFor();
      await tapTwice(page, await middleOf(page.getByText('￥99.00/全年')));
      const shown = () => page.evaluate(() => (globalThis as any).shown);
      await until(async () => (await shown()).length, 'the mini program has opened');
      assert.equal(await page.getByLabel('会员').count(), 0);

      backend.setObjects('Membership', [
        {userId: idFromName(SELLER), name: '年度会员', expires: '2999-01-01T00:00:00.000Z'},
      ]);
      await page.goBack();
      await openProfile(page, SELLER);
      await page.getByLabel('会员').waitFor();
      const paid = backend.objects('PaidColumn').find(({isFree}) => !isFree)!;
      assert.deepEqual(await shown(), [`page/home/columnist/columnist?id=${paid.objectId}`]);
    },
  },
  {
    name: "people: a link opens a teacher's page, where two quick taps put one message on the board",
    size: LARGE_PHONE,
    async run({page, url, backend}) {
      const ofBoard = () => backend.objects('Comment').filter(({text}) => text === '谢谢老师').length;
      const bottom = page.getByText('输入你想对老师说的话…').last();
      const count = (messages: number) => page.getByText(`留言板(${messages}条)`).waitFor();
      const write = async (placeholder: string, text: string) => {
        const field = page.getByPlaceholder(placeholder);
        await until(() => field.evaluate(node => node === document.activeElement), 'the input field has the focus');
        await field.fill(text);
      };
      await page.goto(`${url}?link=appwexa://user/${idFromName(SELLER)}`);
      await page.getByText('精品专栏').waitFor();
      await bar(page, '成就').click();
      await page.getByText('金牌点评').waitFor();
      await bar(page, '印象').click();
      await count(0);

      await bottom.click();
      await submitLogin(page);
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      await bottom.click();
      await write('输入你想对老师说的话…', '谢谢老师');
      backend.answer({func: 'wexaPostComment', delay: 1000, times: 1});
      await tapTwice(page, await middleOf(button(page, '发布')));
      await page.getByText('谢谢老师', {exact: true}).first().waitFor();
      await count(1);
      assert.equal(ofBoard(), 1);

      await button(page, '回复 0').click();
      await write(`回复 ${STUDENT.nickname}`, '还有一句');
      await button(page, '发布').click();
      await page.getByText('还有一句').first().waitFor();
      await count(2);

      await page.getByText('谢谢老师', {exact: true}).first().click();
      await page.getByText('删除', {exact: true}).click();
      await button(page, '确定').click();
      await count(0);
    },
  },
  {
    name: 'people: counts that failed to load do not show as 0, and loaded reviews stay',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const users = /classes\/_User/;
      await start();
      await page.route(users, FAILURES[0].answer);
      backend.answer({func: 'wexaFetchUserProfileCounts', error: {code: 1, message: 'no'}, times: 1});
      await openProfile(page, TEACHER);
      await button(page, '点击重新加载').waitFor();
      await page.getByText('粉丝 –').waitFor();
      await page.unroute(users);

      // the responses are slow, so the user selects a tab before the page knows that this profile is a teacher's
      await page.route(users, delayRequest);
      await button(page, '点击重新加载').click();
      await bar(page, '点评').click();
      await page.getByText('教师简介：').waitFor();
      const reviews = page.getByText(/^点评了/);
      await reviews.first().waitFor();
      const pill = page.getByRole('tab', {name: '点评', exact: true, selected: true});
      assert.equal(await pill.count(), 1);
      await page.getByText(/^关注 19$/).waitFor();
      const count = await reviews.count();
      await page.goBack();
      await reviews.first().waitFor({state: 'detached'});

      backend.answer({func: 'wexaFetchReviewByUser', error: {code: 1, message: 'no'}, times: 1});
      const refused = page.waitForResponse(/wexaFetchReviewByUser/);
      await openProfile(page, TEACHER);
      await chooseTab(bar(page, '点评'));
      await refused;
      assert.equal(await reviews.count(), count);
      // a normal click would first scroll to the button, and scrolling already loads more reviews
      await until(async () => {
        if (await page.getByText('我是有底线的').last().isVisible()) return true;
        const more = page.getByText('自动加载更多').last();
        await more.dispatchEvent('click', undefined, {timeout: 500}).catch(() => undefined);
        return false;
      }, 'the last reviews have loaded');
    },
  },
  {
    name: "people: a profile's cover that can't be saved is replaced by the old one",
    async run(testbed) {
      const {page, backend, start} = testbed;
      const saved = () =>
        backend.objects('UserDetail').find(({userId}) => userId === idFromName(STUDENT.nickname))!.backgroundImg;
      const picked = page.locator('img[src^="blob:"], img[src^="data:image/png"], img[src^="data:image/jpeg"]');
      await start();
      await signIn(testbed);
      await openProfile(page, STUDENT.nickname);
      backend.answer({func: 'wexaUpdateUserDetailInfo', error: {code: 1, message: 'no'}, times: 1});
      await choosePhoto(testbed, button(page, '更换封面'));
      await page.getByText('网络错误').waitFor();
      await picked.first().waitFor({state: 'detached'});
      assert.ok(!saved());

      await choosePhoto(testbed, button(page, '更换封面'));
      await picked.first().waitFor();
      await until(saved, 'the picture is saved');
    },
  },
  {
    name: 'people: lists say when they could not be loaded',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const refuse = (func: string) => backend.answer({func, error: {code: 1, message: 'no'}, times: 1});
      const again = () => page.getByText('点击重新加载').last().click();
      await start();
      await signIn(testbed);

      refuse('wexaFetchReviewByUser');
      await openProfile(page, '裴远山');
      // the tabs change once the page knows that this is a teacher
      await page.getByRole('tab', {name: '主页', exact: true}).last().waitFor();
      await page.getByRole('tab', {name: '点评', exact: true}).last().click();
      await again();
      await page
        .getByText(/^点评了/)
        .first()
        .waitFor();

      refuse('wexaFetchFollowers');
      await page
        .getByText(/^粉丝 \d/)
        .last()
        .click();
      await again();
      await page.getByText('我是有底线的').last().waitFor();
      await page.goBack();

      refuse('wexaFetchUserStatRankList');
      await openScene(page, 'SCORE_BOARD', {level: 3, score: 12});
      await page.getByText('确定').click();
      await again();
      await page.getByText('3名', {exact: true}).waitFor();
    },
  },
];
