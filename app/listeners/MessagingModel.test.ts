import {Map} from 'immutable';
import {AppState, type AppStateStatus} from 'react-native';
import {keyValueStore} from '@/app/platform/keyValueStore';
import {onReconnected} from '@/app/platform/network';
import {createAppStore} from '@/app/store/createAppStore';
import {settle} from '@/backend/testBackend.fixture';
import {action, REHYDRATE} from '@/packages/common/actions';
import {msgStatus, msgTypes} from '@/packages/messaging/MessengerConstants';
import {Message, type MsgStatus} from '@/packages/messaging/records/Message';
import {MessagingModel} from './MessagingModel';

const mockCalls: string[] = [];
const mockKept: string[][] = [];
jest.mock('@/app/platform/mediaFiles', () => ({
  deleteFilesExcept: async (addresses: string[]) => mockKept.push(addresses),
}));
jest.mock('@/app/platform/network', () => ({onReconnected: jest.fn(() => () => undefined)}));
jest.mock('@/packages/messaging/actions/connection', () => ({
  pauseMessenger: () => mockCalls.push('pause'),
  resumeMessenger: () => () => mockCalls.push('resume'),
}));

test('the realtime connection is paused in the background, even if the network changes meanwhile', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const model = new MessagingModel(createAppStore());
  const after = async (event: () => void) => {
    event();
    await settle();
    return mockCalls.splice(0);
  };
  const become = (state: AppStateStatus) => () => {
    AppState.currentState = state;
    for (const [, listener] of listen.mock.calls) listener(state);
  };
  const [[reconnect]] = jest.mocked(onReconnected).mock.calls;

  expect(await after(reconnect)).toEqual(['pause', 'resume']);
  expect(await after(become('background'))).toEqual(['pause']);
  expect(await after(reconnect)).toEqual([]);
  expect(await after(become('active'))).toEqual(['resume']);
  model.removeModel();
});

test('signing out keeps the files of pictures that weren’t sent, also those from another window', async () => {
  const store = createAppStore();
  const signIn = () => store.dispatch(action(REHYDRATE, {user: {activeUser: 'me'}}));
  signIn();
  const model = new MessagingModel(store);
  const write = (id: string, status: MsgStatus) => {
    const attributes = Map({localUri: `/wexa/image/${id}.jpg`});
    const message = new Message({id, conversation: 'a', type: msgTypes.MSG_IMAGE, status, attributes});
    store.dispatch(action('ON_MESSAGE_CREATED', {message, activeUser: 'me'}));
  };
  const theirs = {status: msgStatus.MSG_UPLOAD_FAILED, attributes: {localUri: '/wexa/image/window.jpg'}};
  const saved = {messageByUserId: {me: {msgById: {theirs}}}};
  await keyValueStore.set('wexa_prod:REALTIME', JSON.stringify(saved));
  write('sent', msgStatus.MSG_SEND_SUCCESSED);
  write('unsent', msgStatus.MSG_UPLOAD_FAILED);
  store.dispatch(action('WEXA_APP_RESET', {}));
  await settle();
  signIn();
  await settle();
  const kept = ['/wexa/image/unsent.jpg', '/wexa/image/window.jpg'];
  expect(mockKept).toEqual([kept, kept]);
  model.removeModel();
});
