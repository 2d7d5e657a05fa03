import assert from 'node:assert/strict';
import type {Locator, Page} from 'playwright-core';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {type Flow, until} from '../flow';
import {button, choosePhoto, longPressAndChoose, middleOf, openScene, signIn, tapTwice} from '../steps';

const TEACHER = {phone: '13800000002', nickname: '沈砚秋'};
const COLUMN = groupId('批改本的边角');
const CLASS = groupId('初中2班', '纸鹤中学');
const OTHERS = groupId('给古人写信');

const refusal = {code: 1, message: 'refused'};
const shown = (place: Locator) => place.filter({visible: true}).last();
const text = (page: Page, words: string) => shown(page.getByText(words, {exact: true}));
const back = (page: Page) => shown(button(page, '返回')).click();
const openSettings = (page: Page, id: string, siteType = 'interest') =>
  openScene(page, 'GROUP_SETTING_VIEW', {groupId: id, siteType});

export const flows: Flow[] = [
  {
    name: 'an owner changes the settings of a column and a class, and deletes the column',
    async run(testbed) {
      const {page, backend, start} = testbed;
      const storedGroup = (id: string) => backend.objects('Group').find(({objectId}) => objectId === id);
      const sent = (func: string) => backend.calls().filter(call => call.func === func).length;
      /** Taps twice while the backend is slow, and checks that this sends one request. */
      const sendsOnce = async (func: string, place: Locator, end: string) => {
        const before = sent(func);
        backend.answer({func, delay: 800, times: 1});
        await tapTwice(page, await middleOf(place));
        await text(page, end).waitFor();
        assert.equal(sent(func), before + 1, `${func} was sent once`);
      };
      const submit = () => text(page, '提交');
      await start();
      await signIn(testbed, TEACHER);

      // the column isn't cached, as when a notice leads here
      backend.answer({func: 'wexaGetGroupInfo_2', error: refusal, times: 1});
      await openSettings(page, COLUMN);
      await text(page, '点击重新加载').click();
      await text(page, '专栏管理').waitFor();

      const cover = storedGroup(COLUMN)?.coverImage;
      await choosePhoto(testbed, text(page, '专栏封面'));
      await until(() => storedGroup(COLUMN)?.coverImage !== cover, 'the cover has changed');
      await text(page, '保存成功').waitFor();

      await text(page, '专栏名').click();
      const field = shown(page.locator('input, textarea'));
      await field.fill('一二三四五六七八九十一二三四五六七');
      await submit().click();
      await text(page, '专栏名称字数不能超过16个').waitFor();
      await field.fill('红笔 以外');
      backend.answer({func: 'wexaUpdateGroupInfos', error: refusal, times: 1});
      await submit().click();
      await text(page, '保存失败').waitFor();
      await sendsOnce('wexaUpdateGroupInfos', submit(), '专栏管理');
      await text(page, '红笔以外').waitFor();

      await text(page, '专栏简介').click();
      await field.fill('太短');
      await submit().click();
      await text(page, '简介字数不能小于10个字').waitFor();
      await field.fill('<b>记住</b>：3 < 5, 7 > 2，写在边上');
      await submit().click();
      await text(page, '记住：3 < 5, 7 > 2，写在边上').waitFor();

      // a column that takes no contributions has editors instead of members
      await text(page, '是否允许投稿').click();
      await text(page, '仅专栏创建者和编辑投稿').click();
      await text(page, '编辑管理').click();
      await text(page, '专栏编辑').waitFor();
      await shown(button(page, '添加')).click();
      await shown(page.getByPlaceholder(/邀请同学加入专栏$/)).fill('许多多');
      await text(page, '搜索').click();
      backend.answer({func: 'wexaAddGroupMembers_2', error: refusal, times: 1});
      const add = shown(button(page, '添加'));
      await add.click();
      await text(page, '添加失败').waitFor();
      await sendsOnce('wexaAddGroupMembers_2', add, '已添加');
      await page.goBack();
      const editor = text(page, '许多多');
      await text(page, '编辑').waitFor();
      await longPressAndChoose(editor, text(page, '取消编辑权限'));
      await button(page, '确定').click();
      await text(page, '已成功移除！').waitFor();
      await editor.waitFor({state: 'detached'});
      await back(page);

      await openSettings(page, CLASS, 'classSite');
      await text(page, '我的班级备注名').click();
      await field.fill('沈老师');
      await submit().click();
      await text(page, '沈老师').waitFor();
      await text(page, '班级名').click();
      await shown(button(page, '初中')).click();
      await text(page, '高中').click();
      await submit().click();
      await text(page, '班级不能为空').waitFor();
      await field.fill('1608');
      await submit().click();
      await text(page, '高1608').waitFor();
      await back(page);

      const part = {group: OTHERS, user: idFromName(TEACHER.nickname), isOwner: false, isAdmin: true, isEditor: true};
      backend.setObjects('GroupMember', [part]);
      await openSettings(page, OTHERS);
      await text(page, '退出该专栏').click();
      await button(page, '确定').click();
      await text(page, '已退出该专栏').waitFor();

      // open the column's own page below its settings: when the column is deleted, both must close
      await text(page, '专栏管理').waitFor();
      await openScene(page, 'GROUP_DETAIL_VIEW', {groupId: COLUMN, groupType: 'interest'});
      await openSettings(page, COLUMN);
      backend.answer({func: 'wexaDeleteGroup_2', error: refusal, times: 1});
      const remove = text(page, '删除该专栏');
      await remove.click();
      await button(page, '确定').click();
      await until(() => sent('wexaDeleteGroup_2') === 1, 'the deletion is refused');
      await remove.click();
      await sendsOnce('wexaDeleteGroup_2', button(page, '确定'), '已删除成功');
      assert.equal(storedGroup(COLUMN), undefined);
      await until(
        () =>
          page.evaluate(
            () => !(globalThis as any).router.getRoutes().some((one: any) => one.routeName === 'GROUP_DETAIL_VIEW'),
          ),
        'the column’s page has closed',
      );
    },
  },
];
