import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {idOf} from '@/backend/ids';
import {feedId} from '@/backend/situations/articles';
import {groupId} from '@/backend/situations/groups';
import {type Flow, type Stage, until} from '../flow';
import {button, middleOf, mineTab, open, signIn, signOut, tapTwice} from '../steps';
import {write} from './publish';

const CLASS = groupId('初中3班', '纸鹤中学');
const PUPIL = {phone: '13800000018', nickname: '祝余'};
const CLASSMATE = {phone: '13800000007', nickname: '顾北辰'};
const TEACHER = {phone: '13800000013', nickname: '裴远山'};
const SET = {corpusType: 'corpusTopic', corpusId: idOf('corpus:写给十年后的同桌'), groupId: CLASS};

const PUBLIC = '校园里的二十七种叶子';
const PRIVATE = '压在书里的叶子';

/** What the page of a class hands on to those of its homework. */
function classPage({backend}: Stage, {nickname}: {nickname: string}, groupId = CLASS) {
  const {creator, ...row} = backend.objects('Group').find(({objectId}) => objectId === groupId)!;
  const site = {...row, id: groupId};
  const isRunning = creator === idOf(nickname);
  return {groupId, group: site, site, isGroupOwner: isRunning, isGroupAdmin: isRunning, activeUserId: idOf(nickname)};
}

const shown = (page: Page, text: string | RegExp) => page.getByText(text).filter({visible: true}).last();
const back = (page: Page) => button(page, '返回').last().click();
const refuse = ({backend}: Stage, func: string) =>
  backend.answer({func, error: {code: 1, message: 'refused'}, times: 1});

/** The button in the row of an article. */
const inRow = (page: Page, title: string, name: string) =>
  page
    .locator('div')
    .filter({has: page.getByText(title, {exact: true})})
    .filter({has: button(page, name)})
    .last()
    .getByRole('button', {name, exact: true});

const filed = ({backend}: Stage, title: string) =>
  backend
    .objects('Status')
    .filter(({content, type}) => content === feedId(title) && /^post(Homework|CorpusFeed)$/.test(type))
    .map(({inboxType}) => inboxType);

/** Opens a page that gets a way to another one, by the name of its prop. */
const openOffering = (page: Page, key: string, props: object, name: string, [next, given]: [string, object]) =>
  page.evaluate(
    ([key, props, name, next, given]) => {
      const {router} = globalThis as any;
      router.open(key, {...props, [name]: () => router.open(next, given)});
    },
    [key, props, name, next, given] as const,
  );

async function changeUser(stage: Stage, next: typeof PUPIL) {
  await open(stage.page, 'HOME_TABS', {type: 'reset'});
  await mineTab(stage.page).click();
  await signOut(stage.page);
  await signIn(stage, next);
}

/** A public text goes into two sets, a private one to the class alone. */
async function handIn(stage: Stage) {
  const {page, backend} = stage;
  const props = classPage(stage, PUPIL);
  await openOffering(page, 'MY_CLASS_HOMEWORK_VIEW', props, 'handleSubmitWork', ['SUBMIT_HOMEWORK_VIEW', props]);
  await page.getByText('你还没有交过作业哦').waitFor();
  await button(page, '提交作业').click();
  backend.answer({func: 'wexaSubmitHomeworkToClassSite', delay: 500, times: 1});
  await tapTwice(page, await middleOf(inRow(page, PUBLIC, '提交')));
  const boxes = page.getByRole('checkbox');
  await boxes.first().click();
  await boxes.last().click();
  refuse(stage, 'wexaSubmitHomeworkToCorpus');
  await button(page, '确认').click();
  await page.getByText('提交失败').waitFor();
  assert.equal(await page.getByRole('checkbox', {checked: true}).count(), 2);
  await button(page, '确认').click();
  await page.getByText('提交成功').waitFor();
  await inRow(page, PUBLIC, '已提交').waitFor();
  assert.equal(filed(stage, PUBLIC).length, 3);

  await page.getByRole('tab', {name: '私密文章'}).click();
  await inRow(page, PRIVATE, '提交').click();
  await page.getByText('若不选择命题作文集，点击确认跳过').waitFor();
  await button(page, '确认').click();
  await until(() => filed(stage, PRIVATE).length === 1, 'the private text is handed in');
  await back(page);
  await shown(page, PRIVATE).waitFor();
  await shown(page, PUBLIC).waitFor();
}

/** Whoever doesn't run the class sees what everybody may read, and his own. */
async function lookAsClassmate(stage: Stage) {
  const {page} = stage;
  refuse(stage, 'wexaFetchWeeklyCorpusStatDatas');
  await open(page, 'WEEKLY_CORPUS', classPage(stage, CLASSMATE));
  await page.getByText('点击重新加载').click();
  await page
    .getByText(/月第\d周作业集/)
    .first()
    .click();
  await shown(page, PUBLIC).waitFor();
  assert.equal(await page.getByText(PRIVATE).count(), 0);
  await open(page, 'CORPUS_DETAIL_VIEW', SET);
  await shown(page, PUBLIC).waitFor();
  await button(page, '查看发文用户').last().click();
  await page.getByText('已发文 (1)').waitFor();
}

/** By mark and by score, and who wrote nothing. */
async function review(stage: Stage) {
  const {page} = stage;
  // the bar has a copy at the top of the page, and one in the open menu
  const choose = (text: string) => button(page, text).last().click();
  const {metadata} = stage.backend
    .objects('Status')
    .find(({content, type}) => content === feedId(PRIVATE) && type === 'postHomework')!;
  stage.backend.setObjects('StatusMetadata', [{objectId: metadata, markup: 2, score: 99}]);
  await open(page, 'CLASS_WORK_REVIEW_VIEW', classPage(stage, TEACHER));
  await shown(page, PRIVATE).waitFor();
  await choose('默认排序');
  // the other label goes over to its own menu
  await choose('全部标记');
  await choose('优秀');
  const titles = () =>
    page
      .getByText(/^(圆规的脾气|压在书里的叶子|请假条)$/)
      .filter({visible: true})
      .allTextContents();
  await until(async () => (await titles()).join() === `${PRIVATE},圆规的脾气`, 'only these have the mark');
  refuse(stage, 'wexaFetchGroupHomeworkFeeds');
  await choose('优秀');
  await choose('良好');
  await page.getByText('点击重新加载').click();
  await shown(page, '请假条').waitFor();
  await choose('良好');
  await choose('全部标记');
  await choose('默认排序');
  await choose('分数');
  await until(async () => (await titles()).join() === `${PRIVATE},圆规的脾气,请假条`, 'the best stand first');

  await open(page, 'WEEKLY_CORPUS', classPage(stage, TEACHER));
  await shown(page, /月第\d周作业集/).waitFor();
  await page
    .getByText(/月第\d周作业集/)
    .first()
    .click();
  refuse(stage, 'wexaFetchWeeklyCorpusUserDatas');
  await choose('查看发文用户');
  await page.getByText('点击重新加载').click();
  await page.getByText(/^未发文 \(\d\)/).click();
  // the teacher knows her by the name that she has in the class
  await shown(page, '圆圆的方').waitFor();
}

/** A notice to the class, and its first set. */
async function assign(stage: Stage) {
  const {page, backend} = stage;
  const NEW = groupId('高中2班', '纸鹤中学');
  const form = {
    groupId: NEW,
    navBarConfig: {title: '创建命题作业集', rightText: '发布', showRightText: true},
    toast: {success: '命题添加成功', failed: '命题添加失败'},
    inputPayload: {title: '输入作文命题', content: '输入描述'},
  };
  const props = classPage(stage, TEACHER, NEW);
  await openOffering(page, 'ASSIGNMENT_VIEW', props, 'handleAddCorpus', ['ADD_CORPUS_VIEW', form]);
  await page.getByText('创建命题作业集').click();
  await button(page, '确定').click();
  const publish = button(page, '发布').last();
  await publish.click();
  await page.getByText('标题不能为空').waitFor();
  await page.getByPlaceholder('输入作文命题').fill('冬天的第一口热气');
  await page.getByPlaceholder('输入描述').fill('写一样冒着热气的东西。');
  refuse(stage, 'wexaCreateCorpus');
  await publish.click();
  await page.getByText('命题添加失败').waitFor();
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
  await until(() => notice()?.category === 'noticeFeed', 'the class has the notice');
}

export const flows: Flow[] = [
  {
    name: 'homework is handed in, reviewed and set',
    async run(stage) {
      await stage.start();
      await signIn(stage, PUPIL);
      await handIn(stage);
      await changeUser(stage, CLASSMATE);
      await lookAsClassmate(stage);
      await changeUser(stage, TEACHER);
      await review(stage);
      await assign(stage);
    },
  },
];
