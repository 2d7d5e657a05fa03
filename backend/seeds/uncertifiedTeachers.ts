import type {Database} from '../database';
import {pictureUrl} from '../pictures';
import {daysAgo} from '../times';
import {createPerson} from './people';

/** Creates teachers who aren't certified: one has never applied, one was refused and may apply again. */
export function seedUncertifiedTeachers(db: Database) {
  const teacher = {gender: 0, type: 'teacher'} as const;
  createPerson(db, {...teacher, nickname: '钟秋实', phone: '13900000011', days: 6});
  const refused = createPerson(db, {
    ...teacher,
    nickname: '安然',
    phone: '13900000012',
    days: 20,
    teacherIdentifiedStatus: 'review_rejected',
  });
  db.create('TeacherIdentify', {
    userId: refused.objectId,
    desc: '潮声中学初中部语文老师，带初一（1）班和初一（4）班。',
    imageList: [pictureUrl('cover', '教师资格证'), pictureUrl('cover', '工作证')],
    createdAt: daysAgo(8),
  });
}
