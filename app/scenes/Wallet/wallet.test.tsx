import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {createAppStore} from '@/app/store/createAppStore';
import {PASSWORD} from '@/backend/situations/people';
import {testBackend} from '@/backend/testBackend';
import {loginWithPwd} from '@/packages/user/actions/session';
import WalletScene from './WalletScene';

jest.mock('@/app/router', () => ({open: jest.fn(), pop: jest.fn(), setStatusBar: jest.fn()}));

const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 300)));

test('a wallet that nobody could look into holds nothing, not nought; one press asks for all of it', async () => {
  const backend = await testBackend();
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
  expect(screen.getAllByText(/^收入:68\.50元/).length).toBeGreaterThan(0);
});
