import type {Database} from '../database';
import {joinRequestOf} from '../groups/applications';
import {addMembers} from '../groups/members';
import {place} from '../groups/placements';
import {idFromName} from '../ids';
import {applyToJoin} from '../notices/applications';
import {daysAgo} from '../times';
import {isPublicOriginal} from '../writing/access';
import {publishClassNotices} from './activities';
import {publish} from './articles';
import {discuss} from './discussions';
import {giveHeart} from './gifts';
import {createSampleGroup, groupId} from './groups';
import {createHomework} from './homework';
import {createPerson} from './people';
import {
  CLUB_BOARD_MESSAGES,
  CLUB_CORPORA,
  CLUB_NOTICES,
  CLUB_SHORT_NOTICES,
  CLUB_TASKS,
  CLUB_TEXTS,
} from './texts/club';

/** Girls and boys alternate. */
const PUPILS = [
  '周子衿 吴一诺 郑书瑶 王景行 冯望舒 陈云帆 褚若溪 卫思远 蒋晚晴 沈知行 韩小鱼 杨帆 朱婉清 秦越 尤佳宁 许峥',
  '何静姝 吕梁 施雨桐 张慕白 孔令仪 曹野渡 严冬梅 华明远 金巧巧 魏东 陶笛 姜河 戚薇然 谢东篱 邹可欣 喻言',
  '柏青青 窦子昂 章小月 云天佑 苏念 潘彦 葛晓棠 范大同 彭丽娜 郎朝阳 鲁思妮 韦一鸣 马依兰 苗志成 成嘉怡 花明',
  '方思甜 俞伯言 任可 袁博文 柳心怡 唐一帆 薛佳 雷宇 贺雨菲 倪浩然 汤圆圆 滕俊 罗诗涵 毕文轩 郝梦 安泽',
  '常欣 于洋 时珊 傅子墨 卞小鹭 齐天宇 康宁 伍岳 余晓音 元朗 顾盼 孟凡 黄莉莉 穆林 萧潇 尹航',
].flatMap(names => names.split(' '));

const NAME = '听潮文学社';
const TEACHER = '温故';
const STAR = '陆听潮';
const MEMBERS = PUPILS.slice(0, 62);
/** Pupils who have applied to join. */
const OTHERS = PUPILS.slice(62);

/** Creates a class with more than 60 members, and with notices, homework, articles, comments and requests to join. */
export function seedBigClass(db: Database) {
  const campus = groupId('潮声中学');
  PUPILS.forEach((nickname, index) => {
    const home = {school: '潮声中学', schoolCode: 'S002', campus, grade: '高中', classNo: String(1 + (index % 6))};
    const {objectId, createdAt} = createPerson(db, {nickname, gender: index % 2 ? 1 : 0, days: 20, ...home});
    addMembers(db, db.getOrThrow('Group', groupId(`高中${home.classNo}班`, home.school)), [objectId], {}, createdAt);
  });
  const school = {campus: '潮声中学', schoolCode: 'S002', grade: '其他', classNo: NAME};
  createSampleGroup(db, {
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
  const held = db.update('Group', groupId(NAME, '潮声中学'), {siteStarMem: idFromName(STAR)});
  CLUB_TEXTS.forEach((text, index) => {
    const feed = publish(db, text, undefined, 1.3 + index * 3.4);
    discuss(db, 'feed', feed.objectId, text.said, 1 + index);
    const comments = db.find('Comment', {rootId: feed.objectId});
    for (const {creator, createdAt} of comments) giveHeart(db, feed, creator, createdAt);
  });
  const writers = [TEACHER, STAR, ...MEMBERS].map(idFromName);
  const articles = db.find('Feed', feed => writers.includes(feed.creator) && isPublicOriginal(feed));
  for (const feed of articles.filter(({anonymousFlag}) => !anonymousFlag)) {
    place(db, feed, held, feed.creator, {createdAt: feed.createdAt});
  }
  createHomework(db, held, CLUB_CORPORA, CLUB_TASKS);
  publishClassNotices(db, held, CLUB_NOTICES, CLUB_SHORT_NOTICES);
  discuss(db, 'group', held.objectId, CLUB_BOARD_MESSAGES, 1.1);
  MEMBERS.forEach((nickname, index) => {
    if (index % 4 || index === 0) return;
    const {objectId} = db.first('GroupMember', {group: held.objectId, user: idFromName(nickname)})!;
    db.update('GroupMember', objectId, {penName: `${nickname.slice(1)}同学`});
  });
  [...OTHERS, ...MEMBERS.slice(-3)].forEach((nickname, index) => {
    applyToJoin(db, held, db.getOrThrow('_User', idFromName(nickname)), daysAgo(1 + index / 5));
    if (index < OTHERS.length - 3) return;
    const applyStatus = index < OTHERS.length ? 'rejected' : 'approved';
    const {metadata = ''} = joinRequestOf(db, held.objectId, idFromName(nickname)) ?? {};
    db.update('StatusMetadata', metadata, {applyStatus, approver: held.creator, approveTime: daysAgo(1)});
  });
}
