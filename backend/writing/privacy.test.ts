/** @jest-environment node */
import {type Backend, createBackend} from '../backend';
import {handIn} from '../groups/homework';
import {idFromName} from '../ids';
import {createUser} from '../people/accounts';
import {openSession} from '../people/sessions';
import {balanceOf} from '../people/wallet';
import {findOrCreateChat, postMessage, textMessage} from '../realtime/conversations';
import {feedId} from '../seeds/articles';
import {groupId} from '../seeds/groups';
import {callFunction, FUNCTIONS, sampleValue} from '../validation/everyFunction.fixture';
import {shownAuthor} from './access';
import {saveDraft, saveDraftText} from './texts';

const AUTHOR = idFromName('林小满');
const TEACHER = idFromName('沈砚秋');

const CLASS = groupId('初中2班', '纸鹤中学');

/** Creates a private article with reactions, handed in to a class and to each of its sets of homework. */
function createDiary({db}: Backend) {
  const now = new Date().toISOString();
  const existing = db.getOrThrow('Feed', feedId('被窝里的灯'));
  const {objectId: feed} = db.create('Feed', {
    ...existing,
    objectId: 'diary',
    title: '新的日记',
    createdAt: now,
    pubTime: now,
    subCategory: 'homework',
    homeworkOwners: [CLASS],
  });
  const group = db.getOrThrow('Group', CLASS);
  const sets = db.find('Corpus', {group: CLASS}).map(({inbox}) => inbox);
  for (const inbox of [undefined, ...sets]) handIn(db, db.getOrThrow('Feed', feed), group, inbox);
  const said = {creator: AUTHOR, text: '悄悄话', abstract: '悄悄话', atUsers: [], parentId: feed, rootId: feed};
  db.create('Comment', {...said, objectId: 'whisper', parentType: 'feed', rootType: 'feed'});
  for (const {objectId: user} of db.find('_User')) {
    db.create('Like', {parent: feed, user});
    db.create('Like', {parent: 'whisper', user});
  }
  db.create('FeedFav', {feed, user: AUTHOR});
  const review = {parent: feed, creator: TEACHER, article: existing.article, score: 5, atUsers: [], pubTime: now};
  db.create('Like', {parent: db.create('Review', review).objectId, user: AUTHOR});
  db.create('LikeDetail', {feed, sender: TEACHER, receiver: AUTHOR, gift: 'dog', likeDegree: 50});
  const entry = {type: 'postFeed', inboxType: 'timeline', owner: AUTHOR, source: AUTHOR, content: feed};
  db.create('Status', {...entry, messageId: 999});
}

const OPEN = [feedId('外婆的秤'), groupId('纸鹤中学'), CLASS, groupId('成长习作')];
const HIDDEN = ['diary', 'whisper'];

/** These functions tell the members of a class who has written private articles, but reveal nothing of the articles. */
const WRITER_LISTS = [
  'wexaFetchCorpusInfo',
  'wexaFetchCorpusesByParentId',
  'wexaFetchTopicCorpusUserDatas',
  'wexaFetchWeeklyCorpusStatDatas',
  'wexaFetchWeeklyCorpusUserDatas',
];

test.each([undefined, '许多多'])(
  'a private article changes nothing that other users read (signed in: %s)',
  async nickname => {
    const without = createBackend({quiet: true});
    const me = nickname && openSession(without.db, idFromName(nickname));
    // creates the placeholder for anonymous authors, which otherwise only appears with the first anonymous article
    shownAuthor(without, without.db.getOrThrow('Feed', feedId('我没有考上，但是我想说说那个夏天')));
    const copy = () => {
      const backend = createBackend({quiet: true, seed: 'empty'});
      backend.db.load(JSON.parse(JSON.stringify(without.db.dump())));
      return backend;
    };
    const [tried, withDiary] = [copy(), copy()];
    createDiary(withDiary);
    let isWriting = false;
    tried.db.onChange(() => {
      isWriting = true;
    });
    let compared = 0;
    for (const {func, params} of FUNCTIONS) {
      isWriting = false;
      for (const id of [...OPEN, ...HIDDEN]) {
        const sent = sampleValue(params, {userId: AUTHOR, id, withoutOptional: true});
        await callFunction(tried, func, sent, me);
        if (isWriting) continue;
        const answer = await callFunction(withDiary, func, sent, me);
        if (answer.status !== 200 && HIDDEN.includes(id)) continue;
        compared += 1;
        if (me && WRITER_LISTS.includes(func)) {
          expect(JSON.stringify(answer)).not.toMatch(/diary|新的日记/);
          continue;
        }
        expect({func, id, ...answer}).toEqual({func, id, ...(await callFunction(without, func, sent, me))});
      }
    }
    expect(compared).toBeGreaterThan(FUNCTIONS.length);
  },
);

test('the names of students in their class are only returned to its members', async () => {
  const backend = createBackend({quiet: true});
  const {db} = backend;
  const NAME = '林真真';
  const member = db.first('GroupMember', {group: CLASS, user: AUTHOR})!;
  db.update('GroupMember', member.objectId, {penName: NAME});
  const revealingFunctions = async (token?: string) => {
    const told = new Set<string>();
    for (const {func, params} of FUNCTIONS) {
      const answer = await callFunction(
        backend,
        func,
        sampleValue(params, {userId: AUTHOR, id: CLASS, withoutOptional: true}),
        token,
      );
      if (JSON.stringify(answer).includes(NAME)) told.add(func);
    }
    return [...told];
  };
  expect(await revealingFunctions()).toEqual([]);
  expect(await revealingFunctions(openSession(db, idFromName('陆听潮')))).toEqual([]);
  expect(await revealingFunctions(openSession(db, idFromName('唐果')))).toContain('wexaGetGroupMembers');
});

/** Creates private data of one student, each with a text that occurs nowhere else. */
function createSecrets({db}: Backend) {
  const author = db.getOrThrow('_User', AUTHOR);
  const secrets = {
    number: author.mobilePhoneNumber!,
    mail: 'xiaoman@example.org',
    code: '907318',
    'invite code': db.getOrThrow('UserDetail', author.detail).inviteCode!,
    'class code': db.getOrThrow('Group', CLASS).inviteCode!,
    chat: '只说给你一个人听',
    draft: '还没有写完的一页',
    payments: '藏在枕头下面的压岁钱',
    balance: '98765432',
  };
  db.update('_User', AUTHOR, {email: secrets.mail});
  const expires = new Date(Date.now() + 600_000).toISOString();
  db.create('SmsCode', {phone: secrets.number, code: secrets.code, expires});
  const chat = findOrCreateChat(db, [AUTHOR, TEACHER]);
  postMessage(db, chat, {from: AUTHOR, content: textMessage(author, secrets.chat)});
  const text = {title: secrets.draft, abstract: secrets.draft, content: secrets.draft, creator: AUTHOR};
  const {article, articles, ...unpublished} = db.getOrThrow('Feed', feedId('被窝里的灯'));
  const {objectId: feed} = db.create('Feed', {
    ...unpublished,
    ...text,
    objectId: 'begun',
    privacy: false,
    articles: [],
  });
  for (const content of [feed, feedId('外婆的秤')]) saveDraft(db, content, text);
  const review = {creator: AUTHOR, draft: saveDraftText(db, undefined, text).objectId, score: 5, atUsers: []};
  db.create('Review', {...review, parent: feedId('第十七路公交车'), pubTime: expires});
  const amount = Number(secrets.balance) - balanceOf(db, AUTHOR);
  db.create('WalletRecord', {user: AUTHOR, amount, links: [{text: secrets.payments}]});
  return {secrets, ids: [AUTHOR, chat.objectId, feed, feedId('外婆的秤'), feedId('第十七路公交车'), CLASS]};
}

test('no function returns the private data of a user to visitors and new accounts', async () => {
  const backend = createBackend({quiet: true});
  const {secrets, ids} = createSecrets(backend);
  const revealingFunctions = async (token?: string) => {
    const told: Record<string, string[]> = {};
    for (const {func, params} of FUNCTIONS) {
      for (const id of ids) {
        const about = {userId: AUTHOR, id, text: '林小满'};
        const whole = {...(sampleValue(params, about) as object), page: 0, limit: 100};
        for (const sent of [sampleValue(params, {...about, withoutOptional: true}), whole]) {
          const answer = JSON.stringify(await callFunction(backend, func, sent, token));
          for (const [kind, sign] of Object.entries(secrets)) {
            if (answer.includes(sign)) told[kind] = [...(told[kind] ?? []), func];
          }
        }
      }
    }
    return told;
  };
  expect(await revealingFunctions()).toEqual({});
  const newcomer = createUser(backend.db, {username: 'newcomer'});
  expect(await revealingFunctions(openSession(backend.db, newcomer.objectId))).toEqual({});
  const own = Object.keys(await revealingFunctions(openSession(backend.db, AUTHOR)));
  // no function returns SMS codes and chats, not even to their owner
  expect(own.sort()).toEqual(['balance', 'class code', 'draft', 'invite code', 'mail', 'number', 'payments']);
});
