/** @jest-environment node */
import {createBackend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {inProcessTransport} from '@/backend/inProcess';
import {openSession} from '@/backend/people/sessions';
import {createPerson} from '@/backend/seeds/people';
import {bundleApp} from './bundle.fixture';
import {WritingChecker} from './checker.fixture';
import type {World} from './device.fixture';
import {testRounds} from './rounds.fixture';
import {seededRandom} from './time.fixture';
import {Writer} from './writer.fixture';

/*
 * Random test: one author with two devices, and several windows in the browser. The connection is bad, and the app may
 * end at any moment. To run more rounds, or to see the log of a failed one:
 *   ROUNDS=5000 npx jest app/store/writing
 *   SEED=14 ROUNDS=1 npx jest app/store/writing
 */
const STEPS = 25;
const ME = idFromName('林小满');
const GUEST = '许多多';

/** Returns the first fault with a log of all steps. */
async function round(seed: number, start: World['start']): Promise<string | undefined> {
  const backend = createBackend({seed: 'empty', quiet: true});
  createPerson(backend.db, {nickname: GUEST, phone: '13800000002', gender: 1});
  const checker = new WritingChecker(backend, ME);
  const random = seededRandom(seed);
  const newSession = (isGuest = false) => openSession(backend.db, isGuest ? idFromName(GUEST) : ME);
  const {tell, look, ended, opens} = checker;
  /** Drafts per page of the list. 0 leaves the usual number, with which all drafts fit on one page. */
  const limit = Math.floor(seed / 2) % 4;
  const checkedBackend: typeof backend = {
    ...backend,
    async request(given) {
      const isCut = limit && given.path.endsWith('/wexaGetAllDrafts');
      const request = isCut ? {...given, body: JSON.stringify({...JSON.parse(String(given.body)), limit})} : given;
      const answer = await backend.request(request);
      checker.checkSavedFeed(request, String(answer.body));
      return answer;
    },
  };
  const world: World = {start, backend: checkedBackend, random, tell, look, ended, opens, trouble: 0};

  // an article that is already published
  const text = checker.newText();
  const published = {
    feedType: 'article',
    operType: 'create',
    title: '周记',
    abstract: '',
    cover: '',
    wordCount: text,
    category: 'originalFeed',
    postType: 'direct',
    isDraft: false,
    isGlobal: false,
  };
  const answer = await inProcessTransport(checkedBackend).request('http://backend.test/1.1/functions/wexaPostFeed', {
    method: 'POST',
    headers: {'x-lc-session': newSession()},
    data: {...published, content: checker.newWord(text), tags: [], ctrbTags: []},
  });
  if (!answer.ok) throw new Error(JSON.stringify(answer.data));
  look();

  const writer = new Writer(world, checker, newSession, seed % 2 === 0);
  await writer.begin();
  world.trouble = random() * 0.5;
  for (let step = 0; step < STEPS && !checker.fault; step += 1) {
    await writer.step();
    checker.checkEverywhere(writer.devices);
  }
  if (!checker.fault) await writer.checkAtEnd();
  return checker.fault && `Seed ${seed}: ${checker.fault}\n${checker.log.join('\n')}`;
}

testRounds('no text is lost, duplicated or replaced by an older version, whatever fails', {
  rounds: 20,
  timePerRound: 2000,
  prepare: () => bundleApp(),
  round,
});
