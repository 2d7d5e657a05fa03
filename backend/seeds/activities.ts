import type {FeedCategory} from '@/packages/common/contract/feedShapes';
import type {Database, Row} from '../database';
import {createGroup} from '../groups/create';
import {place} from '../groups/placements';
import {idFromName} from '../ids';
import {placeAndNotify} from '../notices/contributions';
import {coverUrlFor} from '../pictures';
import {daysAgo, hoursLater, latest} from '../times';
import {isPublicOriginal} from '../writing/access';
import {isForShortComments} from '../writing/activities';
import {
  CLASS_NOTICES,
  ENDED_ACTIVITIES,
  FAVOURITES_ACTIVITY,
  LATER_CONTESTS,
  MESSAGE_ACTIVITY,
  RUNNING_ACTIVITIES,
  SHORT_NOTICES,
} from './activityData';
import {feedId, madeUpCount} from './articles';
import {groupId} from './groups';

type Group = Row<'Group'>;

const EDITOR = idFromName('叶知微');
const TEACHER = idFromName('沈砚秋');
const DURATION_DAYS = 20;
const DAYS_BETWEEN_ENDS = 2;

interface Announcement {
  title: string;
  text: string;
  creator: string;
  category: FeedCategory;
  createdAt: string;
  relatedActivity?: string;
  subCategory?: string;
  ctrbTags?: string[];
}

/** Creates a notice or the announcement of an activity, without points for its author and without a timeline entry. */
function createAnnouncement(db: Database, {text, ...told}: Announcement): Row<'Feed'> {
  const {title, creator, createdAt} = told;
  const shared = {title, abstract: text, cover: coverUrlFor(title, text), tags: [], creator, createdAt};
  const version = {content: `<p>${text}</p>`, wordCount: text.length, atUsers: [], active: 1 as const};
  const {objectId: article} = db.create('Article', {...shared, ...version});
  const readCount = madeUpCount(title, 12, told.category === 'noticeFeed' ? 40 : 400);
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

export function enterArticle(db: Database, feed: Row<'Feed'>, activity: Group, days: number) {
  // an article takes part only after it was published
  const createdAt = latest([daysAgo(days), hoursLater(feed.pubTime, 1)]);
  place(db, feed, activity, feed.creator, {createdAt});
  db.update('Feed', feed.objectId, {ctrbTags: [...feed.ctrbTags, tagOf(activity)]});
}

/** Creates an activity that ended `endedDaysAgo` days ago. The number is negative for a running activity. */
function activity(
  db: Database,
  name: string,
  desc: string,
  endedDaysAgo: number,
  activityType: Group['activityType'] = 'activity_contributions',
): Group {
  const began = endedDaysAgo + DURATION_DAYS;
  const group = createGroup(db, {
    objectId: groupId(name),
    subType: 'activity',
    activityType,
    status: endedDaysAgo > 0 ? 'expired' : 'activated',
    name,
    desc,
    coverImage: coverUrlFor(name, desc),
    bannerImg: coverUrlFor(name, desc),
    creator: EDITOR,
    createdAt: daysAgo(began),
    startTime: daysAgo(began),
    endTime: daysAgo(endedDaysAgo),
  });
  const announcement = {category: 'activityFeed', subCategory: activityType, relatedActivity: group.objectId} as const;
  createAnnouncement(db, {
    ...announcement,
    title: `征稿：${name}`,
    text: desc,
    creator: EDITOR,
    createdAt: daysAgo(began),
  });
  return group;
}

export function seedActivities(db: Database) {
  const best = db.find('Feed', feed => isPublicOriginal(feed) && feed.feedType === 'article' && !feed.anonymousFlag);
  const byTitle = (titles: string[]) => titles.map(title => db.getOrThrow('Feed', feedId(title)));
  RUNNING_ACTIVITIES.forEach(([name, desc, titles], index) => {
    const group = activity(db, name, desc, -5 - index * 4);
    byTitle(titles).forEach((feed, place) => void enterArticle(db, feed, group, 1 + place));
  });
  activity(db, MESSAGE_ACTIVITY.name, MESSAGE_ACTIVITY.desc, -2, 'leaving_message');
  ENDED_ACTIVITIES.forEach(([name, desc, titles = []], index) => {
    const endedDaysAgo = 6 + index * DAYS_BETWEEN_ENDS;
    const group = activity(db, name, desc, endedDaysAgo);
    const feeds =
      name === FAVOURITES_ACTIVITY ? best.filter(({pubTime}) => pubTime < daysAgo(endedDaysAgo + 1)) : byTitle(titles);
    feeds.forEach(({objectId}, place) => {
      enterArticle(
        db,
        db.getOrThrow('Feed', objectId),
        group,
        endedDaysAgo + 1 + ((place * 0.7) % (DURATION_DAYS - 2)),
      );
    });
  });
  const results = createAnnouncement(db, {
    title: `评选结果：${FAVOURITES_ACTIVITY}`,
    text: '谢谢每一位舍不得删的作者。入选的文章会印成一本小册子，放在两所学校的图书馆里。',
    category: 'noticeFeed',
    creator: EDITOR,
    createdAt: daysAgo(4),
  });
  const judges = [
    {user: TEACHER, intro: '读信的人'},
    {user: idFromName('温故'), intro: '历史老师，替古人投一票'},
  ];
  db.create('ActivityJury', {group: groupId(FAVOURITES_ACTIVITY), judges, results: results.objectId});
}

/** Whether the editors run this activity as a contest of articles, not of short messages. */
export const isEditorsContest = (group: Group) => group.creator === EDITOR && !isForShortComments(group);

/** Starts the next contest. After the last one the list begins again, with a number added to the names. */
export function startNextContest(db: Database) {
  for (let turn = 1; ; turn += 1) {
    const names = LATER_CONTESTS.map(([name, desc]) => [turn > 1 ? `${name}（第${turn}期）` : name, desc]);
    // search for the account, which stays when a contest is deleted: its user name can't be used again
    const next = names.find(([name]) => !db.first('_User', {username: `group-${groupId(name)}`}));
    if (!next) continue;
    const [name, desc] = next;
    activity(db, name, desc, -DURATION_DAYS);
    return void db.update('Feed', feedId(`征稿：${name}`), {isGlobal: true});
  }
}

export function seedClassNotices(db: Database) {
  publishClassNotices(db, db.getOrThrow('Group', groupId('初中2班', '纸鹤中学')), CLASS_NOTICES, SHORT_NOTICES);
}

/** Publishes a teacher's notices for his class. */
export function publishClassNotices(db: Database, group: Group, long: typeof CLASS_NOTICES, short: string[]) {
  long.forEach(([title, text], index) => void publishClassNotice(db, group, title, text, daysAgo(2 + index * 6)));
  short.forEach((content, index) => void publishShortNotice(db, group, content, daysAgo(0.5 + index * 3)));
}

export function publishClassNotice(db: Database, group: Group, title: string, text: string, createdAt: string) {
  const {creator} = group;
  const notice = createAnnouncement(db, {
    category: 'noticeFeed',
    creator,
    ctrbTags: [tagOf(group)],
    title,
    text,
    createdAt,
  });
  placeAndNotify(db, notice, group, creator, {createdAt});
}

export const publishShortNotice = (
  db: Database,
  {objectId: group, creator}: Group,
  content: string,
  createdAt: string,
) => db.create('GroupNotice', {group, title: '', content, creator, createdAt});
