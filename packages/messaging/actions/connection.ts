import {action, type Thunk} from '@/packages/common/actions';
import {whileSameUser} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import {accountIdOf, isSameUser} from '@/packages/common/slices';
import type {RootState} from '@/packages/common/state';
import {closeRealtimeClient as closeClient, initMessageClient} from '../api/RealtimeClientApi';
import {
  checkConnection,
  closeConnection,
  type IMClient,
  isDisconnected,
  isReconnecting,
  pauseConnection,
  type RemoteConversation,
  type RemoteMessage,
  resumeConnection,
  unreadTrackerOf,
  waitUntilConnected,
} from '../api/realtimeLibrary';
import {IMClientStatus} from '../MessengerConstants';
import {messengerClient} from '../selectors/conversations';
import {loadConversationLists, type UserConnection} from './loading';
import {receiveMessage} from './receiving';
import {syncUnreadCounts} from './unread';

let activeClient: {userId: string; client: IMClient} | undefined;
let openingClient: OpeningClient | undefined;
let retryTimer: ReturnType<typeof setTimeout> | undefined;
/** The app is in the background: a connection that opens now is paused at once. */
let isInBackground = false;

interface OpeningClient {
  userId: string;
  client: Promise<IMClient | undefined>;
}

/**
 * Whether `activeClient` belongs to the signed-in user. A sign-out removes the client from the store, so that even the
 * same user gets a new one at his next sign-in.
 */
const isClientCurrent = (state: RootState) =>
  activeClient !== undefined &&
  activeClient.userId === accountIdOf(state) &&
  activeClient.client === messengerClient(state);

export const currentClient = () => activeClient?.client;

/** Resolves with the signed-in user's client, and opens it if necessary. Simultaneous calls open only one client. */
export const getOrOpenClient = (): Thunk<Promise<IMClient | undefined>> => (dispatch, getState) => {
  const userId = accountIdOf(getState());
  if (!userId) return Promise.resolve(undefined);
  if (isClientCurrent(getState())) return Promise.resolve(activeClient?.client);
  if (openingClient?.userId === userId) return openingClient.client;
  closeActiveClient();
  const own: OpeningClient = {userId, client: dispatch(openConnection(userId, () => openingClient === own))};
  openingClient = own;
  return own.client;
};

/**
 * Milliseconds until the next try after a failure. Without this try, a user who only waits for messages would stay
 * disconnected.
 */
const RETRY_AFTER = 15_000;

const openConnection =
  (userId: string, isWanted: () => boolean): Thunk<Promise<IMClient | undefined>> =>
  async (dispatch, getState) => {
    const client = await initMessageClient({userId});
    const isOurs = isWanted();
    if (isOurs) openingClient = undefined;
    if (!client) {
      if (isOurs) retryTimer = setTimeout(() => !isInBackground && dispatch(getOrOpenClient()), RETRY_AFTER);
      return undefined;
    }
    // another client was requested, or the user has signed out meanwhile
    if (!isOurs || accountIdOf(getState()) !== userId) {
      close(client);
      return undefined;
    }
    console.debug('调用了initMessenger');
    activeClient = {userId, client};
    dispatch(action('INIT_MESSENGER', {client}));
    dispatch(listen(client, userId));
    if (isInBackground) pauseConnection(client);
    return client;
  };

/** Stores what a client receives, as long as its user is signed in. */
const listen =
  (client: IMClient, userId: string): Thunk<void> =>
  (dispatch, getState) => {
    const on = (event: string, hear: (...told: any[]) => void) =>
      client.on(event, (...told) => {
        if (activeClient?.client === client && accountIdOf(getState()) === userId) hear(...told);
      });
    const tracker = unreadTrackerOf(client);
    const syncUnread = () => {
      // new messages in an open chat must not count as read while the app is in the background or disconnected. Counts
      // can arrive just before the event "reconnect", whose handler calls this function again
      if (isInBackground || isDisconnected(client)) return;
      if (activeClient?.client === client && isClientCurrent(getState())) dispatch(syncUnreadCounts(client));
    };
    tracker.onUnread = syncUnread;
    syncUnread();
    let isLoaded = false;
    const load = async () => {
      if (isLoaded) return;
      isLoaded = await dispatch(whileSameUser(loadConversationLists(client, userId)));
      syncUnread();
    };
    load();
    const setStatus = (status: number, words: string) => () => {
      console.debug(words);
      dispatch(action('ON_UPDATE_IMCLIENTSTAUS', {status}));
    };
    on('message', (message: RemoteMessage, conversation: RemoteConversation) => {
      dispatch(receiveMessage(message, conversation));
      syncUnread();
      dispatch(withCacheClear());
    });
    on('disconnect', setStatus(IMClientStatus.DISCONNECT, '服务器连接已断开'));
    on('offline', () => {
      setStatus(IMClientStatus.OFFLINE, '离线（网络连接已断开）')();
      // in browsers, the library pauses the connection when the network is lost. A pause during a reconnect breaks the
      // client (see `isReconnecting`), so the client is closed; when the network returns, a new one is opened
      if (isReconnecting(client)) closeActiveClient();
    });
    on('online', setStatus(IMClientStatus.ONLINE, '已恢复在线'));
    on('reconnect', () => {
      setStatus(IMClientStatus.RECONNECT, '与服务端连接恢复')();
      tracker.onReconnect();
      syncUnread();
      load();
    });
    on('schedule', (attempt: number, delay: number) => console.debug(`${delay}ms 后进行第${attempt + 1}次重连`));
    on('retry', (attempt: number) => console.debug(`正在进行第${attempt + 1}次重连`));
    // the service has forgotten or ended the session, so a new client is needed
    for (const event of ['reconnecterror', 'close']) {
      on(event, () => {
        closeActiveClient();
        dispatch(getOrOpenClient());
      });
    }
  };

/**
 * Closes a client. If the connection is dead, closing fails and the library would reopen the session later, so the
 * connection itself is ended.
 */
function close(client: IMClient): Promise<void> {
  return closeClient({client}).catch(error => {
    console.debug((error as Error)?.message);
    return closeConnection(client);
  });
}

function closeActiveClient(): Promise<void> | undefined {
  const client = activeClient?.client;
  activeClient = undefined;
  openingClient = undefined;
  clearTimeout(retryTimer);
  return client && close(client);
}

/** Opens the signed-in user's connection, if it isn't open. */
export const initMessenger =
  (_params: {isFromRegister?: boolean} = {}): Thunk<Promise<void>> =>
  async dispatch => {
    await dispatch(getOrOpenClient());
  };

/** Closes the connection at the sign-out. Nothing more is received, even if the service doesn't respond. */
export const closeRealtimeClient = (): Thunk<Promise<void> | undefined> => dispatch => {
  const closing = closeActiveClient();
  if (!closing) return undefined;
  dispatch(action('CLOSE_MESSENGER_CLIENT', undefined));
  return closing;
};

/**
 * Pauses the connection while the app is in the background, because new messages in an open chat must not count as
 * read.
 */
export function pauseMessenger() {
  isInBackground = true;
  if (!activeClient) return;
  if (isReconnecting(activeClient.client)) closeActiveClient();
  else pauseConnection(activeClient.client);
}

/** Restores the connection when the app returns to the foreground or the network has changed. */
export const resumeMessenger = (): Thunk<void> => (dispatch, getState) => {
  isInBackground = false;
  // the client of a user who signed out offline must not be resumed
  if (!activeClient || !isClientCurrent(getState())) {
    dispatch(initMessenger());
    return;
  }
  resumeConnection(activeClient.client);
  checkConnection(activeClient.client);
};

const PATIENCE = 5000;

/**
 * Resolves with the user's client once it can send. Waits at most 5 seconds for a reconnect, then resolves with
 * undefined.
 */
export const getConnectedClient = (): Thunk<Promise<IMClient | undefined>> => async (dispatch, getState) => {
  const atStart = {state: getState(), getState};
  const client = await dispatch(getOrOpenClient());
  if (!client || (await waitUntilConnected(client, PATIENCE))) return client;
  // another user has signed in meanwhile, whose client must not be used
  if (!isSameUser(atStart)) return undefined;
  // if the service has forgotten the session, a new client replaces the old one
  const next = await dispatch(getOrOpenClient());
  return next === client ? undefined : next;
};

/** The connected client and its user. Rejects if there is no connection. */
export const requireConnection = (): Thunk<Promise<UserConnection>> => async (dispatch, getState) => {
  const client = await dispatch(getConnectedClient());
  const activeUser = accountIdOf(getState());
  if (!client || client.id !== activeUser) throw {info: 'no client'};
  return {client, activeUser};
};
