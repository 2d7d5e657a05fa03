import type {Database} from '../database';
import {idFromName} from '../ids';
import {creditPoints} from '../people/points';
import {exactlyDaysAgo} from '../times';
import {createPerson} from './people';

/** Readers at other schools, each with the number of articles that he has added to his favourites this month. */
const READERS: [nickname: string, gender: 0 | 1, school: string, kept: number][] = [
  ['季青禾', 1, '青石桥中学', 46],
  ['池鱼', 0, '竹溪中学', 38],
  ['杜若', 0, '凤凰木中学', 31],
  ['霍然', 1, '灯塔中学', 27],
  ['施施然', 0, '梧桐里中学', 19],
  ['钱塘月', 1, '平桥中学', 12],
  ['骆南枝', 0, '骑楼中学', 8],
  ['邵北', 1, '合江里中学', 5],
  ['白露生', 1, '月半湾中学', 4],
  ['柯暮云', 0, '木棉街中学', 4],
  ['贺小舟', 1, '榕荫中学', 3],
  ['简宁', 0, '旧城墙中学', 2],
];

export function seedReadersAtOtherSchools(db: Database) {
  for (const [nickname, gender, school, favCount] of READERS) {
    const campus = db.getOrThrow('Group', idFromName(school));
    const {objectId} = createPerson(db, {
      nickname,
      gender,
      school,
      schoolCode: campus.schoolCode,
      campus: campus.objectId,
      grade: '初中',
      classNo: '1',
      days: 80,
    });
    // dated now, so that the points count even on the first day of a month
    for (let count = 0; count < favCount; count++) {
      creditPoints(db, objectId, 'addFav', idFromName(`${nickname}${count}`), {
        createdAt: exactlyDaysAgo(count / 10_000),
      });
    }
  }
}
