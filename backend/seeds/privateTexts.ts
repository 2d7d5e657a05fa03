import type {Database} from '../database';
import {handIn} from '../groups/homework';
import {idFromName} from '../ids';
import {applyToContribute} from '../notices/applications';
import {coverUrlFor} from '../pictures';
import {daysAgo, latest} from '../times';
import {saveDraft, saveDraftText} from '../writing/texts';
import {feedId, publish} from './articles';
import {groupId} from './groups';
import {UNFINISHED_LETTERS} from './texts/begun';
import {DIARIES} from './texts/private';
import type {Writing} from './texts/writing';

const STUDENT = '林小满';
const TEACHER = '沈砚秋';
const HISTORIAN = '温故';

const PRIVATE: [title: string, text: string][] = [
  ['没有寄出的家长信', '写了三遍，最后还是打了电话。有些话写下来太重，说出来刚好。'],
  ['第二十年的第一课', '站上讲台之前，我在走廊里走了两个来回。原来紧张不会退休，它只是学会了走路。'],
];

/** Examples that the teacher wrote herself, and handed in as homework to another class. */
const EXAMPLES: [title: string, text: string][] = [
  [
    '下水作文：一个声音',
    '放学以后，教室里还有一个声音。我找了很久，是窗台上那盆绿萝在滴水，一滴，再一滴，像有人在轻轻点名。',
  ],
  ['下水作文：写一双手', '母亲的手从不闲着，看电视的时候也在叠一块手帕。手帕早就没有人用了，她叠的是时间。'],
];

interface Draft {
  by: string;
  /** False if the draft changes a published article. */
  isNew: boolean;
  title: string;
  text: string;
  hasCover?: boolean;
  days: number;
}

// biome-ignore format: a table
const DRAFTS: Draft[] = [
  {by: STUDENT, isNew: true, title: '雨停以后的操场', text: '水洼里有半个篮球架。我们绕着它跑，谁也不想把它踩碎。', hasCover: true, days: 0.1},
  {by: STUDENT, isNew: true, title: '', text: '如果有一天我忘了这条巷子，请提醒我，转角的那家早餐店，豆浆是甜的。', days: 2},
  {by: STUDENT, isNew: false, title: '给妹妹的说明书', text: '第二版补充：她现在会自己系鞋带了，只是左右还要再商量一下。', days: 4},
  {by: TEACHER, isNew: true, title: '怎样教一个不想写的孩子', text: '先不要教他写。先请他说，说到他自己停下来，再把笔递过去。', days: 1},
  {by: TEACHER, isNew: false, title: '作文课上的沉默', text: '后来我又等过一次，这次是四分钟。', days: 3},
];

/** Titles of the history teacher's favourites, the latest first. */
const FAVOURITES = [
  '潮水的时刻表 外婆的秤 一把钥匙的五年级 怎样给星星画地图 影子请假条 在阳台上数流星 食堂阿姨的数学 鲁滨逊的清单',
  '一本没有结尾的旧书 雨天寄出的明信片 道歉需要几个字 我和《论语》吵了一架 第十七路公交车 给十年后的班主任 蚂蚁邮局',
  '致一棵被移走的香樟 批改四十五本作文的晚上 图书馆里的老鼠读者 帆船怎样逆着风走 春天，您家的快递又超重了 会计先生和一朵云',
].flatMap(titles => titles.split(' '));

function addFavourites(db: Database) {
  const user = idFromName(HISTORIAN);
  FAVOURITES.forEach((title, index) => {
    const {objectId: feed, pubTime} = db.getOrThrow('Feed', feedId(title));
    db.create('FeedFav', {feed, user, createdAt: latest([daysAgo(0.3 + index * 1.4), pubTime])});
  });
}

function createDraft(db: Database, {by, isNew, title, text, hasCover, days}: Draft) {
  const creator = idFromName(by);
  const createdAt = daysAgo(days);
  const shared = {title, abstract: text, cover: hasCover ? coverUrlFor(title, text) : '', tags: [], creator, createdAt};
  const {objectId} = isNew
    ? db.create('Feed', {
        ...shared,
        objectId: idFromName(`draft:${title || text}`),
        feedType: 'article',
        category: 'originalFeed',
        active: 1,
        articles: [],
        ctrbTags: [],
        homeworkOwners: [],
        privacy: false,
        isGlobal: false,
        pubTime: createdAt,
        readCount: 0,
      })
    : db.getOrThrow('Feed', feedId(title));
  saveDraft(db, objectId, {...shared, content: `<p>${text}</p>`, wordCount: text.length});
}

/** Creates private texts, drafts, the history teacher's favourites, and a request that a column accepts an article. */
export function seedPrivateTexts(db: Database) {
  const written: Omit<Writing, 'title' | 'text'> = {by: TEACHER, tags: ['随笔'], cover: false, kind: 'private'};
  PRIVATE.forEach(([title, text], index) => void publish(db, {...written, title, text}, undefined, 3 + index * 9));
  for (const [by, texts] of Object.entries(DIARIES)) {
    texts.forEach(([title, text], index) => {
      publish(db, {by, title, text, tags: [], cover: false, kind: 'private'}, undefined, 0.7 + index * 3.1);
    });
  }
  const group = db.getOrThrow('Group', groupId('高中1班', '纸鹤中学'));
  EXAMPLES.forEach(([title, text], index) => {
    const days = 60 + index * 7;
    const {objectId} = publish(db, {...written, title, text, tags: ['作业']}, undefined, days);
    const feed = db.update('Feed', objectId, {subCategory: 'homework', homeworkOwners: [group.objectId]});
    handIn(db, feed, group, undefined, {createdAt: daysAgo(days)});
  });
  for (const one of DRAFTS) createDraft(db, one);
  for (const [title, text, days] of UNFINISHED_LETTERS)
    createDraft(db, {by: HISTORIAN, isNew: true, title, text, days});
  addFavourites(db);
  const offered = db.getOrThrow('Feed', feedId('批改四十五本作文的晚上'));
  applyToContribute(db, offered, db.getOrThrow('Group', groupId('写作急诊室')), offered.creator, daysAgo(0.4));

  const abstract = '戴绿帽子的奶奶每天抱着不同的花，这个细节真好。我想问问你：';
  const creator = idFromName(TEACHER);
  const review = {content: abstract, abstract, wordCount: abstract.length, creator};
  db.create('Review', {
    parent: feedId('第十七路公交车'),
    creator,
    draft: saveDraftText(db, undefined, review).objectId,
    score: 4,
    atUsers: [],
    pubTime: daysAgo(1),
  });
}
