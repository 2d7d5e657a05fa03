import {AppState, type AppStateStatus} from 'react-native';
import {onReconnected} from '@/app/platform/network';
import {createAppStore} from '@/app/store/createAppStore';
import {MessagingModel} from './MessagingModel';

const mockTold: string[] = [];
jest.mock('@/app/platform/network', () => ({onReconnected: jest.fn(() => () => undefined)}));
jest.mock('@/packages/messaging/actions/line', () => ({
  pauseMessenger: () => mockTold.push('away'),
  resumeMessenger: () => () => mockTold.push('back'),
}));

test('the line is away while nobody looks, also when the network changes meanwhile', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const model = new MessagingModel(createAppStore());
  const after = async (event: () => void) => {
    event();
    await new Promise(resolve => setTimeout(resolve, 20));
    return mockTold.splice(0);
  };
  const become = (state: AppStateStatus) => () => {
    AppState.currentState = state;
    for (const [, listener] of listen.mock.calls) listener(state);
  };
  const [[reconnect]] = jest.mocked(onReconnected).mock.calls;

  expect(await after(reconnect)).toEqual(['away', 'back']);
  expect(await after(become('background'))).toEqual(['away']);
  expect(await after(reconnect)).toEqual([]);
  expect(await after(become('active'))).toEqual(['back']);
  model.removeModel();
});
