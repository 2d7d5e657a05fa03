import type {Education} from '@/packages/common/contract/education';
import type {Database} from '../database';
import {idFromName} from '../ids';
import {coverUrlFor} from '../pictures';
import {daysAgo} from '../times';

const SCHOOLS = [
  {code: 'S001', name: '纸鹤中学', province: '330000', city: '330100', district: '330106', hot: 90},
  {code: 'S002', name: '潮声中学', province: '350000', city: '350200', district: '350203', hot: 80},
];

/** The earlier schools of some people. */
const BEFORE: Record<string, string> = {陆听潮: 'S001', 苏木槿: 'S002', 阮知夏: 'S001', 沈砚秋: 'S002'};

/** How many years ago these teachers became pupils of the school where they teach now. */
const PUPIL_AGO: Record<string, number> = {沈砚秋: 28, 裴远山: 35, 温故: 24, 孟夏: 9};

const PAID_COLUMNS = [
  {title: '开头急诊室：十二堂作文课', isFree: false, price: 9900, priceUnit: '全年', articleCnt: 12, followerCnt: 340},
  {title: '星期五门诊：一周一封改稿信', isFree: true, price: 0, priceUnit: '', articleCnt: 36, followerCnt: 1208},
];

type Times = Pick<Education, 'period' | 'beginTime' | 'endTime'>;

function yearsFrom(begin: number, period: Education['period']): Times {
  return {period, beginTime: [begin, 9], endTime: [begin + 3, 6]};
}

/** Creates each user's school history, the teachers' applications for certification, and paid columns. */
export function seedSchooling(db: Database) {
  for (const school of SCHOOLS) db.create('School', school);
  const year = new Date().getFullYear();
  for (const {userId: user = '', school, schoolCode, grade, classNo, desc = '', createdAt} of db.find('UserDetail')) {
    if (!school || !schoolCode) continue;
    const {nickname, type} = db.getOrThrow('_User', user);
    const period = grade === '初中' ? '初中' : '高中';
    const begin = year - (PUPIL_AGO[nickname] ?? 1);
    const present = {...yearsFrom(begin, period), schoolName: school, schoolCode, classNo};
    const before = SCHOOLS.find(({code}) => code === BEFORE[nickname]);
    if (before) {
      const {code, name} = before;
      const record = {...yearsFrom(begin - 3, '初中'), schoolName: name, schoolCode: code};
      db.create('Education', {...record, user, isDefault: false, createdAt});
    }
    db.create('Education', {...present, user, isDefault: true, createdAt});
    if (type === 'teacher') db.create('TeacherIdentify', {userId: user, desc, imageList: [], createdAt: daysAgo(10)});
  }
  for (const column of PAID_COLUMNS) {
    db.create('PaidColumn', {...column, userId: idFromName('裴远山'), cover: coverUrlFor(column.title)});
  }
}
