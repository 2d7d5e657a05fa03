import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Provider} from 'react-redux';
import {showToast} from '@/app/components/overlays/Toast';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {groupId} from '@/backend/seeds/groups';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle, until} from '@/backend/testBackend.fixture';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {loginWithPwd, logOut} from '@/packages/user/actions/session';
import {callsOf, smsCodeOf} from '@/packages/user/actions/startUserStore.fixture';
import {requestSmsCode} from '@/packages/user/actions/verification';
import RegisterEntry from './RegisterEntry';
import ThirdBindPhoneWrapper from './ThirdBindPhoneWrapper';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useIsShowing: () => true,
  useScene: () => ({id: 's', isShowing: () => true}),
}));

jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn(), hideToast: jest.fn()}));

const CLASS = groupId('初中2班', '纸鹤中学');
const PHONE = '13900000077';
const thirdData = {platform: 'weixin', openid: 'o1', access_token: 'weixin:o1', expires_at: 1} as const;

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

/** Fills in a registration page, with the invite code of a class. Returns a function that submits it. */
async function fill(page: ReactElement, button: string, typed: [placeholder: RegExp, text: string][] = []) {
  for (const level of ['warn', 'debug'] as const) jest.spyOn(console, level).mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await store.dispatch(requestSmsCode({phoneNum: PHONE, smsType: 'register'}));
  render(<Provider store={store as any}>{page}</Provider>);
  const {inviteCode} = backend.db.getOrThrow('Group', CLASS);
  typed.push([/手机号/, PHONE], [/验证码/, smsCodeOf(backend, PHONE)], [/邀请码/, inviteCode!]);
  for (const [placeholder, text] of typed) fireEvent.changeText(screen.getByPlaceholderText(placeholder), text);
  return async () => {
    fireEvent.press(screen.getByText(button));
    await settle();
  };
}

const fillByPhone = () =>
  fill(<RegisterEntry />, '注册', [
    [/笔名/, '宋晚舟'],
    [/密码/, PASSWORD],
  ]);
const fillByWeChat = () => fill(<ThirdBindPhoneWrapper thirdData={thirdData} />, '完成');

const isInClass = () => {
  const user = backend.db.first('_User', {mobilePhoneNumber: PHONE})?.objectId;
  return user !== undefined && backend.db.count('GroupMember', {group: CLASS, user}) === 1;
};

test.each([
  ['by phone', fillByPhone],
  ['by WeChat', fillByWeChat],
])('a user who registers %s gets into his class even if his invite code is lost on the way', async (_, open) => {
  const submit = await open();
  failNextCall(backend, 'wexaJoinGroupViaInviteCode', 'not sent');
  await submit();
  expect(isInClass()).toBe(false);
  expect(showToast).not.toHaveBeenCalledWith(expect.objectContaining({text: '请求异常，请重试'}));
  await until(isInClass);
});

test('a user whose registration succeeded without a response gets into his class when he presses again', async () => {
  const submit = await fillByPhone();
  failNextCall(backend, 'wexaRegisterWithVerifyMobile', 'not answered');
  await submit();
  expect(store.getState().user.activeUser).toBeUndefined();
  await submit();
  await until(isInClass);
  expect(store.getState().user.activeUser).toBe(backend.db.first('_User', {mobilePhoneNumber: PHONE})?.objectId);
});

test('an invite code that was lost isn’t sent for the next user', async () => {
  const submit = await fillByPhone();
  failNextCall(backend, 'wexaJoinGroupViaInviteCode', 'not sent');
  await submit();
  await act(() => store.dispatch(logOut()));
  await act(() => store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD})));
  await settle(1200);
  expect(callsOf(backend, 'wexaJoinGroupViaInviteCode')).toEqual([]);
});
