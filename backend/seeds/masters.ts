import type {Database} from '../database';
import {addMembers} from '../groups/members';
import {daysAgo} from '../times';
import {groupId} from './groups';
import {createPerson} from './people';

/** Teachers at other schools, whom the plate for teachers lists. */
const MASTERS: [nickname: string, gender: 0 | 1, school: string, desc: string][] = [
  ['岑夕照', 1, '望湖楼中学', '每天早读前念一首诗，学生点题。'],
  [
    '尹长河',
    1,
    '旧城墙中学',
    '带学生走完了整圈城墙，一个城门写一篇。最近在整理三百多份作文批语，想弄明白哪一句话真的让人改了稿子，哪一句只是让人难过。',
  ],
  ['闵月白', 0, '凤凰木中学', '教高三，也教高三的家长怎么读作文。'],
  ['顾南乔', 0, '灯塔中学', ''],
  ['鲁一山', 1, '合江里中学', '方言写作课，茶馆里上。'],
  ['宁小舟', 0, '石浦口中学', '渔港边的语文老师，收集渔民的谚语。'],
  ['葛天青', 1, '木棉街中学', '相信每个人都有一篇只有自己能写的文章。'],
  ['褚清和', 0, '平桥中学', '写了二十年教学日记，一天没落下。'],
  ['荆半夏', 0, '银杏路中学', '生物老师，负责纠正作文里开错季节的花。'],
  ['司徒远', 1, '榕荫中学', '戏剧社指导老师，先演再写。'],
  ['温庭树', 1, '半园中学', '在园林里教说明文。'],
];

export function seedMasters(db: Database) {
  const plate = db.getOrThrow('Group', groupId('教师随笔'));
  for (const [nickname, gender, school, desc] of MASTERS) {
    const {schoolCode} = db.getOrThrow('Group', groupId(school));
    const {objectId} = createPerson(db, {
      nickname,
      gender,
      school,
      schoolCode,
      desc,
      campus: groupId(school),
      type: 'teacher',
      teacherIdentifiedStatus: 'review_passed',
      teacherInfoFilled: true,
      days: 100,
    });
    addMembers(db, plate, [objectId], {}, daysAgo(80));
  }
}
