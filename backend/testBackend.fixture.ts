import {act} from 'react';
import {initLibrary, library} from '@/packages/common/cloud/library';
import {conversationTypes} from '@/packages/common/contract/messaging';
import type {LinkSegment} from '@/packages/common/contract/shapes';
import type {Backend, BackendOptions} from './backend';
import type {PlannedAnswer} from './control';
import type {Row} from './database';
import {idFromName} from './ids';
import {inProcessTransport} from './inProcess';
import {sortNewestFirst} from './paging';
import {openSession} from './people/sessions';
import {conversationsOf, messagesIn} from './realtime/conversations';

interface Notice {
  _lctype: number;
  _lctext: string;
  _lcattrs: {type?: string; notificationType?: number; attrs: {notifyLink: LinkSegment[]; [name: string]: unknown}};
}

/** Creates a backend and connects the client library to it, in the same process. Nobody is signed in. */
export async function createTestBackend(options?: BackendOptions): Promise<Backend> {
  // imported here, because tests that only use `settle` or `until` don't need the backend
  const {createBackend} = await import('./backend');
  const backend = createBackend({quiet: true, ...options});
  initLibrary({appId: 'app', appKey: 'key', serverURL: 'http://backend.test'}, inProcessTransport(backend));
  await (await library()).User.logOut();
  return backend;
}

/** A user's notices as clients get them, oldest first, without announcements. */
export function noticesOf({db}: Backend, user: string): {conversation: Row<'_Conversation'>; content: Notice}[] {
  const conversations = conversationsOf(db, user).filter(
    ({convType, sys}) => convType !== conversationTypes.CONV_NORMAL && !sys,
  );
  const messages = conversations.flatMap(conversation =>
    messagesIn(db, conversation.objectId).map(({createdAt, data}) => ({
      createdAt,
      notice: {conversation, content: JSON.parse(data)},
    })),
  );
  return sortNewestFirst(messages)
    .reverse()
    .map(({notice}) => notice);
}

export const signIn = async ({db}: Backend, nickname: string) =>
  (await library()).User.become(openSession(db, idFromName(nickname)));

/**
 * Waits until all calls and renderings that have begun are finished, which takes only a few turns of the event loop.
 * Also waits `time` milliseconds, for timers.
 */
export async function settle(time = 10) {
  const turns = Array(5).fill(0);
  for (const pause of [...turns, time, ...turns]) await act(() => new Promise(resolve => setTimeout(resolve, pause)));
}

/**
 * Calls `press` while the clock stands still: its presses count as a double tap, even on a slow machine. Then waits until
 * the next press counts as a new one.
 */
export async function asDoubleTap(press: () => Promise<unknown>) {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  await press();
  clock.mockRestore();
  await settle(500);
}

/** Waits until `holds` returns true, for example for a save or a connection. */
export async function until(holds: () => unknown, what = `${holds}`) {
  for (const end = Date.now() + 20_000; !holds(); await settle()) {
    if (Date.now() > end) throw new Error(`Timed out while waiting for: ${what}`);
  }
}

/** Holds back the response to a call until the returned function is called, which also waits for `settle`. */
export function delayResponse({control}: Backend, planned: PlannedAnswer) {
  let release = () => {};
  const released = new Promise<void>(resolve => (release = resolve));
  control.answer({times: 1, ...planned, until: released});
  return () => {
    release();
    return settle();
  };
}

/** The error code of a call, or "no refusal". */
export const refusalCode = (call: Promise<unknown>) =>
  call.then(
    () => 'no refusal',
    error => error.code,
  );
