import {Solar} from 'lunar-typescript';
import type {DailyCard, DailyIssue, DailyIssueSummary} from '@/packages/common/contract/daily';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {drawDailyPage} from '../drawings/dailyPage';
import type {Drawing} from '../drawings/shapes';
import {fail} from '../errors';
import {ORIGIN_PLACEHOLDER} from '../rest/addresses';
import {today} from '../times';
import {isPublic, shownAuthor} from './access';
import {countsOf} from './userDetails';

/** What the editors have chosen for one card of an issue. The card's other data is read with each request. */
type CardChoice =
  | {type: 1; feed: string; saying: string; group?: string}
  | {type: 2; group: string; feed: string; saying: string}
  | {type: 3; review: string}
  | {type: 4; user: string; saying: string}
  | {type: 5; group: string; feed: string; saying: string}
  | {type: 6; title: string}
  | {type: 7; info: string};

declare module '../database' {
  interface Tables {
    DailyReport: {
      /** The day in China, as "2026-03-01". */
      day: string;
      creator: string;
      title: string;
      description: string;
      choices: CardChoice[];
    };
  }
}

type Issue = Row<'DailyReport'>;

/** A time that is on the same day in all time zones from Hawaii to New Zealand. */
const timeOnDay = (day: string) => new Date(`${day}T18:00:00+08:00`);

function lunarOf(day: string): string {
  const [year, month, date] = day.split('-').map(Number);
  const lunar = Solar.fromYmd(year, month, date).getLunar();
  return `农历${lunar.getMonthInChinese()}月${lunar.getDayInChinese()}`;
}

/** The first page of an issue, drawn as a picture so that it looks the same everywhere. */
export function titlePageOfIssue(db: Database, {title, description, day, creator}: Issue): Drawing {
  const [, month, date] = day.split('-').map(Number);
  const author = db.getOrThrow('_User', creator).nickname;
  return drawDailyPage({title, date: `${month}月${date}日 · ${lunarOf(day)}`, saying: description, author}, date);
}

/** Newest first, without the issues of future days. */
export const publishedIssues = (db: Database): Issue[] =>
  db
    .find('DailyReport')
    .filter(({day}) => day <= today())
    .sort((one, other) => other.day.localeCompare(one.day));

export const dailyIssueSummary = ({objectId, title, day}: Issue): DailyIssueSummary => ({
  objectId,
  title,
  activeTime: timeOnDay(day).toISOString(),
  solarTime: {day: String(Number(day.slice(8))), lunar: lunarOf(day)},
});

const profileOf = ({db}: ReadContext, userId: string) => {
  const {nickname, avatar = '', detail} = db.getOrThrow('_User', userId);
  const {school = ''} = db.getOrThrow('UserDetail', detail);
  return {nickname, avatar, school};
};

/** Returns undefined if the article isn't public any more: everybody can read an issue. */
function cardOf(reader: ReadContext, choice: CardChoice): DailyCard | undefined {
  const {db} = reader;
  const review = choice.type === 3 ? db.get('Review', choice.review) : undefined;
  const feedId = 'feed' in choice ? choice.feed : review?.parent;
  const feed = db.get('Feed', feedId);
  if ((feedId || choice.type === 3) && !(feed && isPublic(feed))) return undefined;
  const {objectId = '', title = '', cover} = feed ?? {};
  const author = feed && shownAuthor(reader, feed);
  switch (choice.type) {
    case 1: {
      const group = db.get('Group', choice.group);
      const {nickname, avatar, school} = profileOf(reader, author!);
      const place = group && {groupId: group.objectId, groupType: group.subType, groupName: group.name};
      const by = {userId: author!, creatorName: nickname, creatorAvatar: avatar, creatorSchool: school};
      return {type: 1, feedId: objectId, feedTitle: title, cover, ...by, editorSaying: choice.saying, ...place};
    }
    case 2: {
      const group = db.get('Group', choice.group);
      if (!group) return undefined;
      const {name, desc, coverImage = ''} = group;
      const column = {columnId: choice.group, columnName: name, columnCover: coverImage, columnDesc: desc};
      const by = {feedCreatorId: author!, feedCreatorName: profileOf(reader, author!).nickname};
      const article = {feedId: objectId, feedTitle: title, feedCover: cover};
      return {type: 2, ...column, ...article, ...by, editorSaying: choice.saying};
    }
    case 3: {
      const text = db.get('Article', review?.article);
      if (!review || !text) return undefined;
      const {nickname, avatar, school} = profileOf(reader, review.creator);
      const by = {creatorId: review.creator, creatorName: nickname, creatorAvatar: avatar, creatorSchool: school};
      return {type: 3, reviewId: review.objectId, feedId: objectId, feedTitle: title, abst: text.abstract ?? '', ...by};
    }
    case 4: {
      const {articleCnt, wordCnt, likeDegree} = countsOf(reader, choice.user);
      const counts = {articleCount: articleCnt, wordCount: wordCnt, likeDegree};
      const userType = db.getOrThrow('_User', choice.user).type ?? '';
      const {user: userId, saying: recommendSaying} = choice;
      return {type: 4, userId, userType, ...profileOf(reader, userId), ...counts, recommendSaying};
    }
    case 5:
      return {type: 5, title, cover, link: `appwexa://feed/${objectId}`, recommendAbst: choice.saying};
    default:
      return choice;
  }
}

export function dailyIssue(reader: ReadContext, issue: Issue): DailyIssue {
  const {db} = reader;
  const {objectId, description, choices} = issue;
  const {width, height} = titlePageOfIssue(db, issue);
  const likes = db.find('Like', {parent: objectId});
  return {
    ...dailyIssueSummary(issue),
    type: 'DAILY',
    description,
    imageInfo: {url: `${ORIGIN_PLACEHOLDER}/pictures/daily/${objectId}.png`, width, height},
    likeCount: likes.length,
    likeUsers: likes.map(({user}) => ({id: user})),
    commentCount: db.count('Comment', {rootId: objectId}),
    content: choices.map(choice => cardOf(reader, choice)).filter(card => card !== undefined),
  };
}

export function requireIssue(db: Database, reportId: string): Issue {
  const issue = db.getOrThrow('DailyReport', reportId);
  return issue.day <= today() ? issue : fail(101);
}
