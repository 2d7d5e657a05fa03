import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {useSyncExternalStore} from 'react';
import {Provider} from 'react-redux';
import {createSignal} from '@/app/router/createSignal';
import {runCloudFunc} from '@/app/services/cloud';
import {createAppStore} from '@/app/store/createAppStore';
import {feedId} from '@/backend/seeds/articles';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import WalletScene from './WalletScene';

let mockIsShowing = true;
const mockMoves = createSignal();
const mockReact = {useSyncExternalStore};
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  setStatusBar: jest.fn(),
  useIsShowing: () => mockReact.useSyncExternalStore(mockMoves.subscribe, () => mockIsShowing),
}));

const show = (isShowing: boolean) =>
  act(() => {
    mockIsShowing = isShowing;
    mockMoves.send();
  });

test('a wallet that fails to load shows no zeros, and one tap reloads balance and records', async () => {
  const backend = await createTestBackend();
  const store = createAppStore();
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  const functions = ['wexaFetchUserWalletInfo', 'wexaFetchUserIncomeAndExpenditureRecord'];
  for (const func of functions) backend.control.answer({func, error: {code: 1, message: 'refused'}, times: 3});
  render(
    <Provider store={store as any}>
      <WalletScene />
    </Provider>,
  );
  expect(screen.queryByText(/0\.00/)).toBeNull();
  await settle();
  expect(screen.queryByText(/0\.00/)).toBeNull();

  for (const func of functions) backend.control.answer({func});
  fireEvent.press(screen.getAllByText('点击重新加载')[0]);
  await settle();
  expect(screen.queryByText('点击重新加载')).toBeNull();
  expect(screen.getByText(/^164\.00/)).toBeTruthy();
  expect(screen.getAllByText(/^收入:[1-9]\d*\.\d\d元/).length).toBeGreaterThan(0);
});

test('a payment on another page shows when the user returns to the wallet', async () => {
  await createTestBackend();
  const store = createAppStore();
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  render(
    <Provider store={store as any}>
      <WalletScene />
    </Provider>,
  );
  await settle();
  expect(screen.getByText(/^164\.00/)).toBeTruthy();

  show(false);
  const gift = {feedId: feedId('第十七路公交车'), subject: '赞赏', body: '赞赏', goodsType: 'reward'} as const;
  await runCloudFunc('wexaCreatePayChargeInfo', {...gift, amount: 777, channel: 'balance'});
  show(true);
  await settle();
  expect(screen.getByText(/^156\.23/)).toBeTruthy();
  expect(screen.getAllByText('-7.77元').length).toBeGreaterThan(0);
});
