import type {Backend} from '@/backend/backend';
import {type RunningServer, startServer} from '@/backend/httpServer';
import {idFromName} from '@/backend/ids';
import {until} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import {startUserStore, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {activeUserId} from '@/packages/user/selectors/session';
import {closeRealtimeClient, createChatConversation, initMessenger} from './actions/MessengerActions';
import {init} from './init';
import {IMClientStatus} from './MessengerConstants';
import {messagerReducer} from './MessengerReducers';
import {getIMStatus} from './selectors/conversations';

export const MY_USERNAME = '林小满';
export const TEACHER_USERNAME = '沈砚秋';

export let backend: Backend;
export let store: TestStore;
let server: RunningServer;

export const login = (username: string) => store.dispatch(loginWithPwd({username, password: 'wexa1234'}) as any);

export const myUserId = () => activeUserId(store.getState())!;
export const createChatWith = async (name: string) =>
  (await store.dispatch(createChatConversation({memberIds: [idFromName(name), myUserId()]})))!.convId;

export async function breakConnection() {
  backend.control.realtime('refused');
  await until(() => getIMStatus(store.getState()) === IMClientStatus.DISCONNECT, 'the connection is broken');
}

export async function restoreConnection() {
  backend.control.realtime('open');
  await until(() => getIMStatus(store.getState()) === IMClientStatus.RECONNECT, 'the connection is back');
}

/** Gives each test a realtime service of its own and a signed-in user who is connected. */
export function connectBeforeEach() {
  beforeEach(async () => {
    ({backend, store} = await startUserStore({REALTIME: messagerReducer}));
    server = await startServer({backend, quiet: true});
    init({leancloud: {appId: 'app', appKey: 'key', serverURL: server.url}});
    await login('13800000001');
    await store.dispatch(initMessenger());
  });

  afterEach(async () => {
    await store.dispatch(closeRealtimeClient());
    await server.close();
  });
}
