import type {FeedCategory} from '@/packages/common/contract/feedShapes';
import type {Database, Row} from '../database';
import {createGroup} from '../groups/create';
import {place} from '../groups/placing';
import {idOf} from '../ids';
import {takeIn} from '../notices/contributions';
import {coverFor} from '../pictures';
import {daysAgo, later, latest} from '../times';
import {isPublicOriginal} from '../writing/access';
import {isForMessages} from '../writing/activities';
import {BEST, CLASS_NOTICES, COMING, ENDED, RUNNING, SHORT, SHORT_NOTICES} from './activityData';
import {feedId, readersOf} from './articles';
import {groupId} from './groups';

type Group = Row<'Group'>;

const EDITOR = idOf('叶知微');
const TEACHER = idOf('沈砚秋');
const LASTS = 20;
/** From the end of one to the end of the next. */
const STEP = 2;

interface Told {
  title: string;
  text: string;
  creator: string;
  category: FeedCategory;
  createdAt: string;
  relatedActivity?: string;
  subCategory?: string;
  ctrbTags?: string[];
}

/** An article that calls on people; it earns no points, and no timeline tells of it. */
function tell(db: Database, {text, ...told}: Told): Row<'Feed'> {
  const {title, creator, createdAt} = told;
  const shared = {title, abstract: text, cover: coverFor(title, text), tags: [], creator, createdAt};
  const version = {content: `<p>${text}</p>`, wordCount: text.length, atUsers: [], active: 1 as const};
  const {objectId: article} = db.create('Article', {...shared, ...version});
  const readCount = readersOf(title, 12, told.category === 'noticeFeed' ? 40 : 400);
  const isSeen = {active: 1 as const, privacy: false, isGlobal: false, readCount, homeworkOwners: []};
  return db.create('Feed', {
    ...shared,
    ...isSeen,
    ctrbTags: [],
    ...told,
    objectId: feedId(title),
    feedType: 'article',
    article,
    articles: [article],
    pubTime: createdAt,
  });
}

const tagOf = ({subType, objectId, name}: Group) => `${subType}_${objectId}_1_${name}`;

export function contribute(db: Database, feed: Row<'Feed'>, activity: Group, days: number) {
  // never before it was written
  const createdAt = latest([daysAgo(days), later(feed.pubTime, 1)]);
  place(db, feed, activity, feed.creator, {createdAt});
  db.update('Feed', feed.objectId, {ctrbTags: [...feed.ctrbTags, tagOf(activity)]});
}

/** An activity that ended so many days ago, or ends then when they are below zero. */
function activity(
  db: Database,
  name: string,
  desc: string,
  endedFor: number,
  activityType: Group['activityType'] = 'activity_contributions',
): Group {
  const began = endedFor + LASTS;
  const group = createGroup(db, {
    objectId: groupId(name),
    subType: 'activity',
    activityType,
    status: endedFor > 0 ? 'expired' : 'activated',
    name,
    desc,
    coverImage: coverFor(name, desc),
    bannerImg: coverFor(name, desc),
    creator: EDITOR,
    createdAt: daysAgo(began),
    startTime: daysAgo(began),
    endTime: daysAgo(endedFor),
  });
  const announcement = {category: 'activityFeed', subCategory: activityType, relatedActivity: group.objectId} as const;
  tell(db, {...announcement, title: `征稿：${name}`, text: desc, creator: EDITOR, createdAt: daysAgo(began)});
  return group;
}

export function activities(db: Database) {
  const best = db.find('Feed', feed => isPublicOriginal(feed) && feed.feedType === 'article' && !feed.anonymousFlag);
  const byTitle = (titles: string[]) => titles.map(title => db.need('Feed', feedId(title)));
  RUNNING.forEach(([name, desc, titles], index) => {
    const group = activity(db, name, desc, -5 - index * 4);
    byTitle(titles).forEach((feed, place) => void contribute(db, feed, group, 1 + place));
  });
  activity(db, SHORT.name, SHORT.desc, -2, 'leaving_message');
  ENDED.forEach(([name, desc, titles = []], index) => {
    const endedFor = 6 + index * STEP;
    const group = activity(db, name, desc, endedFor);
    const feeds = name === BEST ? best.filter(({pubTime}) => pubTime < daysAgo(endedFor + 1)) : byTitle(titles);
    feeds.forEach(({objectId}, place) => {
      contribute(db, db.need('Feed', objectId), group, endedFor + 1 + ((place * 0.7) % (LASTS - 2)));
    });
  });
  const results = tell(db, {
    title: `评选结果：${BEST}`,
    text: '谢谢每一位舍不得删的作者。入选的文章会印成一本小册子，放在两所学校的图书馆里。',
    category: 'noticeFeed',
    creator: EDITOR,
    createdAt: daysAgo(4),
  });
  const judges = [
    {user: TEACHER, intro: '读信的人'},
    {user: idOf('温故'), intro: '历史老师，替古人投一票'},
  ];
  db.create('ActivityJury', {group: groupId(BEST), judges, results: results.objectId});
}

/** One that the editors hold for everybody, and that takes articles. */
export const isOfEditors = (group: Group) => group.creator === EDITOR && !isForMessages(group);

/** The next contest; when all were held, they begin anew under a number. */
export function nextContest(db: Database) {
  for (let turn = 1; ; turn += 1) {
    const names = COMING.map(([name, desc]) => [turn > 1 ? `${name}（第${turn}期）` : name, desc]);
    // the account of one that was deleted is still there, and no name serves twice
    const next = names.find(([name]) => !db.first('_User', {username: `group-${groupId(name)}`}));
    if (!next) continue;
    const [name, desc] = next;
    activity(db, name, desc, -LASTS);
    return void db.update('Feed', feedId(`征稿：${name}`), {isGlobal: true});
  }
}

export function notices(db: Database) {
  announce(db, db.need('Group', groupId('初中2班', '纸鹤中学')), CLASS_NOTICES, SHORT_NOTICES);
}

/** What a teacher tells his class. */
export function announce(db: Database, group: Group, long: typeof CLASS_NOTICES, short: string[]) {
  long.forEach(([title, text], index) => void tellClass(db, group, title, text, daysAgo(2 + index * 6)));
  short.forEach((content, index) => void tellShortly(db, group, content, daysAgo(0.5 + index * 3)));
}

export function tellClass(db: Database, group: Group, title: string, text: string, createdAt: string) {
  const {creator} = group;
  const notice = tell(db, {category: 'noticeFeed', creator, ctrbTags: [tagOf(group)], title, text, createdAt});
  takeIn(db, notice, group, creator, {createdAt});
}

export const tellShortly = (db: Database, {objectId: group, creator}: Group, content: string, createdAt: string) =>
  db.create('GroupNotice', {group, title: '', content, creator, createdAt});
