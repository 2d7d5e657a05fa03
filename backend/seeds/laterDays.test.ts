import {mkdtempSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {type Backend, createBackend} from '../backend';
import type {Database, Row} from '../database';
import {bannersOf} from '../groups/banners';
import {createGroup} from '../groups/create';
import {removeMember} from '../groups/members';
import {feedsIn, groupsOfFeed, place, placementsInGroup} from '../groups/placements';
import {idFromName} from '../ids';
import {applyToContribute} from '../notices/applications';
import {updatePlacements} from '../notices/contributions';
import {findOrCreateChat, postMessage, textMessage, unreadMessagesOf} from '../realtime/conversations';
import {noticesOf} from '../testBackend.fixture';
import {latest, today} from '../times';
import {publishedIssues} from '../writing/dailies';
import {followTimeline} from '../writing/followTimeline';
import {rankPage} from '../writing/rankLists';
import {destroyFeed, removeActivity} from '../writing/removal';
import {feedId, publish} from './articles';
import {markOldMessagesRead} from './chats';
import {SECTIONS} from './dailyData';
import {groupId} from './groups';
import {createPerson} from './people';
import {LATER_ARTICLES} from './texts/later';

const DAY = 24 * 3600000;
const PAGE = 20;
/** Groups whose owners write the descriptions themselves. */
const OWN_WORDS = ['interest', 'classSite'];

let folder = '';

let faults: jest.SpyInstance;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'school-'));
  faults = jest.spyOn(console, 'error');
});

afterEach(() => {
  rmSync(folder, {recursive: true});
  jest.useRealTimers();
  // an error in the data of a new day doesn't stop the start, but is logged
  const told = faults.mock.calls;
  faults.mockRestore();
  expect(told).toEqual([]);
});

/** Starts the backend at this time, with what earlier starts have saved in the file. */
function start(time: string | number): Backend {
  jest.useFakeTimers({now: new Date(time)});
  return createBackend({quiet: true, file: join(folder, 'school.json')});
}

function isAsleep({createdAt}: {createdAt: string}) {
  const time = new Date(createdAt);
  const hour = time.getHours() + time.getMinutes() / 60;
  return hour < 6.5 || hour > 22.5;
}

/**
 * A tolerance in milliseconds. Rows that are created without a time get successive milliseconds, so some times lie
 * ahead of the clock.
 */
const TOLERANCE = 10_000;

function expectSound(db: Database) {
  const end = new Date(Date.now() + TOLERANCE).toISOString();
  const coming = Object.entries(db.dump()).filter(([, rows]) => rows.some(row => row.createdAt > end));
  expect(coming.map(([className]) => className)).toEqual([]);

  const entries = db.find('Status', {inboxType: 'timeline'});
  const comments = db.find('Comment', {rootType: 'feed'});
  expect([...entries, ...comments, ...db.find('Feed'), ...db.find('Message')].filter(isAsleep)).toEqual([]);
  const isEarly = ({createdAt}: {createdAt: string}, feed: Row<'Feed'>) => createdAt < feed.pubTime;
  const early = [
    ...entries.filter(entry => isEarly(entry, db.getOrThrow('Feed', entry.content))),
    ...comments.filter(comment => isEarly(comment, db.getOrThrow('Feed', comment.rootId))),
    ...db
      .find('Status', {type: 'postGroupFeed'})
      .filter(placed => isEarly(placed, db.getOrThrow('Feed', placed.content))),
    ...db.find('LikeDetail').filter(gift => isEarly(gift, db.getOrThrow('Feed', gift.feed))),
    ...db.find('FeedFav').filter(kept => isEarly(kept, db.getOrThrow('Feed', kept.feed))),
    ...db.find('Review').filter(one => one.article && isEarly(one, db.getOrThrow('Feed', one.parent))),
  ];
  expect(early).toEqual([]);
  const placed = db.find('Status', {type: 'postGroupFeed'});
  const approved = placed.map(({metadata}) => db.getOrThrow('StatusMetadata', metadata).approveTime ?? '');
  expect(placed.filter(({createdAt}, index) => createdAt < approved[index])).toEqual([]);
  const numbered = [...entries].sort((one, other) => one.messageId! - other.messageId!);
  const times = numbered.map(({createdAt}) => createdAt);
  expect(times).toEqual([...times].sort());

  const minutes = db.find('Comment').map(({createdAt}) => createdAt.slice(0, 16));
  const together = minutes.filter((minute, index) => minutes.indexOf(minute) !== index);
  expect(together.filter((minute, index) => together.indexOf(minute) !== index).length).toBeLessThan(3);

  // the client's settings accept at most 100 characters
  const tooLong = db.find('Group', ({subType, desc}) => OWN_WORDS.includes(subType) && desc.length > 100);
  expect(tooLong.map(({name}) => name)).toEqual([]);

  const now = new Date().toISOString();
  const isWrong = ({status, endTime = ''}: Row<'Group'>) => (status === 'activated') !== endTime > now;
  expect(db.find('Group', {subType: 'activity'}).filter(isWrong)).toEqual([]);
}

/** Banners and the daily issue must lead to activities that are still running. */
function expectOpenActivities(db: Database) {
  const isOver = (feed?: string) => {
    const {endTime = ''} = db.get('Group', db.get('Feed', feed)?.relatedActivity) ?? {};
    return endTime !== '' && endTime < new Date().toISOString();
  };
  const linked = bannersOf(db, 'home').flatMap(({content}) => ('url' in content ? content.url.split('/').at(-1) : []));
  expect(linked.length).toBeGreaterThan(2);
  expect(linked.filter(isOver)).toEqual([]);
  const {choices} = publishedIssues(db)[0];
  const card = choices.find(({type}) => type === 5);
  expect(card && 'feed' in card && isOver(card.feed)).toBeFalsy();
  expect(choices.some(choice => 'title' in choice && choice.title === SECTIONS[3])).toBe(Boolean(card));
}

function expectAlive(db: Database) {
  expectOpenActivities(db);
  expect(publishedIssues(db)[0].day).toBe(today());
  const rules = ['rankByReadCount', 'rankByCommentCount', 'rankByLikeDegree'];
  for (const rule of rules) {
    const {datas} = rankPage({db}, {type: 'RANK_ARTICLE', period: 'daily', rule} as any);
    expect(datas.length).toBeGreaterThan(0);
  }
  for (const reader of ['林小满', '沈砚秋'].map(idFromName)) {
    const entries = followTimeline({db}, reader);
    expect(Date.now() - Date.parse(entries[0].createdAt)).toBeLessThan(DAY);
    for (const page of [entries.slice(0, PAGE), entries.slice(PAGE, 2 * PAGE)]) {
      const counts = new Map<string, number>();
      for (const {content} of page) counts.set(content, (counts.get(content) ?? 0) + 1);
      expect(Math.max(...counts.values())).toBeLessThanOrEqual(5);
      expect(counts.size).toBeGreaterThanOrEqual(8);
    }
  }
}

/** The last seven days must have brought something new for a teacher, for two classes and for everybody. */
function expectTaught(db: Database) {
  const teacher = idFromName('沈砚秋');
  const own = db.find('Feed', {creator: teacher}).map(({objectId}) => objectId);
  const newest: Record<string, {createdAt: string}[]> = {
    comments: db.find('Comment', ({rootId}) => own.includes(rootId)),
    broadcasts: db.find('Message', {conversation: idFromName('NOTIFY_TYPE_ANNOUNCEMENT')}),
  };
  for (const [name, school] of [
    ['初中2班', '纸鹤中学'],
    ['听潮文学社', '潮声中学'],
  ]) {
    const {objectId: group, creator} = db.getOrThrow('Group', groupId(name, school));
    const placed = db.find('Status', {group, type: 'postGroupFeed'});
    newest[`${name}: homework`] = db.find('Status', {group, type: 'postHomework'});
    newest[`${name}: texts`] = placed.filter(({contributor}) => contributor !== creator);
    newest[`${name}: notices`] = placed.filter(({contributor}) => contributor === creator);
    newest[`${name}: board`] = db.find('Comment', {rootId: group});
  }
  const old = new Date(Date.now() - 7 * DAY).toISOString();
  const still = Object.entries(newest).filter(([, rows]) => rows.every(({createdAt}) => createdAt < old));
  expect(still.map(([name]) => name)).toEqual([]);
}

test.each([
  ['at three in the morning', '2026-03-11T03:00:00'],
  ['at noon', '2026-06-17T12:00:00'],
  ['at the beginning of a month', '2026-11-01T00:01:00'],
  ['early on the first day of a year', '2027-01-01T06:40:00'],
  ['just before midnight', '2026-09-30T23:59:00'],
])('sample data created %s is consistent, and grows on later days', (_, time) => {
  const first = start(time);
  expectSound(first.db);
  expectAlive(first.db);
  first.close();
  for (const days of [1, 10, 200]) {
    const next = start(Date.parse(time) + days * DAY);
    expectSound(next.db);
    expectAlive(next.db);
    expectTaught(next.db);
    next.close();
  }
});

const held = (db: Database) => Object.entries(db.dump()).filter(([, rows]) => rows.length);

test('a later start keeps what users have done, and adds new articles only once', () => {
  const begin = Date.parse('2026-05-05T20:00:00');
  const own = {parentId: feedId('外婆的秤'), parentType: 'feed', rootId: feedId('外婆的秤'), rootType: 'feed'} as const;
  const first = start(begin);
  const words = {creator: idFromName('林小满'), text: '我回来了', abstract: '我回来了', atUsers: []};
  const comment = first.db.create('Comment', {...own, ...words});
  // leave out homework, which several pupils hand in under the same title
  const articles = (db: Database) => db.find('Feed', ({subCategory}) => subCategory !== 'homework');
  const titles = (db: Database) => articles(db).flatMap(({title}) => title || []);
  const before = titles(first.db);
  const old = first.db.dump();
  first.close();

  const second = start(begin + DAY);
  expect(second.db.get('Comment', comment.objectId)).toEqual(comment);
  const kept = old.Status.map(({objectId}) => second.db.get('Status', objectId));
  expect(kept).toEqual(old.Status);
  const added = titles(second.db).filter(title => !before.includes(title));
  expect(added).toContain(LATER_ARTICLES[0].title);
  destroyFeed(second.db, feedId(LATER_ARTICLES[0].title));
  second.close();

  const sameDay = start(begin + DAY + 3600000);
  expect(held(sameDay.db)).toEqual(held(second.db));
  sameDay.close();

  const months = start(begin + 90 * DAY);
  const later = titles(months.db).filter(title => !before.includes(title));
  expect(new Set(later).size).toBe(later.length);
  expect(later).not.toContain(LATER_ARTICLES[0].title);
  expect(later.length).toBeLessThan(40);
});

test('the weekly column takes three stories each Sunday', () => {
  const printed = ({db}: Backend) =>
    placementsInGroup(db, db.getOrThrow('Group', groupId('故事工坊周刊'))).map(({createdAt}) =>
      new Date(createdAt).getDate(),
    );
  const first = start('2026-06-17T12:00:00');
  expect(printed(first)).toEqual([14, 14, 14, 7, 7, 7]);
  first.close();
  const next = start('2026-06-22T12:00:00');
  expect(printed(next)).toEqual([21, 21, 21, 14, 14, 14, 7, 7, 7]);
  next.close();
});

test('a later start allows a column with an article to accept contributions, certifies teachers who applied, notifies both, and keeps one contest running', () => {
  const first = start('2026-05-05T20:00:00');
  const names = ['写满的专栏', '空着的专栏'];
  const [column, empty] = names.map(name =>
    createGroup(first.db, {subType: 'interest', status: 'unallow', name, desc: '', creator: idFromName('唐果')}),
  );
  place(first.db, first.db.getOrThrow('Feed', feedId('外婆的秤')), column, idFromName('唐果'));
  const told = (backend: Backend, nickname: string) =>
    noticesOf(backend, idFromName(nickname))
      .filter(({conversation}) => conversation.type === 'NOTIFY_TYPE_SYSTEM')
      .map(({content}) => content._lctext);
  const statuses = ({db}: Backend) => [column, empty].map(({objectId}) => db.getOrThrow('Group', objectId).status);
  const certified = ({db}: Backend) => db.first('UserDetail', {userId: idFromName('孟夏')})?.teacherIdentifiedStatus;
  expect(certified(first)).toBe('in_review');
  const before = told(first, '唐果').length;
  first.close();

  const next = start('2026-05-06T20:00:00');
  expect([statuses(next), certified(next)]).toEqual([['unrecognized', 'unallow'], 'review_passed']);
  expect(told(next, '唐果').slice(before)).toEqual([expect.stringContaining('写满的专栏')]);
  expect(told(next, '孟夏')).toHaveLength(1);
  next.close();

  const running = ({db}: Backend) =>
    db.find('Group', {subType: 'activity', status: 'activated'}).filter(({endTime}) => endTime);
  const contests = new Set<string>();
  for (const month of ['07', '08', '09', '10', '11', '12']) {
    const later = start(`2026-${month}-15T20:00:00`);
    const [contest, ...others] = running(later);
    expect([others, later.db.find('Feed', {relatedActivity: contest.objectId})]).toMatchObject([
      [],
      [{isGlobal: true}],
    ]);
    contests.add(contest.name);
    expect(told(later, '孟夏')).toHaveLength(1);
    later.close();
  }
  expect(contests.size).toBe(6);
});

test('a later start certifies classes that asked for it, names the best articles of a contest, and gives a new author miles for his readers', () => {
  const first = start('2026-05-05T20:00:00');
  const {db} = first;
  const writer = createPerson(db, {nickname: '新作者', gender: 0, days: 0}).objectId;
  const recent = publish(db, {title: '新的', by: '新作者', text: '新的一天', tags: []}, undefined, 0);
  db.update('Feed', recent.objectId, {readCount: 250});
  // a founder who has left his column no longer decides there
  const [column, left] = ['海边来信', '草木小传'].map(name => db.getOrThrow('Group', groupId(name)));
  db.update('_User', writer, {nickname: '新来的作者'});
  for (const group of [column, left]) applyToContribute(db, recent, group, writer);
  removeMember(db, left, left.creator);
  const old = createPerson(db, {nickname: '老作者', gender: 0, days: 70}).objectId;
  const early = publish(db, {title: '旧的', by: '老作者', text: '旧的一天', tags: []}, undefined, 60);
  db.update('Feed', early.objectId, {readCount: 250});
  const CLASSES: [founder: string, name: string, asked: string, status: string][] = [
    ['孟夏', '晚风班', '我想认证早读班', 'unrecognized'],
    ['孟夏', '早读班', '可以吗？', 'recognized'],
    ['白鹭洲', '潮间带', '请认证我的班级', 'recognized'],
    ['钟秋实', '秋实班', '怎样认证教师？', 'unrecognized'],
  ];
  const desk = db.first('ServiceDesk', {type: 'classSite'})!.user;
  const classes = CLASSES.map(([founder, name]) =>
    createGroup(db, {subType: 'classSite', status: 'unrecognized', name, desc: '', creator: idFromName(founder)}),
  );
  for (const [nickname, , text] of CLASSES) {
    const founder = db.getOrThrow('_User', idFromName(nickname));
    const content = textMessage(founder, text);
    postMessage(db, findOrCreateChat(db, [founder.objectId, desk]), {from: founder.objectId, content});
  }
  first.close();

  const next = start('2026-06-14T20:00:00');
  const statuses = classes.map(({objectId}) => next.db.getOrThrow('Group', objectId).status);
  expect(statuses).toEqual(CLASSES.map(([, , , status]) => status));
  expect(groupsOfFeed(next.db, recent.objectId)).toEqual([next.db.getOrThrow('Group', column.objectId)]);
  expect(next.db.find('MilesRecord', {user: writer})).toMatchObject([{miles: 2.5}]);
  expect(next.db.find('MilesRecord', {user: old})).toEqual([]);
  const contest = groupId('寄给春天的一封信');
  const [call] = next.db.find('Feed', {relatedActivity: contest});
  const named = next.db
    .getOrThrow('Article', call.article)
    .content.split('结果公示')[1]
    .match(/《[^》]+》/g)!;
  expect(named).toHaveLength(3);
  const best = feedsIn(next.db, next.db.getOrThrow('Group', contest)).filter(({title}) =>
    named.includes(`《${title}》`),
  );
  for (const {creator, title} of best) {
    const heard = noticesOf(next, creator).map(({content}) => content._lctext);
    expect(heard).toContain(`寄给春天的一封信公布了结果，你的文章《${title}》入选了`);
  }
  next.close();
});

test.each([
  ['the evening before', '2026-05-02T21:00:00', '2026-05-03T20:00:00'],
  ['less than two hours before', '2026-05-02T23:00:00', '2026-05-03T00:20:00'],
])('data that a later start adds is unread for a user who had read everything %s', (_, looked, again) => {
  const first = start('2026-05-02T09:00:00');
  jest.setSystemTime(new Date(looked));
  markOldMessagesRead(first.db, 0);
  const old = first.db.find('Message').map(({objectId}) => objectId);
  const entries = first.db.count('Status', {inboxType: 'timeline'});
  const read = latest(first.db.find('ReadMark').map(({until}) => until));
  first.close();
  const {db, close} = start(again);
  const news = db.find('Message').filter(({objectId}) => !old.includes(objectId));
  const seen = news.filter(({objectId, conversation}) => {
    const held = db.getOrThrow('_Conversation', conversation);
    return held.m.some(user => !unreadMessagesOf(db, held, user).some(message => message.objectId === objectId));
  });
  expect([news.length > 5, seen]).toEqual([true, []]);
  const added = db.find('Status', {inboxType: 'timeline'}).slice(entries);
  expect(added.filter(({createdAt}) => createdAt <= read)).toEqual([]);
  close();
});

test('a backend that keeps running adds the sample data of the next day, and an error while adding it doesn’t fail the day’s first request', async () => {
  const backend = start('2026-05-05T20:00:00');
  const ask = () => backend.request({method: 'GET', path: '/none', origin: 'http://backend.test', isLocal: false});
  const issues = () => publishedIssues(backend.db).length;
  const before = issues();
  jest.setSystemTime(new Date('2026-05-06T20:00:00'));
  await ask();
  expect(issues()).toBe(before + 1);

  faults.mockImplementation();
  jest.setSystemTime(new Date('2026-05-07T20:00:00'));
  jest.spyOn(backend.db, 'count').mockImplementationOnce(() => {
    throw new Error('broken');
  });
  expect([(await ask()).status, faults.mock.calls.length]).toEqual([404, 1]);
  faults.mockClear();
  backend.close();
});

test('the backend starts after a contest was deleted with its announcement', () => {
  start('2026-05-05T20:00:00').close();
  const running = ({db}: Backend) => db.first('Group', {subType: 'activity', status: 'activated'})!;
  const second = start('2026-07-05T20:00:00');
  const contest = running(second);
  destroyFeed(second.db, second.db.first('Feed', {relatedActivity: contest.objectId})!.objectId);
  removeActivity(second.db, contest);
  second.close();
  const third = start('2026-07-05T21:00:00');
  expect(running(third).name).not.toBe(contest.name);
  third.close();
});

test('the weekly column takes no story that its editor or author has removed, and none without text; it notifies the authors', () => {
  const first = start('2026-06-17T12:00:00');
  const column = groupId('故事工坊周刊');
  const plate = first.db.getOrThrow('Group', groupId('故事工坊'));
  const known = new Set(feedsIn(first.db, first.db.getOrThrow('Group', column)));
  const [removed, emptied, next] = feedsIn(first.db, plate).filter(feed => !known.has(feed));
  first.db.update('Feed', removed.objectId, {leftGroups: [column]});
  const [withdrawn] = known;
  const {ctrbTags} = withdrawn;
  const left = first.db.update('Feed', withdrawn.objectId, {ctrbTags: ctrbTags.filter(tag => !tag.includes(column))});
  updatePlacements(first.db, left, ctrbTags);
  first.db.update('Feed', emptied.objectId, {active: 2});
  first.close();
  const later = start('2026-06-22T12:00:00');
  const taken = feedsIn(later.db, later.db.getOrThrow('Group', column)).map(({objectId}) => objectId);
  expect([removed, withdrawn, emptied, next].map(({objectId}) => taken.includes(objectId))).toEqual([
    false,
    false,
    false,
    true,
  ]);
  const heard = noticesOf(later, next.creator).filter(({conversation}) => conversation.groupId === column);
  expect(heard.map(({content}) => content._lctext)).toContain(`故事工坊周刊收录了你的文章《${next.title}》`);
  later.close();
});

test('daily starts still add something new after all prepared articles are published, and keep all old articles', () => {
  const begin = Date.parse('2026-03-11T18:00:00');
  const old = start(begin);
  const before = old.db.find('Feed');
  old.close();
  for (let day = 1; day < 45; day += 1) start(begin + day * DAY).close();
  const later = start(begin + 45 * DAY);
  expectSound(later.db);
  expectAlive(later.db);
  const kept = before.map(({objectId}) => later.db.get('Feed', objectId)?.creator);
  expect(kept).toEqual(before.map(({creator}) => creator));

  const pages = later.db.find('Feed', ({title}) => title.endsWith('早晨三行'));
  expect(pages).toHaveLength(45);
  expect(pages.filter(({pubTime, cover}) => new Date(pubTime).getHours() !== 7 || !cover)).toEqual([]);

  // by this time all prepared articles are published, and readers turn to older ones
  const recent = new Date(begin + 35 * DAY).toISOString();
  const reviewed = later.db.find('Review', ({createdAt}) => createdAt > recent).map(({parent}) => parent);
  const older = reviewed.filter(feed => later.db.getOrThrow('Feed', feed).pubTime < recent);
  expect(reviewed.length).toBeGreaterThanOrEqual(9);
  expect(new Set(older).size).toBeGreaterThan(reviewed.length / 2);
  const pairs = later.db.find('Review').map(({parent, creator}) => `${parent} ${creator}`);
  expect(new Set(pairs).size).toBe(pairs.length);
});

test('for months no text of a pupil is repeated, and each term has its stars', () => {
  const begin = Date.parse('2026-03-11T18:00:00');
  const first = start(begin);
  const known = new Set(first.db.find('Article').map(({objectId}) => objectId));
  const stars = ({db}: Backend) =>
    (['Star', 'SchoolStar'] as const).map(name => db.find(name, {curStar: true}).map(({termCnt}) => termCnt));
  const [[person], [school]] = stars(first);
  first.close();
  for (let day = 10; day < 130; day += 10) start(begin + day * DAY).close();
  const last = start(begin + 130 * DAY);
  expect(stars(last)).toEqual([[person + 4], [school + 4]]);

  const written = last.db.find('Article', ({objectId, title}) => title !== '' && !known.has(objectId));
  for (const [journal, least] of [
    ['周记：', 40],
    ['关灯以后：', 60],
    ['早晨三行', 110],
  ] as const) {
    expect(written.filter(({title}) => title.includes(journal)).length).toBeGreaterThan(least);
  }
  const texts = written.map(({content}) => content.replace(/<[^>]+>/g, ''));
  expect(texts.filter((text, index) => texts.indexOf(text) !== index)).toEqual([]);
});
