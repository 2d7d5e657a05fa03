import assert from 'node:assert/strict';
import type {Page} from 'playwright-core';
import {type Flow, LARGE_PHONE, type Testbed, until} from '../flow';
import {
  API_URL_PATTERN,
  button,
  choosePhoto,
  delayRequest,
  FAILURES,
  middleOf,
  openScene,
  signIn,
  tab,
  tapTwice,
} from '../steps';

const NEVER = {phone: '13900000011', nickname: '钟秋实'};
const REFUSED = {phone: '13900000012', nickname: '安然'};
const WAITING = {phone: '13800000019', nickname: '孟夏'};
const CERTIFIED = {phone: '13800000002', nickname: '沈砚秋'};

const SUBMIT = 'wexaSubmitTeacherIdentifyInfo';
const FETCH = 'wexaFetchTeacherIdentifyInfo';
const WORDS = '潮声中学语文老师，带两个班。';

const description = (page: Page) => page.getByPlaceholder('请输入申请说明');
const pictures = (page: Page) => page.getByLabel('查看图片');
const applications = ({backend}: Testbed) => backend.calls().filter(({func}) => func === SUBMIT);
const add = (testbed: Testbed) => choosePhoto(testbed, testbed.page.getByText('请上传图片'));

async function openForm(testbed: Testbed, who: typeof NEVER, label = '申请认证教师') {
  await testbed.start();
  await signIn(testbed, who);
  await button(testbed.page, label).click();
  await description(testbed.page).waitFor();
}

export const flows: Flow[] = [
  {
    name: 'certification: two quick taps send one application with two pictures',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      await openForm(testbed, NEVER);
      await shoot('empty');
      await button(page, '提交').click();
      await page.getByText('请完善认证信息').click();
      await description(page).fill(WORDS);
      await add(testbed);
      await add(testbed);
      await until(async () => (await pictures(page).count()) === 2, 'the form shows two pictures');
      await page.route(API_URL_PATTERN, delayRequest);
      await tapTwice(page, await middleOf(button(page, '提交')));
      // uploading the pictures takes several slow requests
      await page.getByText('提交成功，请耐心等待审核').waitFor({timeout: 20000});
      await button(page, '认证审核中').waitFor();
      const [{params}, ...more] = applications(testbed);
      assert.equal(more.length, 0);
      const {desc, imageList} = params as {desc: string; imageList: string[]};
      assert.equal(desc, WORDS);
      assert.equal(new Set(imageList).size, 2);
      assert.equal(backend.objects('_File').length, 2);
    },
  },
  {
    name: 'certification: typed text stays when the previous application loads late',
    size: LARGE_PHONE,
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      backend.answer({func: FETCH, delay: 2500, times: 1});
      await openForm(testbed, REFUSED);
      await description(page).fill(WORDS);
      await until(
        async () => (await pictures(page).count()) === 2,
        'the form shows the pictures of the previous application',
      );
      assert.equal(await description(page).inputValue(), WORDS);
      assert.equal(await page.getByText('上传完成').count(), 2);
      await shoot('again');
      await pictures(page).first().click();
      await page.getByLabel('关闭', {exact: true}).click();
      // the first tap deletes a picture, and the next picture moves to its position: the second tap must not delete
      // this one
      await tapTwice(page, await middleOf(page.getByLabel('删除图片').first()));
      await button(page, '提交').click();
      await page.getByText('提交成功，请耐心等待审核').waitFor();
      const [{desc, imageList}] = backend.objects('TeacherIdentify').filter(paper => paper.desc === WORDS);
      assert.equal(desc, WORDS);
      assert.equal(imageList.length, 1);
      assert.equal(backend.objects('_File').length, 0);
    },
  },
  {
    name: 'certification: up to nine pictures can be added, and only the one whose upload failed is uploaded again',
    async run(testbed) {
      const {page, backend, shoot} = testbed;
      await openForm(testbed, NEVER);
      for (let count = 1; count <= 9; count++) {
        await add(testbed);
        await until(async () => (await pictures(page).count()) === count, `the form shows picture ${count}`);
      }
      assert.equal(await page.getByText('请上传图片').count(), 0);
      let refused = 0;
      await page.route(/upload/, route => (refused++ ? route.continue() : route.abort()));
      await button(page, '提交').click();
      await page.getByText('提交失败').click();
      assert.equal(await page.getByText('上传完成').count(), 8);
      await shoot('failed picture');
      assert.equal(applications(testbed).length, 0);
      await button(page, '提交').click();
      await page.getByText('提交成功，请耐心等待审核').waitFor();
      const [{params}] = applications(testbed);
      assert.equal(new Set((params as {imageList: string[]}).imageList).size, 9);
      assert.equal(refused, 10);
      assert.equal(backend.objects('TeacherIdentify').filter(({imageList}) => imageList.length === 9).length, 1);
    },
  },
  ...FAILURES.map(({state, answer}) => ({
    name: `certification: the form keeps its text when the backend ${state}`,
    async run(testbed: Testbed) {
      const {page, shoot} = testbed;
      await openForm(testbed, NEVER);
      await description(page).fill(WORDS);
      await page.route(new RegExp(SUBMIT), answer);
      await button(page, '提交').click();
      await page.getByText(state === 'is down' ? '网络错误' : 'refused').waitFor();
      await shoot('trouble');
      assert.equal(await description(page).inputValue(), WORDS);
      await page.unroute(new RegExp(SUBMIT));
      await button(page, '提交').click();
      await button(page, '认证审核中').waitFor();
    },
  })),
  {
    name: 'certification: a newly certified teacher is told when she signs in',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const {objectId: user} = backend.objects('_User').find(({nickname}) => nickname === CERTIFIED.nickname)!;
      const {objectId} = backend.objects('UserDetail').find(({userId}) => userId === user)!;
      backend.setObjects('UserDetail', [{objectId, teacherInfoFilled: false}]);
      await start();
      await signIn(testbed, CERTIFIED);
      const news = page.getByText('恭喜您成为平台官方认证教师');
      await news.waitFor();
      // the message must outlast the login page, which closes meanwhile
      await page.waitForTimeout(1500);
      assert.ok(await news.isVisible());
      await testbed.shoot('certified');
    },
  },
  {
    name: 'certification: a certified teacher applies for another teacher',
    async run(testbed) {
      const {page, backend, start} = testbed;
      await start();
      await signIn(testbed, CERTIFIED);
      assert.equal(await page.getByText(/申请认证教师|认证审核中/).count(), 0);
      const {objectId: userId} = backend.objects('_User').find(({nickname}) => nickname === WAITING.nickname) ?? {};
      await openScene(page, 'PERSONAL_PROFILE', {userId});
      await page.getByLabel('更多').last().click();
      await page.getByText('帮Ta认证').click();
      await until(
        async () => (await description(page).inputValue()) !== '',
        'the form shows the teacher’s own description',
      );
      await description(page).fill(WORDS);
      await button(page, '提交').click();
      await page.getByText('提交成功，请耐心等待审核').waitFor();
      assert.equal(backend.objects('TeacherIdentify').find(paper => paper.userId === userId)?.desc, WORDS);
    },
  },
  {
    name: "certification: a member's homework and private articles have separate tabs",
    async run(testbed) {
      const {page, start} = testbed;
      await start();
      await signIn(testbed);
      const row = (title: string) => page.getByText(title, {exact: true}).locator('visible=true');
      await openScene(page, 'NON_PUBLIC_ARTICLE', {defaultPage: 1});
      await row('周记：食堂的窗口').waitFor();
      assert.equal(await row('被窝里的灯').count(), 0);
      await tab(page, '私密文章').click();
      await row('被窝里的灯').click();
      await page.getByLabel('更多').waitFor();
    },
  },
];
