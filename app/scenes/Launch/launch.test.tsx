import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {createAppStore} from '@/app/store/createAppStore';
import {setSaving} from '@/app/store/current';
import {updateDeviceToken} from '@/packages/messaging/actions/deviceToken';
import LaunchScene from './LaunchScene';

jest.mock('@/app/platform/push', () => ({
  askPushToken: async () => 'T',
  pushGetInstallId: (tell: (id: string) => void) => tell('T'),
}));
jest.mock('@/app/router', () => ({open: jest.fn(), setStatusBar: jest.fn()}));
jest.mock('@/app/services/AchvDataApi', () => ({}));
jest.mock('@/packages/messaging/actions/deviceToken', () => ({updateDeviceToken: jest.fn(() => ({type: 'bound'}))}));

test('the push token waits until the store knows again who is signed in', async () => {
  jest.useFakeTimers();
  let restore = () => {};
  setSaving({restored: new Promise(resolve => (restore = resolve)), flush: async () => true});
  render(
    <Provider store={createAppStore() as any}>
      <LaunchScene />
    </Provider>,
  );
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(updateDeviceToken).not.toHaveBeenCalled();
  await act(async () => restore());
  expect(updateDeviceToken).toHaveBeenCalledWith(expect.objectContaining({deviceToken: 'T'}));
});
