import type {Database} from '../database';
import {createGroup} from '../groups/create';
import {addMembers} from '../groups/members';
import {idFromName} from '../ids';
import {coverUrlFor} from '../pictures';
import {daysAgo, latest, sometimeSince} from '../times';
import {ACTIVITIES, CAMPUSES, CLASSES, COLUMNS, type GroupData, PLATES} from './groupData';

/** The id of a group, made from its name. For a class, `campus` is the name of its school: both schools have a 初中2班. */
export const groupId = (name: string, campus = '') => idFromName(`${campus}${name}`);

/** Creates a group. `owner`, `admins`, `members` and `followers` are nicknames. */
export function createSampleGroup(
  db: Database,
  {owner, admins = [], members = [], followers = [], ...fields}: GroupData,
  createdAt = daysAgo(90),
) {
  const {name, campus, relativePlate} = fields;
  const created = createGroup(db, {
    coverImage: coverUrlFor(name, fields.desc),
    ...fields,
    relativePlate: relativePlate && groupId(relativePlate),
    objectId: groupId(name, campus),
    createdAt,
    creator: idFromName(owner),
  });
  addMembers(db, created, admins.map(idFromName), {isAdmin: true, isEditor: true}, createdAt);
  addMembers(db, created, members.map(idFromName), {}, createdAt);
  for (const nickname of followers) {
    const {objectId: user, createdAt: came} = db.getOrThrow('_User', idFromName(nickname));
    const followed = sometimeSince(latest([came, createdAt]), name + nickname);
    db.create('GroupFollow', {group: created.objectId, user, createdAt: followed});
  }
}

const TEACHERS: [campus: string, teacher: string, intro: string][] = [
  ['纸鹤中学', '沈砚秋', '语文老师，每年和学生通信一百封。'],
  ['纸鹤中学', '裴远山', '作文教研组长，星期五下午开门诊。'],
  ['潮声中学', '温故', '历史老师，替古人回信。'],
];

export function seedGroups(db: Database) {
  // created at different times, or chance would decide which group is the latest
  [...PLATES, ...COLUMNS, ...CAMPUSES, ...CLASSES].forEach((data, index) => {
    createSampleGroup(db, data, daysAgo(90 - index / 4));
  });
  for (const {announcement: _, ...data} of ACTIVITIES) {
    createSampleGroup(db, {
      ...data,
      bannerImg: coverUrlFor(data.name),
      status: 'activated',
      startTime: daysAgo(12),
      endTime: daysAgo(-30),
    });
  }
  for (const {name, schoolCode} of CAMPUSES) {
    for (const {objectId} of db.find('UserDetail', {schoolCode})) {
      db.update('UserDetail', objectId, {campus: groupId(name)});
    }
  }
  for (const [campus, teacher, intro] of TEACHERS) {
    db.create('TeacherRecommendation', {group: groupId(campus), user: idFromName(teacher), intro});
  }
}
