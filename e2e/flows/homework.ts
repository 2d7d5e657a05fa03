import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {mockHomework} from '../bench/homework';
import {write} from '../editorSteps';
import {type Flow, type Testbed, until} from '../flow';
import {button, goBackFrom, middleOf, mineTab, openScene, signIn, signOut, tapTwice} from '../steps';

const CLASS = groupId('初中3班', '纸鹤中学');
const PUPIL = {phone: '13800000018', nickname: '祝余'};
const CLASSMATE = {phone: '13800000007', nickname: '顾北辰'};
const TEACHER = {phone: '13800000013', nickname: '裴远山'};
const SET = {corpusType: 'corpusTopic', corpusId: idFromName('corpus:写给十年后的同桌'), groupId: CLASS};

const PUBLIC = '校园里的二十七种叶子';
const PRIVATE = '压在书里的叶子';
const FOUND = '道歉需要几个字';

const openClass = (page: Page, groupId = CLASS) =>
  openScene(page, 'GROUP_DETAIL_VIEW', {groupId, groupType: 'classSite'});
const shown = (page: Page, text: string | RegExp) => page.getByText(text).filter({visible: true}).last();
const back = (page: Page) => button(page, '返回').last().click();
const openWeek = (page: Page) =>
  page
    .getByText(/月第\d周作业集/)
    .first()
    .click();
const refuse = ({backend}: Testbed, func: string) =>
  backend.answer({func, error: {code: 1, message: 'refused'}, times: 1});

/** The button in the row of an article. */
const inRow = (page: Page, title: string, name: string) =>
  page
    .locator('div')
    .filter({has: page.getByText(title, {exact: true})})
    .filter({has: button(page, name)})
    .last()
    .getByRole('button', {name, exact: true});

const submissionsOf = ({backend}: Testbed, title: string) =>
  backend
    .objects('Status')
    .filter(({content, type}) => content === feedId(title) && /^post(Homework|CorpusFeed)$/.test(type))
    .map(({inboxType}) => inboxType);

async function changeUser(testbed: Testbed, next: typeof PUPIL) {
  await openScene(testbed.page, 'HOME_TABS', {type: 'reset'});
  await mineTab(testbed.page).click();
  await signOut(testbed.page);
  await signIn(testbed, next);
}

/**
 * Hands in three articles: a public one (to the class and two sets), one that is found by searching, and a private one.
 */
async function handIn(testbed: Testbed) {
  const {page, backend} = testbed;
  await openClass(page);
  await button(page, '我的作业').click();
  await page.getByText('你还没有交过作业哦').waitFor();
  await button(page, '提交作业').last().click();
  await page.getByText('选择作品').click();
  backend.answer({func: 'wexaSubmitHomeworkToClassSite', delay: 500, times: 1});
  await tapTwice(page, await middleOf(inRow(page, PUBLIC, '提交')));
  const boxes = page.getByRole('checkbox');
  await boxes.first().click();
  await boxes.last().click();
  refuse(testbed, 'wexaSubmitHomeworkToCorpus');
  await button(page, '确认').click();
  await page.getByText('提交失败').waitFor();
  assert.equal(await page.getByRole('checkbox', {checked: true}).count(), 2);
  await button(page, '确认').click();
  await page.getByText('提交成功').waitFor();
  await inRow(page, PUBLIC, '已提交').waitFor();
  assert.equal(submissionsOf(testbed, PUBLIC).length, 3);

  await page.getByText('在我的公开文章中搜索').click();
  await page.getByPlaceholder('在我的公开文章中搜索').fill('道歉');
  await page.getByText(PUBLIC).last().waitFor({state: 'hidden'});
  await button(page, '提交').last().click();
  await button(page, '确认').click();
  await until(() => submissionsOf(testbed, FOUND).length === 1, 'the article from the search results is handed in');
  await button(page, '取消').last().click();

  // an article that the class already has can still be added to a set, also after a failed attempt
  const addToSet = async () => {
    await inRow(page, FOUND, '已提交').click();
    await boxes.first().click();
    await button(page, '确认').click();
  };
  refuse(testbed, 'wexaSubmitHomeworkToCorpus');
  await addToSet();
  await page.getByText('提交失败').waitFor();
  await back(page);
  await addToSet();
  await until(() => submissionsOf(testbed, FOUND).length === 2, 'the article is added to the set');
  await boxes.first().waitFor({state: 'detached'});

  await page.getByRole('tab', {name: '私密文章'}).click();
  await inRow(page, PRIVATE, '提交').click();
  await page.getByText('若不选择命题作文集，点击确认跳过').waitFor();
  await button(page, '确认').click();
  await until(() => submissionsOf(testbed, PRIVATE).length === 1, 'the private article is handed in');
  await back(page);
  for (const title of [PRIVATE, PUBLIC, FOUND]) await shown(page, title).waitFor();
}

/** A classmate must see public articles, but not a private one that the teacher has opened on the same device. */
async function lookAsClassmate(testbed: Testbed) {
  const {page} = testbed;
  const site = {id: CLASS};
  refuse(testbed, 'wexaFetchWeeklyCorpusStatDatas');
  await openScene(page, 'WEEKLY_CORPUS', {groupId: CLASS, site});
  await page.getByText('点击重新加载').click();
  await openWeek(page);
  await shown(page, PUBLIC).waitFor();
  assert.equal(await page.getByText(PRIVATE).count(), 0);
  await openScene(page, 'CLASS_WORK_REVIEW_VIEW', {groupId: CLASS, site});
  // this article is older than the private one: if the private one were visible, it would show by now
  await shown(page, '圆规的脾气').waitFor();
  assert.equal(await page.getByText(PRIVATE).count(), 0);
  await openScene(page, 'CORPUS_DETAIL_VIEW', SET);
  await shown(page, PUBLIC).waitFor();
  await button(page, '查看发文用户').last().click();
  await page.getByText('已发文 (1)').waitFor();
}

/** The teacher filters the homework by mark, sorts it by score, and looks up which students have written nothing. */
async function review(testbed: Testbed) {
  const {page} = testbed;
  // the last match: the bar with these buttons has copies at the top of the page and in the open menu
  const choose = (text: string) => button(page, text).last().click();
  const {metadata} = testbed.backend
    .objects('Status')
    .find(({content, type}) => content === feedId(PRIVATE) && type === 'postHomework')!;
  testbed.backend.setObjects('StatusMetadata', [{objectId: metadata, markup: 2, score: 99}]);
  await openClass(page);
  await button(page, '作业批阅').click();
  await shown(page, PRIVATE).click();
  await button(page, '立即体验').click();
  await button(page, '发评论').last().click();
  await page.getByPlaceholder(`回复 ${PUPIL.nickname}`).last().click();
  assert.equal(await page.getByText('同时转发到我的动态').count(), 0);
  await goBackFrom(page, page.getByText(/^转发 \(/));
  await choose('默认排序');
  // pressing the second button closes the first menu and opens its own
  await choose('全部标记');
  await choose('优秀');
  const titles = () =>
    page
      .getByText(/^(圆规的脾气|压在书里的叶子|请假条)$/)
      .filter({visible: true})
      .allTextContents();
  await until(
    async () => (await titles()).join() === `${PRIVATE},圆规的脾气`,
    'the list shows only homework with this mark',
  );
  refuse(testbed, 'wexaFetchGroupHomeworkFeeds');
  await choose('优秀');
  await choose('良好');
  await page.getByText('点击重新加载').click();
  await shown(page, '请假条').waitFor();
  await choose('良好');
  await choose('全部标记');
  await choose('默认排序');
  await choose('分数');
  await until(
    async () => (await titles()).join() === `${PRIVATE},圆规的脾气,请假条`,
    'the homework with the best scores is first',
  );

  await choose('命题作业集');
  // a hint about new sets shows on the first visit
  await page.getByLabel('关闭').last().click();
  await shown(page, '#写给十年后的同桌').waitFor();
  await back(page);
  await choose('每周作业集');
  await openWeek(page);
  refuse(testbed, 'wexaFetchWeeklyCorpusUserDatas');
  await choose('查看发文用户');
  await page.getByText('点击重新加载').click();
  await page.getByText(/^未发文 \(\d\)/).click();
  // the list shows the name that the student has in this class, not her nickname
  await shown(page, '圆圆的方').waitFor();
}

/** Creates the first set of homework in a class, and sends the class a notice. */
async function assign(testbed: Testbed) {
  const {page, backend} = testbed;
  const NEW = groupId('高中2班', '纸鹤中学');
  await openClass(page, NEW);
  await button(page, '作业布置').last().click();
  await page.getByText('创建命题作业集').click();
  await button(page, '确定').click();
  const publish = button(page, '发布').last();
  await publish.click();
  await page.getByText('标题不能为空').waitFor();
  await page.getByPlaceholder('输入作文命题').fill('冬天的第一口热气');
  await page.getByPlaceholder('输入描述(100字以内)').fill('写一样冒着热气的东西。');
  refuse(testbed, 'wexaCreateCorpus');
  await publish.click();
  await page.getByText('命题添加失败').waitFor();
  // the message covers the button
  await page.getByText('命题添加失败').waitFor({state: 'detached'});
  backend.answer({func: 'wexaCreateCorpus', delay: 500, times: 1});
  await tapTwice(page, await middleOf(publish));
  await page.getByText('以下是该班级已有的命题作业集').waitFor();
  await page.getByText('#冬天的第一口热气').waitFor();
  assert.equal(backend.objects('Corpus').filter(({group}) => group === NEW).length, 1);

  await page.getByText('发布作业通知').click();
  await write(page, '这周写热气', '写一样冬天里冒着热气的东西，不少于三百字，星期五放学以前交到新的作业集里。');
  await button(page, '发布').last().click();
  await page.getByRole('checkbox', {name: '纸鹤中学高中2班', checked: true}).waitFor();
  await button(page, '完成').click();
  const notice = () => backend.objects('Feed').find(({title}) => title === '这周写热气');
  await until(() => notice()?.category === 'noticeFeed', 'the notice is published');
  await page.getByText(/^转发 \(/).waitFor();
}

export const flows: Flow[] = [
  {
    name: 'homework is handed in, reviewed and assigned',
    async run(testbed) {
      await testbed.start();
      await signIn(testbed, PUPIL);
      await handIn(testbed);
      await changeUser(testbed, TEACHER);
      await review(testbed);
      await assign(testbed);
      await changeUser(testbed, CLASSMATE);
      await lookAsClassmate(testbed);
    },
  },
  {
    name: 'homework scrolls back to the first row when its order changes',
    async run({page, backend, url, start}) {
      await mockHomework(url, backend, 60);
      await start();
      await openScene(page, 'CLASS_WORK_REVIEW_VIEW', {groupId: CLASS});
      const first = page.getByText('第1篇', {exact: true});
      const top = async () => (await first.boundingBox())?.y ?? -1;
      await first.waitFor();
      await page.mouse.move(180, 400);
      await until(async () => {
        await page.mouse.wheel(0, 600);
        return (await top()) < -600;
      }, 'the first row is far above the screen');
      await button(page, '默认排序').last().click();
      await button(page, '分数').last().click();
      await until(async () => (await top()) > 64, 'the first row shows');
    },
  },
];
