import {fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Provider} from 'react-redux';
import {open} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import AccountSecurityWrapper from './AccountSecurityWrapper';
import BindPhoneStepOneView from './BindPhoneStepOneView';
import BindPhoneStepTwoView from './BindPhoneStepTwoView';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  setStatusBar: jest.fn(),
  useIsShowing: () => true,
  useScene: () => ({id: 's', isShowing: () => true}),
}));

const NEW = '13800009999';

test('after the phone number was changed on another device, the new one is shown and the password still works', async () => {
  const backend = await createTestBackend();
  const store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  backend.db.update('_User', idFromName('林小满'), {username: NEW, mobilePhoneNumber: NEW});
  const show = async (page: ReactElement) => {
    render(<Provider store={store as any}>{page}</Provider>);
    await settle();
  };
  await show(<AccountSecurityWrapper />);
  await show(<BindPhoneStepOneView />);
  expect(screen.getByText(`当前绑定手机号:${NEW}`)).toBeTruthy();
  await show(<BindPhoneStepTwoView />);
  fireEvent.changeText(screen.getByPlaceholderText('验证登录密码'), PASSWORD);
  fireEvent.press(screen.getAllByText('验证密码').at(-1)!);
  await settle();
  expect(open).toHaveBeenLastCalledWith('BIND_PHONE_STEP_THREE', expect.anything());
});
