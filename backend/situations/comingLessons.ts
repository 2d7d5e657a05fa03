import type {Database, Row} from '../database';
import {membership} from '../groups/members';
import {idOf} from '../ids';
import {notifyEverybody} from '../notices/notices';
import {tip} from '../notices/tips';
import {credit} from '../people/points';
import {inTurn, later} from '../times';
import {ownFeeds} from '../writing/userDetails';
import {tellClass, tellShortly} from './activities';
import {isNew, say, under} from './arrivals';
import {feedId} from './articles';
import {groupId} from './groups';
import {homeworkName, submit} from './homework';
import {MORNING} from './texts/coming';
import type {Task} from './texts/homework';
import {
  COMING_BOARD,
  COMING_BROADCASTS,
  COMING_COMMENTS,
  COMING_NOTICES,
  COMING_TASKS,
  COMING_WORDS,
} from './texts/lessons';
import {tellMark} from './told';

type Group = Row<'Group'>;

const CLASS = groupId('初中2班', '纸鹤中学');
const WRITERS = ['许多多', '唐果'];
/** Whose articles are talked of, in turn. */
const READ = ['沈砚秋', '林小满'].map(idOf);

/** What is due every so many days, the next one each time. */
const due = <T>(all: T[], turn: number, days: number): T | undefined =>
  turn % days ? undefined : all[(turn / days) % all.length];

/** When all tasks were set, each week has its journal. */
function journal(turn: number, begin: string): Task {
  const day = new Date(begin);
  const texts = WRITERS.map((by, index) => {
    const text = MORNING.map(lines => lines[(turn + 5 + index * 3) % lines.length]).join('');
    return [by, [text, 88 + ((turn + index) % 8)]];
  });
  return [`周记：${day.getMonth() + 1}月${day.getDate()}日`, ['周记本'], Object.fromEntries(texts)];
}

/** Pupils hand in what was set, and most of it comes back marked. */
function doHomework(db: Database, group: Group, turn: number, begin: string) {
  const isUnset = ([title]: Task) => WRITERS.every(by => isNew(db, homeworkName(title, by)));
  const [title, sets, texts] = COMING_TASKS.find(isUnset) ?? journal(turn, begin);
  Object.entries(texts).forEach(([by, handedIn], index) => {
    if (!membership(db, db.get('_User', idOf(by)), group.objectId)) return;
    const createdAt = later(begin, 1 + index * 2);
    const status = submit(db, group, {title, by, handedIn, sets}, createdAt);
    credit(db, status.source, 'postFeed', status.content, {createdAt});
    tellMark(db, status, later(createdAt, 6));
  });
}

function talkOnBoard(db: Database, {objectId}: Group, turn: number, begin: string) {
  const next = due(COMING_BOARD, turn, 2);
  if (!next) return;
  const [from, text, answers] = next;
  if (db.first('Comment', {rootId: objectId, text})) return;
  const {objectId: parentId} = say(db, under(objectId, 'group'), from, text, later(begin, 2));
  const turns = inTurn(later(begin, 2), answers.length, 1.5);
  answers.forEach(([writer, words], index) => {
    const place = {...under(objectId, 'group'), parentId, parentType: 'comment', replyTo: idOf(from)} as const;
    say(db, place, writer, words, turns[index]);
  });
}

/** What a day brings to the class of the teacher. */
function teach(db: Database, turn: number, begin: string) {
  const group = db.get('Group', CLASS);
  if (!group) return;
  if (turn % 3 === 0) doHomework(db, group, turn, begin);
  talkOnBoard(db, group, turn, begin);
  const [title, text] = due(COMING_NOTICES, turn, 5) ?? [];
  if (title && text && !db.get('Feed', feedId(title))) tellClass(db, group, title, text, begin);
  const words = due(COMING_WORDS, turn, 4);
  if (words) tellShortly(db, group, words, later(begin, 3));
}

/** Somebody says a word to the teacher or to the student, and now and then pays for what she wrote. */
function talk(db: Database, turn: number, createdAt: string) {
  const author = READ[turn % READ.length];
  const feeds = ownFeeds(db, author).filter(({title}) => title);
  const [from, text] = COMING_COMMENTS[turn % COMING_COMMENTS.length];
  const feed = feeds[(turn >> 1) % feeds.length];
  if (!feed || db.first('Comment', {rootId: feed.objectId, text})) return;
  say(db, under(feed.objectId, 'feed'), from, text, createdAt);
  if (turn % 4 === 0) tip(db, {payer: db.need('_User', idOf(from)), feed, amount: 100 + (turn % 5) * 20, createdAt});
}

/** What goes on around the teacher, her class and the student. */
export function goOn(db: Database, turn: number, begin: string) {
  teach(db, turn, begin);
  talk(db, turn, later(begin, 3));
  const news = due(COMING_BROADCASTS, turn, 6);
  if (news) notifyEverybody(db, idOf('站长老周'), news, later(begin, 5));
}
