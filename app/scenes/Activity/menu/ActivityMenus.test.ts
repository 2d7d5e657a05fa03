import {menusFor} from './ActivityMenus';

test.each([
  ['a reader', false, false, 1, '分享活动'],
  ['the owner', true, false, 1, '编辑活动 删除活动 配置管理 分享活动'],
  ['the owner after the text was deleted', true, false, 2, '分享活动'],
  ['an administrator', false, true, 1, '编辑活动 删除活动 配置管理 分享活动'],
  ['an administrator after the text was deleted', false, true, 2, '彻底删除 分享活动'],
])('the menu offers %s only what he may do', (_who, isGroupOwner, isSysAdmin, active, texts) => {
  expect(menusFor({isGroupOwner, isSysAdmin, active}).map(({text}) => text)).toEqual(texts.split(' '));
});
