import assert from 'node:assert/strict';
import {idOf} from '@/backend/ids';
import {type Flow, LARGE, type Stage, until} from '../flow';
import {button, middleOf, open, PASSWORD, signIn, submitLogin, tapTwice} from '../steps';

const TEACHER = '沈砚秋';
const AUTHOR = '许多多';

const bar = (page: Stage['page'], name: string) => page.getByRole('tab', {name, exact: true}).last();
const openProfile = (page: Stage['page'], name: string) => open(page, 'PERSONAL_PROFILE', {userId: idOf(name)});

export const flows: Flow[] = [
  {
    name: 'people: a visitor looks at an author, signs in and follows',
    async run(stage) {
      const {page, backend, start} = stage;
      await start();
      // each answer counts by itself
      backend.answer({func: 'wexaFindUserVovodPayInfo', error: {code: 1, message: 'no'}});
      await openProfile(page, AUTHOR);
      const count = backend.objects('Follow').filter(({followee}) => followee === idOf(AUTHOR)).length;
      await page.getByText(`粉丝 ${count}`).waitFor();
      for (const [tab, text] of [
        ['文章', '第十七路公交车'],
        ['更多', /管理的专栏/],
      ] as const) {
        await bar(page, tab).click();
        await page.getByText(text).last().waitFor();
      }
      await button(page, '关注').click();
      await submitLogin(page, PASSWORD, '13800000003');
      await page.getByPlaceholder('请输入密码').waitFor({state: 'detached'});
      await button(page, '关注').click();
      await button(page, '已关注').waitFor();
    },
  },
  {
    name: "people: a teacher's board takes a message once, and counts it",
    size: LARGE,
    async run(stage) {
      const {page, backend, start} = stage;
      const ofBoard = () => backend.objects('Comment').filter(({text}) => text === '谢谢老师').length;
      await start();
      await signIn(stage);
      await openProfile(page, TEACHER);
      await bar(page, '印象').click();
      const title = page.getByText(/^留言板\(\d+条\)$/);
      const counted = async () => Number(/\d+/.exec(await title.innerText())?.[0]);
      await page.getByText('输入你想对老师说的话…').last().waitFor();
      const before = await counted();

      const write = async () => {
        await page.getByText('输入你想对老师说的话…').last().click();
        const field = page.getByPlaceholder('输入你想对老师说的话…');
        await until(() => field.evaluate(node => node === document.activeElement), 'the input is up');
        await field.fill('谢谢老师');
      };
      await write();
      backend.answer({func: 'wexaPostComment', delay: 1000, times: 1});
      await tapTwice(page, await middleOf(button(page, '发布')));
      await page.getByText('谢谢老师', {exact: true}).first().waitFor();
      await until(async () => (await counted()) === before + 1, 'the message is counted');
      assert.equal(ofBoard(), 1);

      await page.getByText('谢谢老师', {exact: true}).first().click();
      await page.getByText('删除', {exact: true}).click();
      await button(page, '确定').click();
      await until(async () => (await counted()) === before, 'it is no longer counted');
    },
  },
  {
    name: 'people: lists say when they could not be loaded',
    async run(stage) {
      const {page, backend, start} = stage;
      const refuse = (func: string) => backend.answer({func, error: {code: 1, message: 'no'}, times: 1});
      const again = () => page.getByText('点击重新加载').last().click();
      await start();
      await signIn(stage);

      refuse('wexaFetchReviewByUser');
      await openProfile(page, '裴远山');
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
      await open(page, 'SCORE_BOARD', {level: 3, score: 12});
      await page.getByText('确定').click();
      await again();
      await page.getByText('3名', {exact: true}).waitFor();
    },
  },
];
