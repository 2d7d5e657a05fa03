import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {
  validateAvatar,
  validateNickName,
  validateNickname,
  validatePassword,
  validatePhone,
  validateSmsCode,
} from './AccountValidators';
import {requestSmsCodeClicked} from './requestSmsCodeClicked';
import {SmsCodeInput} from './SmsCodeInput';

let mockIsShowing = true;
jest.mock('@/app/router', () => ({useScene: () => ({isShowing: () => mockIsShowing})}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));

const texts = () => (showToast as jest.Mock).mock.calls.map(([{text}]) => text);
const press = (label: string) => act(async () => void fireEvent.press(screen.getByText(label)));

beforeEach(() => jest.clearAllMocks());

test.each<[(text?: string) => string, string | undefined, string]>([
  [validateNickName, '', '昵称不能为空'],
  [validateNickName, '一二三四五六七八', ''],
  [validateNickName, '一二三四五六七八九', '昵称长度不能大于8位'],
  [validatePhone, '1360000000', '手机号格式有误'],
  [validatePhone, '19900000000', ''],
  [validatePhone, '12900000000', '手机号格式有误'],
  [validatePassword, undefined, '密码不能为空'],
  [validatePassword, '12345', '密码最少为6位'],
  [validateSmsCode, '1234567', ''],
  [validateNickname, 'abcdefghijklmnop', ''],
  [validateNickname, '一二三四五六七八九', '最大长度为16位'],
  [validateAvatar, 'a.png', ''],
])('a validator returns its error message, or an empty text for valid input (%#)', (validate, value, message) => {
  expect(validate(value)).toBe(message);
});

test('a code is requested once, then the button counts down', async () => {
  jest.useFakeTimers();
  const requestSmsCode = jest.fn(async () => 'succeed');
  const ask = () => requestSmsCodeClicked(requestSmsCode, {phoneNum: '13800000001', smsType: 'register'});
  const {rerender, unmount} = render(<SmsCodeInput getSmsAuthCode={ask} countDown={3} />);
  await press('获取验证码');
  expect(requestSmsCode).not.toHaveBeenCalled();

  rerender(<SmsCodeInput getSmsAuthCode={ask} countDown={3} phone="13800000001" />);
  await press('获取验证码');
  expect(texts()).toEqual(['验证码发送成功']);
  await press('3s');
  expect(requestSmsCode).toHaveBeenCalledTimes(1);
  for (const label of ['2s', '1s', '获取验证码']) {
    await act(async () => jest.advanceTimersByTime(1000));
    expect(screen.getByText(label)).toBeTruthy();
  }
  unmount();
  jest.useRealTimers();
});

test.each([
  [{code: 1}, '该号码已注册'],
  [{code: 213}, '该手机号码未注册'],
  [{code: 601, message: '', rawMessage: '一分钟后再试'}, '一分钟后再试'],
  [new Error('手机号暂未注册'), '未知错误手机号暂未注册'],
])('the error %j shows %j, and the button works again', async (error, text) => {
  render(<SmsCodeInput phone="13800000001" getSmsAuthCode={() => Promise.reject(error)} />);
  await press('获取验证码');
  expect(texts()).toEqual([text]);
  expect(screen.getByText('获取验证码')).toBeTruthy();
});

test('an invalid number sends no request; for a registered one `errCallBack` is called', async () => {
  const requestSmsCode = jest.fn();
  const ask = () => requestSmsCodeClicked(requestSmsCode, {phoneNum: '123', smsType: 'register'});
  const {rerender} = render(<SmsCodeInput phone="123" getSmsAuthCode={ask} />);
  await press('获取验证码');
  expect(requestSmsCode).not.toHaveBeenCalled();
  expect(new Set(texts())).toEqual(new Set(['手机号码格式不正确，请重填']));

  jest.clearAllMocks();
  const errCallBack = jest.fn();
  rerender(<SmsCodeInput phone="1" getSmsAuthCode={() => Promise.reject({code: 1})} errCallBack={errCallBack} />);
  await press('获取验证码');
  expect(errCallBack).toHaveBeenCalledTimes(1);
  expect(texts()).toEqual([]);
  // the user leaves the page before the response
  mockIsShowing = false;
  await press('获取验证码');
  expect(errCallBack).toHaveBeenCalledTimes(1);
});
