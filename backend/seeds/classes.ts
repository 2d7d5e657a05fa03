import type {Database, Row} from '../database';
import {feedsIn, place} from '../groups/placements';
import {creditPoints} from '../people/points';
import {exactlyDaysAgo, sometimeSince} from '../times';
import {publicOriginalsBy} from '../writing/userDetails';
import {publish} from './articles';
import {createSampleGroup, groupId} from './groups';
import {createPerson} from './people';
import {CLASS_ARTICLES} from './texts/classes';

type Grade = '初中' | '高中';

/** Invite codes of classes begin with `letters`. `owner` runs the classes without a teacher of their own. */
const SCHOOLS = {
  纸鹤中学: {schoolCode: 'S001', letters: 'CR', owner: '裴远山'},
  潮声中学: {schoolCode: 'S002', letters: 'TD', owner: '温故'},
};

type School = keyof typeof SCHOOLS;

const TEACHERS: [nickname: string, gender: 0 | 1, school: School, classes: string, desc: string][] = [
  ['屈清扬', 0, '纸鹤中学', '初中1 初中4', '开学第一课，先请每个人给我写一封介绍信。'],
  ['骆听松', 1, '纸鹤中学', '初中5 初中6', '教数学，也当班主任。作文本的最后一页归我。'],
  ['谭一禾', 0, '纸鹤中学', '高中3 高中4', '课前三分钟只听学生说，我负责不插嘴。'],
  ['邓长风', 1, '纸鹤中学', '高中5 高中6', '物理老师，觉得周记比实验报告好看。'],
  ['黎望山', 1, '潮声中学', '初中2 初中3', '在渔港边长大，和学生交换过一个暑假的日记。'],
  ['戴晓星', 0, '潮声中学', '初中4 初中5 初中6', '批作文只用铅笔，学生可以擦掉。'],
  ['傅雨眠', 0, '潮声中学', '高中1 高中2', '每周抄一首诗在黑板右下角，谁也不许考。'],
  ['卓一川', 1, '潮声中学', '高中4 高中6', '教地理，带学生写过全校每一级台阶。'],
];

/** The teacher of each class, by school, grade and number. Only the account of 孟夏 exists already. */
const CLASS_TEACHERS: {[name: string]: string} = {潮声中学初中1: '孟夏'};
for (const [nickname, , school, classes] of TEACHERS) {
  for (const name of classes.split(' ')) CLASS_TEACHERS[school + name] = nickname;
}

/** Members whose accounts exist already. */
const PUPILS: {[name: string]: string[]} = {
  纸鹤中学初中3: ['顾北辰', '方小圆', '祝余'],
  纸鹤中学高中2: ['阮知夏', '高小帆'],
  潮声中学初中1: ['白鹭洲', '秦岭雪'],
  潮声中学初中4: ['乔木木'],
  潮声中学高中3: ['纪晴川'],
};

/** Members of the other classes, each time a girl and a boy. */
const OTHERS: {[name: string]: string[]} = {
  纸鹤中学初中1: ['田一禾', '罗小北'],
  纸鹤中学初中4: ['崔念念', '丁乐'],
  纸鹤中学初中5: ['蓝星遥', '石岩'],
  纸鹤中学初中6: ['夏之瑶', '贾宇轩'],
  纸鹤中学高中3: ['宋语桐', '段其琛'],
  纸鹤中学高中4: ['沙鸥', '万晓峰'],
  纸鹤中学高中5: ['谷雨晴', '常胜'],
  纸鹤中学高中6: ['卢静好', '侯光年'],
  潮声中学初中2: ['鹿小鸣', '项天歌'],
  潮声中学初中3: ['路晓晓', '郭子乔'],
  潮声中学初中5: ['文心兰', '游弋'],
  潮声中学初中6: ['巩雪融', '向远帆'],
};

const GRADES: Grade[] = ['初中', '高中'];
const NUMBERS = ['1', '2', '3', '4', '5', '6'];

function people(db: Database) {
  const inSchool = (school: string) => {
    const {schoolCode} = SCHOOLS[school as School];
    return {school, schoolCode, campus: groupId(school)};
  };
  for (const [nickname, gender, school, , desc] of TEACHERS) {
    const certified = {type: 'teacher', teacherIdentifiedStatus: 'review_passed', teacherInfoFilled: true} as const;
    createPerson(db, {nickname, gender, desc, ...certified, ...inSchool(school), days: 95});
  }
  for (const [name, [girl, boy]] of Object.entries(OTHERS)) {
    const home = {...inSchool(name.slice(0, 4)), grade: name.slice(4, 6), classNo: name.slice(6)};
    createPerson(db, {nickname: girl, gender: 0, ...home, days: 92});
    createPerson(db, {nickname: boy, gender: 1, ...home, days: 91});
  }
}

/** Creates all classes that the two schools don't have yet, with their teachers and members. */
export function seedClasses(db: Database) {
  people(db);
  for (const [campus, {schoolCode, letters, owner}] of Object.entries(SCHOOLS)) {
    for (const grade of GRADES) {
      for (const classNo of NUMBERS) {
        if (db.first('Group', {subType: 'classSite', schoolCode, grade, classNo})) continue;
        const name = campus + grade + classNo;
        createSampleGroup(db, {
          subType: 'classSite',
          status: 'unrecognized',
          name: `${grade}${classNo}班`,
          campus,
          schoolCode,
          grade,
          classNo,
          owner: CLASS_TEACHERS[name] ?? owner,
          inviteCode: `${letters}${classNo}${grade === '初中' ? 'A' : 'H'}`,
          members: PUPILS[name] ?? OTHERS[name],
          desc: `${campus}${grade}${classNo}班的作文本`,
        });
      }
    }
  }
}

/** Places all articles by the members of a class in this class. */
export function placeArticles(db: Database, held: Row<'Group'>) {
  for (const {user} of db.find('GroupMember', {group: held.objectId})) {
    for (const feed of publicOriginalsBy(db, user)) {
      if (feed.feedType === 'article') place(db, feed, held, user, {createdAt: feed.createdAt});
    }
  }
}

/**
 * Publishes articles for the classes. The teacher of each class adds its newest article to his favourites, unless
 * somebody else has done so.
 */
export function seedClassArticles(db: Database) {
  CLASS_ARTICLES.forEach((text, index) => void publish(db, text, undefined, 9 + (CLASS_ARTICLES.length - index) * 2.3));
  for (const held of db.find('Group', {subType: 'classSite'})) {
    if (held.grade === '其他') continue;
    placeArticles(db, held);
    const {objectId: feed, creator, pubTime} = feedsIn(db, held)[0];
    const user = held.creator;
    if (creator === user || db.first('FeedFav', {feed})) continue;
    const createdAt = sometimeSince(pubTime, held.objectId);
    db.create('FeedFav', {feed, user, createdAt});
    db.create('Like', {parent: feed, user, createdAt});
    // dated now, so that the class has points even on the first day of a month
    creditPoints(db, user, 'addFav', feed, {createdAt: exactlyDaysAgo(0)});
  }
}
