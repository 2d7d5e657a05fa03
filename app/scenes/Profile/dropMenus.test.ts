import {dropMenus} from './dropMenus';
import type {ProfileProps} from './profileProps';

test.each([
  ['one who isn’t certified', {id: 'd1'}, true],
  ['one who is', {id: 'd1', teacherIdentifiedStatus: 'review_passed'}, false],
  ['one of whom nothing has come yet', {}, false],
])('a certified teacher can apply for a colleague: %s', (_, userDetail, isOffered) => {
  const activeUserDetail = {teacherIdentifiedStatus: 'review_passed'};
  const menus = dropMenus({userInfo: {type: 'teacher'}, userDetail, activeUserDetail} as unknown as ProfileProps);
  expect(menus.some(({text}) => text === '帮Ta认证')).toBe(isOffered);
});
