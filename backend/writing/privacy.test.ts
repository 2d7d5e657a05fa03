/** @jest-environment node */
import {type Backend, createBackend} from '../backend';
import {FUNCTIONS, run, sample} from '../door/everyFunction.fixture';
import {handIn} from '../groups/homework';
import {idOf} from '../ids';
import {createUser} from '../people/accounts';
import {openSession} from '../people/sessions';
import {makeSmsCode} from '../people/smsCodes';
import {chatOf, post} from '../realtime/conversations';
import {feedId} from '../situations/articles';
import {groupId} from '../situations/groups';
import {saveDraft} from './texts';

const AUTHOR = idOf('林小满');
const TEACHER = idOf('沈砚秋');

const CLASS = groupId('初中2班', '纸鹤中学');

/** A private article with all that can hang on one, handed in to a class and filed in each of its sets. */
function write({db}: Backend) {
  const now = new Date().toISOString();
  const held = db.need('Feed', feedId('被窝里的灯'));
  const {objectId: feed} = db.create('Feed', {
    ...held,
    objectId: 'diary',
    title: '新的日记',
    createdAt: now,
    pubTime: now,
    subCategory: 'homework',
    homeworkOwners: [CLASS],
  });
  const group = db.need('Group', CLASS);
  const sets = db.find('Corpus', {group: CLASS}).map(({inbox}) => inbox);
  for (const inbox of [undefined, ...sets]) handIn(db, db.need('Feed', feed), group, inbox);
  const said = {creator: AUTHOR, text: '悄悄话', abstract: '悄悄话', atUsers: [], parentId: feed, rootId: feed};
  db.create('Comment', {...said, objectId: 'whisper', parentType: 'feed', rootType: 'feed'});
  for (const {objectId: user} of db.find('_User')) {
    db.create('Like', {parent: feed, user});
    db.create('Like', {parent: 'whisper', user});
  }
  db.create('FeedFav', {feed, user: AUTHOR});
  const review = {parent: feed, creator: TEACHER, article: held.article, score: 5, atUsers: [], pubTime: now};
  db.create('Like', {parent: db.create('Review', review).objectId, user: AUTHOR});
  db.create('LikeDetail', {feed, sender: TEACHER, receiver: AUTHOR, gift: 'dog', likeDegree: 50});
  const entry = {type: 'postFeed', inboxType: 'timeline', owner: AUTHOR, source: AUTHOR, content: feed};
  db.create('Status', {...entry, messageId: 999});
}

const OPEN = [feedId('外婆的秤'), groupId('纸鹤中学'), CLASS, groupId('成长习作')];
const HIDDEN = ['diary', 'whisper'];

test.each([undefined, '许多多'])('a private article changes nothing that %s reads', async nickname => {
  const without = createBackend({quiet: true});
  const me = nickname && openSession(without.db, idOf(nickname));
  // the account that stands for anonymous authors is made when one is first shown
  await run(without, 'wexaFetchFindRankAchvData', {});
  const copy = () => {
    const backend = createBackend({quiet: true, situation: 'empty'});
    backend.db.load(JSON.parse(JSON.stringify(without.db.dump())));
    return backend;
  };
  const [tried, withDiary] = [copy(), copy()];
  write(withDiary);
  let isWriting = false;
  tried.db.onChange(() => {
    isWriting = true;
  });
  let compared = 0;
  for (const {func, params} of FUNCTIONS) {
    isWriting = false;
    for (const id of [...OPEN, ...HIDDEN]) {
      const sent = sample(params, {userId: AUTHOR, id, isShort: true});
      await run(tried, func, sent, me);
      if (isWriting) continue;
      const answer = await run(withDiary, func, sent, me);
      if (answer.status !== 200 && HIDDEN.includes(id)) continue;
      expect({func, id, ...answer}).toEqual({func, id, ...(await run(without, func, sent, me))});
      compared += 1;
    }
  }
  expect(compared).toBeGreaterThan(FUNCTIONS.length);
});

test('what pupils are called in their class, nobody outside learns', async () => {
  const backend = createBackend({quiet: true});
  const {db} = backend;
  const NAME = '林真真';
  const member = db.first('GroupMember', {group: CLASS, user: AUTHOR})!;
  db.update('GroupMember', member.objectId, {penName: NAME});
  const tellers = async (token?: string) => {
    const told = new Set<string>();
    for (const {func, params} of FUNCTIONS) {
      const answer = await run(backend, func, sample(params, {userId: AUTHOR, id: CLASS, isShort: true}), token);
      if (JSON.stringify(answer).includes(NAME)) told.add(func);
    }
    return [...told];
  };
  expect(await tellers()).toEqual([]);
  expect(await tellers(openSession(db, idOf('陆听潮')))).toEqual([]);
  expect(await tellers(openSession(db, idOf('唐果')))).toContain('wexaGetGroupMembers');
});

test('no function tells strangers or newcomers anybody’s number, code, chat, draft or wallet', async () => {
  const backend = createBackend({quiet: true});
  const {db} = backend;
  const DRAFT = '还没写完的日记';
  const SAID = '只对老师说';
  const MONEY = 7654321;
  const {text} = saveDraft(db, feedId('外婆的秤'), {creator: AUTHOR, abstract: DRAFT, content: DRAFT});
  const chat = chatOf(db, [AUTHOR, TEACHER]);
  const message = post(db, chat, {from: AUTHOR, content: SAID});
  const paid = db.create('WalletRecord', {user: AUTHOR, amount: MONEY, links: []});
  makeSmsCode(db, db.need('_User', AUTHOR).mobilePhoneNumber!);
  const secrets = [
    ...[DRAFT, SAID, String(MONEY)],
    ...db.find('_User').flatMap(({mobilePhoneNumber, email}) => [mobilePhoneNumber, email]),
    ...[...db.find('UserDetail'), ...db.find('Group')].map(({inviteCode}) => inviteCode),
    ...db.find('SmsCode').map(({code}) => `"${code}"`),
  ].filter(secret => secret !== undefined);
  const ids = [AUTHOR, feedId('外婆的秤'), CLASS, ...[text, chat, message, paid].map(({objectId}) => objectId)];

  const toldTo = async (token?: string) => {
    const told = new Set<string>();
    for (const {func, params} of FUNCTIONS) {
      for (const sent of ids.flatMap(id =>
        [true, false].map(isShort => sample(params, {userId: AUTHOR, id, isShort})),
      )) {
        const answer = JSON.stringify(await run(backend, func, sent, token));
        for (const secret of secrets) if (answer.includes(secret)) told.add(secret);
      }
    }
    return [...told];
  };
  expect(await toldTo()).toEqual([]);
  expect(await toldTo(openSession(db, createUser(db, {username: 'newcomer'}).objectId))).toEqual([]);
  const {mobilePhoneNumber} = db.need('_User', AUTHOR);
  expect(await toldTo(openSession(db, AUTHOR))).toEqual(
    expect.arrayContaining([DRAFT, String(MONEY), mobilePhoneNumber]),
  );
});
