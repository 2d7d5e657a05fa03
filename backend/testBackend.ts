import {act} from 'react';
import {initLibrary, library} from '@/packages/common/cloud/library';
import {conversationTypes} from '@/packages/common/contract/messaging';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Backend, BackendOptions} from './backend';
import type {PlannedAnswer} from './control';
import type {Row} from './database';
import {idOf} from './ids';
import {inProcess} from './inProcess';
import {newestFirst} from './paging';
import {openSession} from './people/sessions';
import {conversationsOf, messagesIn} from './realtime/conversations';

interface Notice {
  _lctype: number;
  _lctext: string;
  _lcattrs: {type?: string; notificationType?: number; attrs: {notifyLink: LinkSegment[]; [told: string]: unknown}};
}

/** A fresh backend that the client library speaks to in this process; nobody is signed in. */
export async function testBackend(options?: BackendOptions): Promise<Backend> {
  // a test that only waits needs none of it
  const {createBackend} = await import('./backend');
  const backend = createBackend({quiet: true, ...options});
  initLibrary({appId: 'app', appKey: 'key', serverURL: 'http://backend.test'}, inProcess(backend));
  await (await library()).User.logOut();
  return backend;
}

/** What notices told somebody, the oldest first, as clients get it; announcements are left out. */
export function noticesOf({db}: Backend, user: string): {conversation: Row<'_Conversation'>; content: Notice}[] {
  const held = conversationsOf(db, user).filter(
    ({convType, sys}) => convType !== conversationTypes.CONV_NORMAL && !sys,
  );
  const messages = held.flatMap(conversation =>
    messagesIn(db, conversation.objectId).map(({createdAt, data}) => ({
      createdAt,
      told: {conversation, content: JSON.parse(data)},
    })),
  );
  return newestFirst(messages)
    .reverse()
    .map(({told}) => told);
}

/** Signs in a person of the situation. */
export const signIn = async ({db}: Backend, nickname: string) =>
  (await library()).User.become(openSession(db, idOf(nickname)));

/**
 * Lets all that is under way come to its end: in one process calls, drawing, and what follows from them need only turns
 * of the event loop, however slow it is. `time` passes as well, for what waits by the clock.
 */
export async function settle(time = 10) {
  const turns = Array(5).fill(0);
  for (const pause of [...turns, time, ...turns]) await act(() => new Promise(resolve => setTimeout(resolve, pause)));
}

/** Waits for what has a time of its own, such as a save or a connection. */
export async function until(holds: () => unknown, what = `${holds}`) {
  for (const end = Date.now() + 20_000; !holds(); await settle()) {
    if (Date.now() > end) throw new Error(`It never came true: ${what}`);
  }
}

/** Plans an answer that comes when the returned function is called, which waits for what follows. */
export function holdBack({control}: Backend, planned: PlannedAnswer) {
  let letGo = () => {};
  const released = new Promise<void>(resolve => (letGo = resolve));
  control.answer({times: 1, ...planned, until: released});
  return () => {
    letGo();
    return settle();
  };
}

/** The code with which a call is refused. */
export const refusal = (call: Promise<unknown>) =>
  call.then(
    () => 'no refusal',
    error => error.code,
  );
