import type {Database, Row} from '../database';
import {membership} from '../groups/members';
import {idFromName} from '../ids';
import {notifyEverybody} from '../notices/notices';
import {notifyOfGift} from '../notices/reactions';
import {creditTip} from '../notices/tips';
import {creditPoints} from '../people/points';
import {hoursLater, replyTimes} from '../times';
import {publicOriginalsBy} from '../writing/userDetails';
import {publishClassNotice, publishShortNotice} from './activities';
import {dayInWords, pickLines, topLevelParent, wasNeverPublished, writeArticle, writeComment} from './arrivals';
import {feedId} from './articles';
import {giveHeart} from './gifts';
import {groupId} from './groups';
import {handInText, homeworkName} from './homework';
import {notifyOfMark} from './notifications';
import {
  CLUB_LATER_BOARD_MESSAGES,
  CLUB_LATER_NOTICES,
  CLUB_LATER_SHORT_NOTICES,
  CLUB_LATER_TASKS,
  CLUB_LATER_TEXTS,
  JOURNAL_COMMENTS,
  JOURNAL_LINES,
} from './texts/club';
import type {Task} from './texts/homework';
import {MORNING_LINES} from './texts/later';
import {
  LATER_ANNOUNCEMENTS,
  LATER_BOARD_MESSAGES,
  LATER_COMMENTS,
  LATER_NOTICES,
  LATER_SHORT_NOTICES,
  LATER_TASKS,
  type LaterClassTexts,
} from './texts/lessons';

type Group = Row<'Group'>;

interface Lessons extends LaterClassTexts {
  group: string;
  /** These pupils write journal texts after the last of the `tasks`. With more than three, texts would be repeated. */
  writers: string[];
  /** Each journal text consists of one line from each of these lists. */
  lines: string[][];
  /** The first word in the titles of journal texts. */
  journal: string;
  /** The name of the homework set to which journal texts are handed in. */
  set: string;
}

const CLASSES: Lessons[] = [
  {
    group: groupId('初中2班', '纸鹤中学'),
    writers: ['许多多', '唐果'],
    lines: MORNING_LINES,
    journal: '周记',
    set: '周记本',
    tasks: LATER_TASKS,
    notices: LATER_NOTICES,
    words: LATER_SHORT_NOTICES,
    board: LATER_BOARD_MESSAGES,
  },
  {
    group: groupId('听潮文学社', '潮声中学'),
    writers: ['褚若溪', '沈知行', '朱婉清'],
    lines: JOURNAL_LINES,
    journal: '关灯以后',
    set: '星期四的声音',
    tasks: CLUB_LATER_TASKS,
    notices: CLUB_LATER_NOTICES,
    words: CLUB_LATER_SHORT_NOTICES,
    board: CLUB_LATER_BOARD_MESSAGES,
    articles: CLUB_LATER_TEXTS,
  },
];

/** The authors whose articles get comments and tips, in turn. */
const AUTHORS = ['沈砚秋', '林小满'].map(idFromName);

/** The next entry on every `days`th day, otherwise undefined. */
const due = <T>(all: T[], turn: number, days: number): T | undefined =>
  turn % days ? undefined : all[(turn / days) % all.length];

const journalTitle = ({journal}: Lessons, begin: string) => `${journal}：${dayInWords(begin)}`;

/**
 * Returns the homework after the last of the `tasks`: a journal text by each writer. It uses only even pages of
 * `pickLines`, and `publishNext` only odd ones, so that no text is repeated.
 */
function journalOf(lessons: Lessons, turn: number, begin: string): Task {
  const texts = lessons.writers.map((by, index) => {
    const text = pickLines(lessons.lines, 2 * (turn + index)).join('');
    return [by, [text, 88 + ((turn + index) % 8)]];
  });
  return [journalTitle(lessons, begin), [lessons.set], Object.fromEntries(texts)];
}

/** Hands in the next task for the pupils of a class, and notifies them of their marks. */
function doHomework(db: Database, group: Group, lessons: Lessons, turn: number, begin: string) {
  const isUnset = ([title, , texts]: Task) =>
    Object.keys(texts).every(by => wasNeverPublished(db, homeworkName(title, by)));
  const [title, sets, texts] = lessons.tasks.find(isUnset) ?? journalOf(lessons, turn, begin);
  Object.entries(texts).forEach(([by, handedIn], index) => {
    if (!membership(db, db.get('_User', idFromName(by)), group.objectId)) return;
    const createdAt = hoursLater(begin, 1 + index * 2);
    const status = handInText(db, group, {title, by, handedIn, sets}, createdAt);
    creditPoints(db, status.source, 'postFeed', status.content, {createdAt});
    notifyOfMark(db, status, hoursLater(createdAt, 6));
  });
}

function talkOnBoard(db: Database, {objectId}: Group, {board}: Lessons, turn: number, begin: string) {
  const next = due(board, turn, 2);
  if (!next) return;
  const [from, text, answers] = next;
  if (db.first('Comment', {rootId: objectId, text})) return;
  const {objectId: parentId} = writeComment(db, topLevelParent(objectId, 'group'), from, text, hoursLater(begin, 2));
  const turns = replyTimes(hoursLater(begin, 2), answers.length, 1.5);
  answers.forEach(([writer, words], index) => {
    const place = {
      ...topLevelParent(objectId, 'group'),
      parentId,
      parentType: 'comment',
      replyTo: idFromName(from),
    } as const;
    writeComment(db, place, writer, words, turns[index]);
  });
}

/** Publishes the next article or, when all are published, a journal text. */
function publishNext(db: Database, lessons: Lessons, turn: number, begin: string) {
  if (!lessons.articles) return;
  const by = lessons.writers[turn % lessons.writers.length];
  const text = pickLines(lessons.lines, 2 * turn + 1).join('');
  const said = [0, 3].map(step => JOURNAL_COMMENTS[(turn / 2 + step) % JOURNAL_COMMENTS.length]);
  const page = {title: journalTitle(lessons, begin), by, text, tags: ['随笔'], said};
  const next = [...lessons.articles, page].find(article => wasNeverPublished(db, article.title));
  if (!next) return;
  const feed = writeArticle(db, next, '', hoursLater(begin, 1.5));
  const turns = replyTimes(feed.pubTime, next.said.length, 3);
  next.said.forEach(([from, words], index) => {
    writeComment(db, topLevelParent(feed.objectId, 'feed'), from, words, turns[index]);
    if (idFromName(from) !== feed.creator) notifyOfGift(db, giveHeart(db, feed, idFromName(from), turns[index]));
  });
}

/** Adds the homework, messages, articles and notices of one day to a class. */
function teach(db: Database, lessons: Lessons, turn: number, begin: string) {
  const group = db.get('Group', lessons.group);
  if (!group) return;
  if (turn % 3 === 0) doHomework(db, group, lessons, turn, begin);
  talkOnBoard(db, group, lessons, turn, begin);
  if (turn % 2 === 0) publishNext(db, lessons, turn, begin);
  const [title, text] = due(lessons.notices, turn, 5) ?? [];
  if (title && text && !db.get('Feed', feedId(title))) publishClassNotice(db, group, title, text, begin);
  const words = due(lessons.words, turn, 4);
  if (words) publishShortNotice(db, group, words, hoursLater(begin, 3));
}

/** Adds a comment to an article by the teacher or the student, and a tip on every fourth day. */
function talk(db: Database, turn: number, createdAt: string) {
  const author = AUTHORS[turn % AUTHORS.length];
  const feeds = publicOriginalsBy(db, author).filter(({title}) => title);
  const [from, text] = LATER_COMMENTS[turn % LATER_COMMENTS.length];
  const feed = feeds[(turn >> 1) % feeds.length];
  if (!feed || db.first('Comment', {rootId: feed.objectId, text})) return;
  writeComment(db, topLevelParent(feed.objectId, 'feed'), from, text, createdAt);
  if (turn % 4 === 0)
    creditTip(db, {payer: db.getOrThrow('_User', idFromName(from)), feed, amount: 100 + (turn % 5) * 20, createdAt});
}

/** Adds the class work, comments, tips and announcements of one day. */
export function addLessonDay(db: Database, turn: number, begin: string) {
  CLASSES.forEach((lessons, index) => void teach(db, lessons, turn, hoursLater(begin, index * 0.4)));
  talk(db, turn, hoursLater(begin, 3));
  const news = due(LATER_ANNOUNCEMENTS, turn, 6);
  if (news) notifyEverybody(db, idFromName('站长老周'), news, hoursLater(begin, 5));
}
