import type {Database} from '../database';
import {joinRequestOf} from '../groups/applications';
import {place} from '../groups/placing';
import {idOf} from '../ids';
import {applyToJoin} from '../notices/applications';
import {daysAgo} from '../times';
import {isPublicOriginal} from '../writing/access';
import {group, groupId} from './groups';
import {person} from './people';

const SURNAMES = '周吴郑王冯陈褚卫蒋沈';
const NAMES = ['子衿', '一诺', '书瑶', '景行', '望舒', '云帆', '若溪', '思远'];
const PUPILS = [...SURNAMES].flatMap(surname => NAMES.map(name => surname + name));

const NAME = '听潮文学社';
const TEACHER = '温故';
const STAR = '陆听潮';
const MEMBERS = PUPILS.slice(0, 62);
/** Those who ask to join. */
const OTHERS = PUPILS.slice(62);

/** A class of many, with all that its people can be there. */
export function bigClass(db: Database) {
  const campus = groupId('潮声中学');
  PUPILS.forEach((nickname, index) => {
    const home = {school: '潮声中学', schoolCode: 'S002', campus, grade: '高中', classNo: String(1 + (index % 6))};
    person(db, {nickname, gender: index % 2 ? 1 : 0, days: 20, ...home});
  });
  const school = {campus: '潮声中学', schoolCode: 'S002', grade: '其他', classNo: NAME};
  group(db, {
    subType: 'classSite',
    status: 'recognized',
    name: NAME,
    ...school,
    inviteCode: 'TC1W',
    owner: TEACHER,
    admins: MEMBERS.slice(0, 3),
    members: [STAR, ...MEMBERS.slice(3)],
    desc: '每个星期四晚上，我们关掉灯，听一个人读他写的东西。',
  });
  const held = db.update('Group', groupId(NAME, '潮声中学'), {siteStarMem: idOf(STAR)});
  const writers = [TEACHER, STAR].map(idOf);
  const articles = db.find('Feed', feed => writers.includes(feed.creator) && isPublicOriginal(feed));
  for (const feed of articles.filter(({anonymousFlag}) => !anonymousFlag)) {
    place(db, feed, held, feed.creator, {createdAt: feed.createdAt});
  }
  MEMBERS.forEach((nickname, index) => {
    if (index % 4 || index === 0) return;
    const {objectId} = db.first('GroupMember', {group: held.objectId, user: idOf(nickname)})!;
    db.update('GroupMember', objectId, {penName: `${nickname.slice(1)}同学`});
  });
  [...OTHERS, ...MEMBERS.slice(-3)].forEach((nickname, index) => {
    applyToJoin(db, held, db.need('_User', idOf(nickname)), daysAgo(1 + index / 5));
    if (index < OTHERS.length - 3) return;
    const applyStatus = index < OTHERS.length ? 'rejected' : 'approved';
    const {metadata = ''} = joinRequestOf(db, held.objectId, idOf(nickname)) ?? {};
    db.update('StatusMetadata', metadata, {applyStatus, approver: held.creator, approveTime: daysAgo(1)});
  });
}
