import {action, type Thunk} from '@/packages/common/actions';
import {inTime} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import {accountOf, isHere} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {closeRealtimeClient as closeClient, initMessageClient} from '../api/RealtimeClientApi';
import {
  checkLine,
  hangUpLine,
  type IMClient,
  isOnLine,
  isOpening,
  newsOf,
  pauseLine,
  type RemoteConversation,
  type RemoteMessage,
  resumeLine,
} from '../api/realtimeLibrary';
import {IMClientStatus} from '../MessengerConstants';
import {messengerClient} from '../selectors/conversations';
import {type Load, loadAtStart} from './loading';
import {receiveMessage} from './receiving';
import {settleUnread} from './unread';

let held: {userId: string; client: IMClient} | undefined;
let coming: Coming | undefined;
let later: ReturnType<typeof setTimeout> | undefined;
/** The application is in the background: a line that only now comes to life has to wait. */
let isAway = false;

interface Coming {
  userId: string;
  client: Promise<IMClient | undefined>;
}

/** Whether the client that stands is that of the signed-in user; whoever was away meanwhile begins anew. */
const isHeld = (state: RootState) =>
  held !== undefined && held.userId === accountOf(state) && held.client === messengerClient(state);

/** The client that stands, if any. */
export const heldClient = () => held?.client;

/** The signed-in user's client; whoever asks while one is being made waits for that one. */
export const clientOfUser = (): Thunk<Promise<IMClient | undefined>> => (dispatch, getState) => {
  const userId = accountOf(getState());
  if (!userId) return Promise.resolve(undefined);
  if (isHeld(getState())) return Promise.resolve(held?.client);
  if (coming?.userId === userId) return coming.client;
  end();
  const own: Coming = {userId, client: dispatch(openLine(userId, () => coming === own))};
  coming = own;
  return own.client;
};

/** Whoever only waits for news asks for nothing: without this he would wait in vain. */
const AGAIN = 15_000;

const openLine =
  (userId: string, isWanted: () => boolean): Thunk<Promise<IMClient | undefined>> =>
  async (dispatch, getState) => {
    const client = await initMessageClient({userId});
    const isOurs = isWanted();
    if (isOurs) coming = undefined;
    if (!client) {
      if (isOurs) later = setTimeout(() => !isAway && dispatch(clientOfUser()), AGAIN);
      return undefined;
    }
    // who signed out meanwhile gets nothing any more
    if (!isOurs || accountOf(getState()) !== userId) {
      close(client);
      return undefined;
    }
    console.debug('调用了initMessenger');
    held = {userId, client};
    dispatch(action('INIT_MESSENGER', {client}));
    dispatch(listen(client, userId));
    if (isAway) pauseLine(client);
    return client;
  };

/** Files what the line tells, for as long as the user whose line it is is signed in. */
const listen =
  (client: IMClient, userId: string): Thunk<void> =>
  (dispatch, getState) => {
    const on = (event: string, hear: (...told: any[]) => void) =>
      client.on(event, (...told) => {
        if (held?.client === client && accountOf(getState()) === userId) hear(...told);
      });
    const news = newsOf(client);
    const settle = () => {
      // an open chat isn't read while nobody looks
      if (!isAway && held?.client === client && isHeld(getState())) dispatch(settleUnread(client));
    };
    news.onUnread = settle;
    settle();
    let isLoaded = false;
    const load = async () => {
      if (isLoaded) return;
      isLoaded = await dispatch(inTime(loadAtStart(client, userId)));
      settle();
    };
    load();
    const tell = (status: number, words: string) => () => {
      console.debug(words);
      dispatch(action('ON_UPDATE_IMCLIENTSTAUS', {status}));
    };
    on('message', (message: RemoteMessage, conversation: RemoteConversation) => {
      dispatch(receiveMessage(message, conversation));
      settle();
      dispatch(changed());
    });
    on('disconnect', tell(IMClientStatus.DISCONNECT, '服务器连接已断开'));
    on('offline', () => {
      tell(IMClientStatus.OFFLINE, '离线（网络连接已断开）')();
      // in a browser the library pauses by itself; another one comes with the network
      if (isOpening(client)) end();
    });
    on('online', tell(IMClientStatus.ONLINE, '已恢复在线'));
    on('reconnect', () => {
      tell(IMClientStatus.RECONNECT, '与服务端连接恢复')();
      news.begin();
      settle();
      load();
    });
    on('schedule', (attempt: number, delay: number) => console.debug(`${delay}ms 后进行第${attempt + 1}次重连`));
    on('retry', (attempt: number) => console.debug(`正在进行第${attempt + 1}次重连`));
    // the service has forgotten the session, or ended it: only a new client helps
    for (const event of ['reconnecterror', 'close']) {
      on(event, () => {
        end();
        dispatch(clientOfUser());
      });
    }
  };

/** Closing a silent line fails, and the next break, or the library in a browser, would bring its session back. */
function close(client: IMClient): Promise<void> {
  return closeClient({client}).catch(error => {
    console.debug((error as Error)?.message);
    return hangUpLine(client);
  });
}

function end(): Promise<void> | undefined {
  const client = held?.client;
  held = undefined;
  coming = undefined;
  clearTimeout(later);
  return client && close(client);
}

/** Opens the line of the signed-in user, unless it stands. */
export const initMessenger =
  (_params: {isFromRegister?: boolean} = {}): Thunk<Promise<void>> =>
  async dispatch => {
    await dispatch(clientOfUser());
  };

/** Whoever was signed in hears nothing any more, whatever the service says. */
export const closeRealtimeClient = (): Thunk<Promise<void> | undefined> => dispatch => {
  const closing = end();
  if (!closing) return undefined;
  dispatch(action('CLOSE_MESSENGER_CLIENT', undefined));
  return closing;
};

/** Nobody looks: an open chat mustn't count what comes in as read. */
export function pauseMessenger() {
  isAway = true;
  if (!held) return;
  if (isOpening(held.client)) end();
  else pauseLine(held.client);
}

/** Somebody looks again, or the network is another one. */
export const resumeMessenger = (): Thunk<void> => (dispatch, getState) => {
  isAway = false;
  // the line of somebody who signed out without a network stays away
  if (!held || !isHeld(getState())) {
    dispatch(initMessenger());
    return;
  }
  resumeLine(held.client);
  checkLine(held.client);
};

const PATIENCE = 5000;

/** The user's client, once it can send; a line that is coming back gets a few seconds. */
export const clientOnLine = (): Thunk<Promise<IMClient | undefined>> => async (dispatch, getState) => {
  const begun = {state: getState(), getState};
  const client = await dispatch(clientOfUser());
  if (!client || (await isOnLine(client, PATIENCE))) return client;
  // the line of the next person isn't his
  if (!isHere(begun)) return undefined;
  // where the service has forgotten the session, another one takes its place
  const next = await dispatch(clientOfUser());
  return next === client ? undefined : next;
};

/** The line and whose it is. Without one it fails. */
export const lineOf = (): Thunk<Promise<Load>> => async (dispatch, getState) => {
  const client = await dispatch(clientOnLine());
  const activeUser = accountOf(getState());
  if (!client || client.id !== activeUser) throw {info: 'no client'};
  return {client, activeUser};
};
