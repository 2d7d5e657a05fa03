import type {Database} from '../database';
import {group} from './groups';

type Grade = '初中' | '高中';

/** Each school: its code, the letters of its invite codes, and who keeps the classes. */
const SCHOOLS = {
  纸鹤中学: {schoolCode: 'S001', letters: 'CR', owner: '裴远山'},
  潮声中学: {schoolCode: 'S002', letters: 'TD', owner: '温故'},
};

/** The classes that have people of ours; the others wait for theirs. */
const PUPILS: {[name: string]: string[]} = {
  纸鹤中学初中3: ['顾北辰', '方小圆', '祝余'],
  纸鹤中学高中2: ['阮知夏', '高小帆'],
  潮声中学初中1: ['白鹭洲', '秦岭雪'],
  潮声中学初中4: ['乔木木'],
  潮声中学高中3: ['纪晴川'],
};

const GRADES: Grade[] = ['初中', '高中'];
const NUMBERS = ['1', '2', '3', '4', '5', '6'];

/** All classes of the two schools that aren't there yet. */
export function classes(db: Database) {
  for (const [campus, {schoolCode, letters, owner}] of Object.entries(SCHOOLS)) {
    for (const grade of GRADES) {
      for (const classNo of NUMBERS) {
        if (db.first('Group', {subType: 'classSite', schoolCode, grade, classNo})) continue;
        group(db, {
          subType: 'classSite',
          status: 'unrecognized',
          name: `${grade}${classNo}班`,
          campus,
          schoolCode,
          grade,
          classNo,
          owner,
          inviteCode: `${letters}${classNo}${grade === '初中' ? 'A' : 'H'}`,
          members: PUPILS[`${campus}${grade}${classNo}`],
          desc: `${campus}${grade}${classNo}班的作文本`,
        });
      }
    }
  }
}
