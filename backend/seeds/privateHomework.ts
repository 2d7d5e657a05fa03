import type {Database} from '../database';
import {handIn} from '../groups/homework';
import {place} from '../groups/placements';
import {idFromName} from '../ids';
import {ORIGIN_PLACEHOLDER} from '../rest/addresses';
import {daysAgo} from '../times';
import {feedId, publish} from './articles';
import {groupId} from './groups';

const CLASS = groupId('初中3班', '纸鹤中学');

/** The names and descriptions of two sets of homework. Nothing has been handed in to the second set yet. */
const SETS = {
  星期五的操场: `写一件只会在星期五下午发生的事。可以先读读这一篇：${ORIGIN_PLACEHOLDER}/feed/${feedId('外婆的秤')} 再动笔。`,
  写给十年后的同桌: '',
};

interface Homework {
  title: string;
  by: string;
  /** How many days ago the pupil handed in the text. */
  days: number;
  text: string;
  markup?: number;
  score?: number;
  set?: keyof typeof SETS;
  isPublic?: boolean;
}

/** The third member of the class, 祝余, hasn't handed in anything yet. */
const HOMEWORK: Homework[] = [
  {
    title: '望远镜里的教学楼',
    by: '顾北辰',
    days: 2,
    text: '望远镜本来是用来看木星的。昨天云太厚，我把它转向了学校，看见三楼的灯还亮着，老师在改我们的作文。',
    set: '星期五的操场',
  },
  {
    title: '星期五下午第三节课以后，操场上那只没有人认领的篮球后来去了哪里',
    by: '方小圆',
    days: 9,
    text: '它先是在篮架下面待了一个小时，然后滚到了跑道上。我猜它也想回家，只是不知道是谁的家。',
    markup: 1,
    score: 96,
    set: '星期五的操场',
    isPublic: true,
  },
  {
    title: '请假条',
    by: '顾北辰',
    days: 16,
    text: '老师，我想请一天假，理由是今晚有流星雨，明天我会很困。妈妈说这不算理由，所以我写在作文里。',
    markup: 4,
    score: 81.5,
  },
  {
    title: '圆规的脾气',
    by: '方小圆',
    days: 33,
    text: '圆规只有一条腿肯站着，另一条腿总在跑。可是没有站着的那一条，跑的那一条画不出圆。',
    markup: 2,
    score: 90,
    isPublic: true,
  },
  {
    title: '给望远镜擦灰',
    by: '顾北辰',
    days: 38,
    text: '镜头上的一粒灰，看起来和一颗星差不多大。擦掉它的时候，我犹豫了一下。',
    markup: 3,
    score: 88,
  },
  {
    title: '不敢给妈妈看的一页',
    by: '方小圆',
    days: 62,
    text: '那天我没有去上钢琴课，我去江边坐了一会儿。江水也没有去上课，它一直在走神。',
  },
  {
    title: '开学第一周',
    by: '顾北辰',
    days: 80,
    text: '新课本有一股味道，像还没有发生的事情。',
    score: 75,
  },
];

/** Creates the homework of the class 初中3班. Most of it is private, so that only the teacher can read it. */
export function seedPrivateHomework(db: Database) {
  const group = db.getOrThrow('Group', CLASS);
  for (const [name, desc] of Object.entries(SETS)) {
    const objectId = idFromName(`corpus:${name}`);
    const inbox = `corpus-${objectId}`;
    db.create('Corpus', {objectId, createdAt: daysAgo(14), group: CLASS, name, desc, inbox, active: 1});
  }
  const member = db.first('GroupMember', {group: CLASS, user: idFromName('方小圆')})!;
  db.update('GroupMember', member.objectId, {penName: '圆圆的方'});

  for (const {title, by, days, text, markup, score, set, isPublic} of HOMEWORK) {
    const kind = isPublic ? undefined : 'private';
    publish(db, {title, by, text, tags: ['作业'], cover: false, kind}, undefined, days);
    const ctrbTags = [`classSite_${CLASS}_1_${group.name}`];
    const feed = db.update('Feed', feedId(title), {subCategory: 'homework', homeworkOwners: [CLASS], ctrbTags});
    const stored = {createdAt: daysAgo(days)};
    if (isPublic) place(db, feed, group, feed.creator, stored);
    const {metadata} = handIn(db, feed, group, undefined, stored);
    if (markup || score) db.update('StatusMetadata', metadata!, {markup, score});
    if (set) handIn(db, feed, group, `corpus-${idFromName(`corpus:${set}`)}`, stored);
  }
  const text = '书里夹着一片银杏，是去年转学的同学留下的。我没有告诉别人，每次翻到这一页，我都翻得很慢。';
  publish(db, {title: '压在书里的叶子', by: '祝余', text, tags: [], cover: false, kind: 'private'}, undefined, 4);
}
