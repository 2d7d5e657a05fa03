/** @jest-environment node */
import {createBackend} from '@/backend/backend';
import {idOf} from '@/backend/ids';
import {inProcess} from '@/backend/inProcess';
import {openSession} from '@/backend/people/sessions';
import {person} from '@/backend/situations/people';
import {bundled} from './bundle.fixture';
import type {World} from './device.fixture';
import {Judge} from './judge.fixture';
import {testRounds} from './rounds.fixture';
import {randomOf} from './time.fixture';
import {Writer} from './writer.fixture';

/*
 * One writer on two devices, in the browser with several windows, a bad line, and ends at any moment. More rounds, or the
 * story of one:
 *   ROUNDS=5000 npx jest app/store/writing
 *   SEED=14 ROUNDS=1 npx jest app/store/writing
 */
const STEPS = 25;
const ME = idOf('林小满');
const GUEST = '许多多';

/** Answers what went wrong, with the story. */
async function round(seed: number, start: World['start']): Promise<string | undefined> {
  const backend = createBackend({situation: 'empty', quiet: true});
  person(backend.db, {nickname: GUEST, phone: '13800000002', gender: 1});
  const judge = new Judge(backend, ME);
  const random = randomOf(seed);
  const newSession = (isGuest = false) => openSession(backend.db, isGuest ? idOf(GUEST) : ME);
  const {tell, look, ended, opens} = judge;
  /** Of drafts; without one they fit on a page. */
  const limit = Math.floor(seed / 2) % 4;
  const heard: typeof backend = {
    ...backend,
    async request(given) {
      const isCut = limit && given.path.endsWith('/wexaGetAllDrafts');
      const request = isCut ? {...given, body: JSON.stringify({...JSON.parse(String(given.body)), limit})} : given;
      const answer = await backend.request(request);
      judge.heard(request, String(answer.body));
      return answer;
    },
  };
  const world: World = {start, backend: heard, random, tell, look, ended, opens, trouble: 0};

  // an article that stands already
  const text = judge.newText();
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
  const answer = await inProcess(heard).request('http://backend.test/1.1/functions/wexaPostFeed', {
    method: 'POST',
    headers: {'x-lc-session': newSession()},
    data: {...published, content: judge.newWord(text), tags: [], ctrbTags: []},
  });
  if (!answer.ok) throw new Error(JSON.stringify(answer.data));
  look();

  const writer = new Writer(world, judge, newSession, seed % 2 === 0);
  await writer.begin();
  world.trouble = random() * 0.5;
  for (let step = 0; step < STEPS && !judge.fault; step += 1) {
    await writer.step();
    judge.lookEverywhere(writer.devices);
  }
  if (!judge.fault) await writer.lookAtEnd();
  return judge.fault && `Seed ${seed}: ${judge.fault}\n${judge.story.join('\n')}`;
}

testRounds('whatever happens, no word is lost, no text stands twice, and none goes back to an older one', {
  rounds: 20,
  patience: 2000,
  prepare: () => bundled(),
  round,
});
