/** @jest-environment node */
import {join} from 'node:path';
import {createBackend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {findOrCreateChat} from '@/backend/realtime/conversations';
import {suppressUnreadAfterRead} from '@/backend/realtime/realtimeServer.fixture';
import {createPerson} from '@/backend/seeds/people';
import {bundleApp} from '../writing/bundle.fixture';
import {testRounds} from '../writing/rounds.fixture';
import {advanceClock, pickRandom, seededRandom} from '../writing/time.fixture';
import type * as Application from './application.fixture';
import {MessagingChecker} from './checker.fixture';
import type {ChatWorld} from './device.fixture';
import {Person} from './people.fixture';

/*
 * Random test: two people with two devices each, and a teacher who writes to both. The connection is bad, and the app
 * may end at any moment. To run more rounds, or to see the log of a failed one:
 *   ROUNDS=2000 npx jest app/store/messaging
 *   SEED=14 ROUNDS=1 npx jest app/store/messaging
 * In the log, AP is the phone of the first person and BB the browser of the second; ·101 is the text of a message.
 */
const STEPS = 60;
const TEACHER = '沈砚秋';
const NAMES = ['林小满', '许多多'];

/** Returns the first fault with a log of all steps. */
async function round(seed: number, start: ChatWorld['start']): Promise<string | undefined> {
  const backend = createBackend({seed: 'empty', quiet: true});
  const {db, control, realtime} = backend;
  if (seed % 2) suppressUnreadAfterRead(realtime);
  createPerson(db, {nickname: NAMES[1], phone: '13800000002', gender: 1});
  createPerson(db, {nickname: TEACHER, phone: '13800000003', gender: 0});
  const checker = new MessagingChecker(backend);
  const random = seededRandom(seed);
  const world: ChatWorld = {start, backend, random, trouble: 0, tell: checker.tell};
  const both = findOrCreateChat(db, NAMES.map(idFromName)).objectId;
  const people = NAMES.map((name, index) => {
    const withTeacher = findOrCreateChat(db, [name, TEACHER].map(idFromName)).objectId;
    const newSession = () => openSession(db, idFromName(name));
    return new Person(idFromName(name), 'AB'[index], world, checker, newSession, [both, withTeacher]);
  });
  let lessons = 0;
  const teach = () => {
    lessons += 1;
    const to = pickRandom(random, NAMES);
    checker.tell('', `the teacher sends ·${10 + lessons} to ${'AB'[NAMES.indexOf(to)]}`);
    control.message({from: TEACHER, to, text: `·${10 + lessons}`});
  };
  const look = () => {
    checker.checkReadMarks();
    for (const {devices, chats} of people) {
      for (const device of devices) for (const chat of chats) checker.checkChat(device, chat);
    }
  };

  for (const each of people) await each.begin();
  world.trouble = random() * 0.4;
  for (let step = 0; step < STEPS && !checker.fault; step += 1) {
    if (random() < 0.15) teach();
    await pickRandom(random, people).step();
    await advanceClock(pickRandom(random, [50, 300, 700, 1500, 3000, 8000]) * (0.5 + random()));
    for (const each of people) each.look();
    look();
  }
  if (checker.fault) return told(seed, checker);

  checker.tell('', 'from now on, the connection is good');
  world.trouble = 0;
  for (const each of people) await each.rest();
  // after many failed tries the library waits for minutes before the next one
  await advanceClock(600_000);
  look();
  for (const each of people) await each.sendRest();
  await advanceClock(5000);
  for (const {id, devices, chats} of people) checker.checkUnreadCounts(id, devices, chats);
  for (const each of people) await each.sayLast();
  teach();
  await advanceClock(5000);
  checker.checkService(people.flatMap(({chats}) => chats).filter((chat, place, all) => all.indexOf(chat) === place));
  for (const {id, devices, chats} of people) checker.checkUnreadCounts(id, devices, chats);
  look();
  for (const each of people) await each.checkAllChats();
  for (const {devices} of people) for (const {window} of devices) window?.end();
  return told(seed, checker);
}

const told = (seed: number, {fault, story}: MessagingChecker) => fault && `Seed ${seed}: ${fault}\n${story.join('\n')}`;

testRounds('messages arrive once and in order, and stay read, whatever happens to the app and the connection', {
  rounds: 5,
  timePerRound: 4000,
  prepare: () =>
    bundleApp<typeof Application>({
      entry: join(__dirname, 'application.fixture.ts'),
      real: /^packages\/messaging\//,
      packages: {'leancloud-realtime': 'leancloud-realtime/dist/realtime.browser.js'},
      globals: ['global'],
    }),
  round,
});
