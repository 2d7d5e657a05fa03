import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Provider} from 'react-redux';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import {smsCodeOf} from '@/packages/user/actions/startUserStore.fixture';
import {requestSmsCode} from '@/packages/user/actions/verification';
import {activeUserInfo} from '@/packages/user/selectors/session';
import AccountSecurityWrapper from './AccountSecurityWrapper';
import BindPhoneStepOneView from './BindPhoneStepOneView';
import BindPhoneStepThreeView from './BindPhoneStepThreeView';
import BindPhoneStepTwoView from './BindPhoneStepTwoView';
import FindPasswordStepTwoWrapper from './FindPasswordStepTwoWrapper';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useIsShowing: () => true,
  useScene: () => ({id: 's', isShowing: () => true}),
}));

jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));

let mockAuthorize: (account: object) => Promise<unknown>;
jest.mock('../Account/useThirdPartyAccount', () => ({
  useThirdPartyAccount({onAuthorized}: {onAuthorized: typeof mockAuthorize}) {
    mockAuthorize = onAuthorized;
  },
}));

const NEW = '13800009999';
const USER = idFromName('林小满');
const WEIXIN = {openId: 'o1', accessToken: 'weixin:o1', expiresAt: 1};

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const show = async (page: ReactElement) => {
  render(<Provider store={store as any}>{page}</Provider>);
  await settle();
};

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
});

test('after the phone number was changed on another device, the new one is shown and the password still works', async () => {
  backend.db.update('_User', USER, {username: NEW, mobilePhoneNumber: NEW});
  await show(<AccountSecurityWrapper />);
  await show(<BindPhoneStepOneView />);
  expect(screen.getByText(`当前绑定手机号:${NEW}`)).toBeTruthy();
  await show(<BindPhoneStepTwoView />);
  fireEvent.changeText(screen.getByPlaceholderText('验证登录密码'), PASSWORD);
  fireEvent.press(screen.getAllByText('验证密码').at(-1)!);
  await settle();
  expect(open).toHaveBeenLastCalledWith('BIND_PHONE_STEP_THREE', expect.anything());
});

test('a WeChat account whose unbinding got no response shows as unbound', async () => {
  backend.db.update('_User', USER, {authData: {weixin: WEIXIN}});
  await show(<AccountSecurityWrapper />);
  fireEvent.press(screen.getByText('已绑定'));
  failNextCall(backend, 'wexaUnbindUserAuthInfo', 'not answered');
  await act(async () => jest.mocked(showDialog).mock.lastCall![0]!.onConfirm?.());
  await settle();
  expect(showToast).toHaveBeenCalledWith({text: '网络错误'});
  expect(screen.queryByText('已绑定')).toBeNull();
});

test('without a network, the user’s own WeChat account isn’t reported as another user’s', async () => {
  await show(<AccountSecurityWrapper />);
  backend.db.update('_User', USER, {authData: {weixin: WEIXIN}});
  failNextCall(backend, 'wexaFetchUserBindedInfo', 'not sent');
  await act(() => mockAuthorize({platform: 'weixin', openid: 'o1', access_token: 'weixin:o1', expires_at: 1}));
  expect(showToast).toHaveBeenLastCalledWith({text: '网络错误'});
});

/** Loses the next request whose method and path match, or only its response. */
function loseNext(pattern: RegExp, lost: 'request' | 'response') {
  const {request} = backend;
  backend.request = async call => {
    if (!pattern.test(`${call.method} ${call.path}`)) return request(call);
    backend.request = request;
    if (lost === 'response') await request(call);
    throw new TypeError('Network request failed');
  };
}

function fill(texts: [placeholder: RegExp, text: string][]) {
  for (const [placeholder, text] of texts) fireEvent.changeText(screen.getByPlaceholderText(placeholder), text);
}

async function press(button: string) {
  fireEvent.press(screen.getAllByText(button).at(-1)!);
  await settle();
}

async function enterPhone(code: string) {
  await show(<BindPhoneStepThreeView />);
  fill([
    [/手机号/, NEW],
    [/验证码/, code],
  ]);
}

test('a phone number can be bound with the same code after the request that stores the number was lost', async () => {
  await store.dispatch(requestSmsCode({phoneNum: NEW, smsType: 'bind_mobile'}));
  await enterPhone(smsCodeOf(backend, NEW));
  loseNext(/^(PUT|POST) .*(_User|batch)/, 'request');
  await press('完成');
  expect(showToast).toHaveBeenLastCalledWith({text: '网络错误'});
  await press('完成');
  expect(showToast).toHaveBeenLastCalledWith({text: '手机绑定成功', type: 'success'});
  expect(backend.db.get('_User', USER)).toMatchObject({mobilePhoneNumber: NEW, mobilePhoneVerified: true});
  expect(activeUserInfo(store.getState()).phone).toBe(NEW);
});

test('a phone number whose code is wrong isn’t sent as verified, even if the first check got no response', async () => {
  await enterPhone('000000');
  loseNext(/verifySmsCode/, 'request');
  await press('完成');
  await press('完成');
  expect(showToast).toHaveBeenLastCalledWith({text: '无效的短信验证码'});
  expect(backend.control.calls().filter(({func}) => func.startsWith('PUT /classes/_User'))).toEqual([]);
});

test('a new password counts as set even if the response was lost', async () => {
  const phoneNum = '13800000001';
  await store.dispatch(requestSmsCode({phoneNum, smsType: 'forgot_password'}));
  await show(<FindPasswordStepTwoWrapper />);
  fill([
    [/手机号/, phoneNum],
    [/验证码/, smsCodeOf(backend, phoneNum)],
    [/新的密码/, 'secret34'],
  ]);
  loseNext(/resetPasswordBySmsCode/, 'response');
  await press('确认修改');
  expect(showToast).toHaveBeenLastCalledWith({text: '密码修改成功', type: 'success'});
});
