import {getAllInfo, getClassNo, getTypeOrAllInfo} from './userTypes';

const detail = {school: '育才中学', grade: '初二', classNo: ' 3班 '};

test.each([
  [detail, 'normal', '育才中学 初二 3班', '育才中学初二3班'],
  [detail, undefined, '育才中学 初二 3班', '育才中学初二3班'],
  [detail, 'teacher', '育才中学', '育才中学'],
  [detail, 'student', '', '育才中学初二3班'],
  [{school: '育才中学'}, 'normal', '育才中学 ', '育才中学'],
  [{grade: '初二', classNo: '  '}, 'normal', '初二', '初二'],
  [undefined, 'normal', '', ''],
])('the school details %j of a user of the type %s show as "%s"', (school, type, line, joined) => {
  expect(getTypeOrAllInfo(school, type)).toBe(line);
  expect(getAllInfo(school, type)).toBe(joined);
});

test('a class number of spaces counts as missing', () => {
  expect(getClassNo({classNo: '  '})).toBe('');
});
