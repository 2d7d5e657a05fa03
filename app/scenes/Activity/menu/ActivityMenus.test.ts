import {menusFor} from './ActivityMenus';

test.each([
  ['a reader', false, false, 1, '分享活动'],
  ['its owner', true, false, 1, '编辑活动 删除活动 配置管理 分享活动'],
  ['its owner, without the text', true, false, 2, '分享活动'],
  ['an administrator', false, true, 1, '编辑活动 删除活动 配置管理 分享活动'],
  ['an administrator, without the text', false, true, 2, '彻底删除 分享活动'],
])('the menu of %s', (_who, isGroupOwner, isSysAdmin, active, texts) => {
  expect(menusFor({isGroupOwner, isSysAdmin, active}).map(({text}) => text)).toEqual(texts.split(' '));
});
