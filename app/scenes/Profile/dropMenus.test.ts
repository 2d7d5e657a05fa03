import {dropMenus} from './dropMenus';
import type {ProfileProps} from './profileProps';

test.each([
  ['shows for a teacher without certification', {id: 'd1'}, true],
  ['is hidden for a certified teacher', {id: 'd1', teacherIdentifiedStatus: 'review_passed'}, false],
  ['is hidden until the teacher’s data has loaded', {}, false],
])('the entry to apply for a colleague’s certification %s', (_, userDetail, isOffered) => {
  const activeUserDetail = {teacherIdentifiedStatus: 'review_passed'};
  const menus = dropMenus({userInfo: {type: 'teacher'}, userDetail, activeUserDetail} as unknown as ProfileProps);
  expect(menus.some(({text}) => text === '帮Ta认证')).toBe(isOffered);
});
