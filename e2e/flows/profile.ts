import assert from 'node:assert/strict';
import {idFromName} from '@/backend/ids';
import {type Flow, until} from '../flow';
import {button, openScene, restart, STUDENT, signIn} from '../steps';

export const flows: Flow[] = [
  {
    name: 'a user changes his name and gender',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const submit = () => page.getByText('提交', {exact: true}).last().click();
      await start();
      await signIn(testbed);
      await openScene(page, 'EDIT_PROFILE_VIEW');

      await page.getByText('昵称', {exact: true}).click();
      const field = page.locator('input').last();
      for (const [name, answer] of [
        ['一二三四五六七八九', '昵称字数不能超过8个'],
        ['小满!', '不能输入特殊字符'],
        ['许多多', '昵称已被使用'],
      ]) {
        await field.fill(name);
        await submit();
        await page.getByText(answer).waitFor();
      }
      backend.answer({func: 'wexaUpdateUserBasicInfo', error: {code: 1, message: 'no'}, times: 1});
      await field.fill('满 满');
      await submit();
      await page.getByText('修改失败').waitFor();
      await submit();
      await page.getByText('修改成功').waitFor();
      await button(page, '昵称 满满').waitFor();

      backend.answer({func: 'wexaUpdateUserBasicInfo', error: {code: 1, message: 'no'}, times: 1});
      await page.getByText('性别', {exact: true}).click();
      await page.getByText('男', {exact: true}).click();
      await page.getByText('修改性别失败').waitFor();
      await button(page, '性别 女').waitFor();
    },
  },
  {
    name: 'a member adds a school of his past and makes it his current one',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const row = (name: string) => page.getByText(name, {exact: true}).last().click();
      await start();
      await signIn(testbed);
      await openScene(page, 'EDIT_PROFILE_VIEW');
      await button(page, '管理').click();
      await page.getByText('添加新的教育经历').click();
      await row('提交');
      await page.getByText('请选择开始时和结束时间').waitFor();

      await row('学校');
      await button(page, '确认').click();
      await row('潮声中学');
      await row('学段');
      await row('高中');
      await row('开始时间');
      await row('2023年');
      await row('9月');
      await row('确定');
      await row('结束时间');
      await row('确定');
      await row('提交');
      await page.getByText('潮声中学').last().waitFor();
      await page
        .getByText(/2023\.9 - 至今/)
        .last()
        .waitFor();

      // each school's card has a radio button, and the school that the student entered last comes first
      const radios = button(page, '当前所在学校');
      backend.answer({func: 'wexaSetDefaultSchool', error: {code: 1, message: 'no'}, times: 1});
      await radios.last().click();
      await page.getByRole('progressbar').waitFor({state: 'detached'});
      const current = () =>
        backend.objects('Education').filter(({user, isDefault}) => user === idFromName(STUDENT.nickname) && isDefault);
      assert.deepEqual(
        current().map(({schoolName}) => schoolName),
        ['纸鹤中学'],
      );
      await radios.last().click();
      await until(() => current()[0].schoolName === '潮声中学', 'the other school is the current one');
      await restart(testbed, true);
      await openScene(page, 'PERSONAL_PROFILE', {userId: idFromName(STUDENT.nickname)});
      await page.getByText('潮声中学').filter({visible: true}).first().waitFor();
      await testbed.shoot('school');
    },
  },
  {
    name: 'a school is found by area and by name, also after requests have failed',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const find = async (name: string) => {
        await page.getByPlaceholder('搜索你的学校').fill(name);
        await page.getByText('搜索', {exact: true}).click();
      };
      await start();
      backend.answer({func: 'wexaGetHotSchool', error: {code: 1, message: 'no'}, times: 1});
      await openScene(page, 'SCHOOL_LIST_VIEW');
      await page.getByText('点击重新加载').last().click();
      await page.getByText('纸鹤中学').last().waitFor();

      backend.answer({func: 'wexaGetSchoolByParentCode', error: {code: 1, message: 'no'}, times: 1});
      await page.getByText('选择学校所在的地区').click();
      await page.getByText('点击重新加载').click();
      await page.getByText('福建省').click();
      await page.getByText('全部城市').click();
      await page.getByText('福建省 全部城市').waitFor();
      await page.getByText('纸鹤中学').waitFor({state: 'detached'});

      // the response to an older search arrives last, and must not replace the newer result
      backend.answer({func: 'wexaSearchSchoolWithArea', answer: [{name: '旧问题', code: '1'}], delay: 1500, times: 1});
      const late = page.waitForResponse(
        async answer => answer.url().includes('wexaSearchSchoolWithArea') && (await answer.text()).includes('旧问题'),
      );
      await find('不再想找的');
      await find('没有这样的学校');
      await page.getByText('立即反馈').waitFor();
      await late;
      // a change of area shows all schools there, although the field still contains the name of the last search
      await page.getByText('福建省 全部城市').click();
      await page.getByText('浙江省').click();
      await page.getByText('全部城市', {exact: true}).click();
      await page.getByText('纸鹤中学').last().waitFor();
      await page.getByText('搜索', {exact: true}).click();
      await page.getByText('立即反馈').waitFor();
      await find('');
      await page.getByText('旧问题').waitFor({state: 'detached'});
    },
  },
  {
    name: 'the list of schools shows those around the member, or those of the area that he chose last',
    async run(testbed) {
      const {page, context, start} = testbed;
      const school = (name: string) => page.getByText(name, {exact: true});
      const addressComponent = {country: '中国', province: '浙江省', city: '杭州市', district: '西湖区'};
      await context.grantPermissions(['geolocation']);
      await context.setGeolocation({latitude: 30.26, longitude: 120.13});
      await page.route(/geocode\/regeo/, route => route.fulfill({json: {status: '1', regeocode: {addressComponent}}}));
      await start();
      await openScene(page, 'SCHOOL_LIST_VIEW', {isAutoPosition: true});
      const again = page.getByText('重新定位');
      const here = page.getByText('当前位置', {exact: true});
      await here.or(again).waitFor();
      if (await again.isVisible()) {
        await button(page, '确认').click();
        await again.click();
      }
      await school('纸鹤中学').waitFor();
      for (const _time of ['first', 'again']) {
        await page.getByText(/^(浙江省杭州市西湖区|福建省 全部城市)$/).click();
        await page.getByText('福建省', {exact: true}).click();
        await page.getByText('全部城市', {exact: true}).click();
        await school('潮声中学').waitFor();
        await here.click();
        await school('纸鹤中学').waitFor();
        assert.equal(await school('潮声中学').count(), 0);
      }
    },
  },
  {
    name: 'schools that could not be loaded do not look missing',
    async run(testbed) {
      const {page, backend, start} = testbed;
      await start();
      await signIn(testbed);
      backend.answer({func: 'wexaFetchUserEducationHistoryList', error: {code: 1, message: 'no'}, times: 1});
      await openScene(page, 'EDIT_PROFILE_VIEW');
      await page.getByText('点击重新加载').waitFor();
      assert.equal(await page.getByText('添加学校信息').count(), 0);
      await page.getByText('点击重新加载').click();
      await page.getByText('纸鹤中学').last().waitFor();
    },
  },
];
