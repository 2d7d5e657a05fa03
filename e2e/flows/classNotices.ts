import assert from 'node:assert/strict';
import {groupId} from '@/backend/seeds/groups';
import {write} from '../editorSteps';
import {type Flow, until} from '../flow';
import {button, goBackFrom, middleOf, openScene, signIn, tapTwice} from '../steps';
import {signInWithoutBrowser} from './notices';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};
const CLASS = groupId('初中2班', '纸鹤中学');
const TITLE = '明天带雨伞';
const TEXT = '天气预报说有雨，请大家带伞，也带一双干的袜子，到教室以后再换。';
const LINE = '周五 停课半天';

export const flows: Flow[] = [
  {
    name: 'a teacher publishes a long and a short notice for her class',
    async run(testbed) {
      const {page, start, backend} = testbed;
      await start();
      await signIn(testbed, TEACHER);
      await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: CLASS, groupType: 'classSite'});
      await page.getByLabel('更多').last().click();
      await page.getByText('班级设置').click();
      await page.getByText('通知管理').click();
      await page.getByText('周五的作文课改在图书馆').filter({visible: true}).last().hover();
      // scroll until the list has loaded all its pages
      await until(async () => {
        await page.mouse.wheel(0, 2000);
        return page.getByText('我是有底线的').last().isVisible();
      }, 'all notices have loaded');
      await page.getByText('欢迎来到班级主页').last().waitFor();

      await button(page, '发布通知').click();
      await write(page, TITLE, TEXT);
      await button(page, '发布').last().click();
      await page.getByText('通知配置').waitFor();
      await button(page, '完成').last().click();
      await page.getByText('立即体验').click();
      await goBackFrom(page, page.getByText('收录至'));
      await page.getByText('通知管理', {exact: true}).filter({visible: true}).waitFor();
      await page.getByText(TITLE, {exact: true}).filter({visible: true}).waitFor();

      // no page of the client opens the form for short notices, so the flow opens it, and passes the functions that the
      // form calls
      const call = await signInWithoutBrowser(testbed, TEACHER);
      const answerOf = async (func: string, params: object) => (await call(func, params)).result;
      await page.exposeFunction('addGroupNotice', (params: object) => answerOf('wexaAddGroupNotice', params));
      await page.exposeFunction('fetchGroupNotice', (params: object) => answerOf('wexaFetchGroupNotice', params));
      await page.evaluate(id => {
        const {router, addGroupNotice, fetchGroupNotice} = globalThis as any;
        const actions = {addGroupNotice, fetchGroupNotice};
        router.open('CLASS_PUBLISH_NOTICE', {groupId: id, site: {id}, activeUserId: 'me', ...actions});
      }, CLASS);
      const submit = button(page, '提交');
      await submit.click();
      await page.getByText('请填写班级公告').waitFor();
      const field = page.locator('textarea').last();
      await field.fill(LINE);
      await page.getByText(String(LINE.length), {exact: true}).last().waitFor();
      backend.answer({func: 'wexaAddGroupNotice', error: {code: 1, message: 'refused'}, times: 1});
      await submit.click();
      await page.getByText('网络错误').waitFor();
      assert.equal(await field.inputValue(), LINE);
      backend.answer({func: 'wexaAddGroupNotice', delay: 1000, times: 1});
      await tapTwice(page, await middleOf(submit));
      await page.getByText('添加成功').waitFor();
      await submit.waitFor({state: 'detached'});
      const said = backend.objects('GroupNotice').filter(({content}) => content === LINE.replace(' ', ''));
      assert.equal(said.length, 1);
    },
  },
];
