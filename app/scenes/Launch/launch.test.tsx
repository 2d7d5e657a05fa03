import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {setPersistence, setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import {activeUserId} from '@/packages/user/selectors/session';
import LaunchScene from './LaunchScene';

jest.mock('@/app/router', () => ({open: jest.fn(), setStatusBar: jest.fn()}));
jest.mock('@/app/platform/push', () => ({askPushToken: async () => 'T'}));

test('a user whose session is restored late keeps getting push notifications', async () => {
  const backend = await createTestBackend();
  const store = createAppStore();
  setStore(store);
  let restore = () => {};
  setPersistence({restored: new Promise(resolve => (restore = resolve)), flush: async () => true});
  backend.db.create('DevicesToken', {devicesToken: 'T', devicesType: 'ios', userId: 'u1'});
  const rows = () => backend.control.objects('DevicesToken').filter(row => row.devicesToken === 'T');

  render(
    <Provider store={store as any}>
      <LaunchScene />
    </Provider>,
  );
  await settle(1200);
  expect(rows()).toHaveLength(1);
  await act(async () => void (await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}))));
  restore();
  await settle(100);
  expect(rows()).toMatchObject([{userId: activeUserId(store.getState())}]);
});
