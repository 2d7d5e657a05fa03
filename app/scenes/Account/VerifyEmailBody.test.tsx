import {fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {settle} from '@/backend/testBackend.fixture';
import {showVerifyEmailDialog} from './VerifyEmailBody';

jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));

test.each([
  ['a network error if there is no response', -1, '网络错误'],
  ['a failure if the backend refuses', 205, '邮件发送失败'],
])('sending the e-mail again shows %s', async (_, code, text) => {
  showVerifyEmailDialog({email: 'a@example.org', sendVerifiedEmail: () => Promise.reject({code}), onSent: jest.fn()});
  render(jest.mocked(showDialog).mock.lastCall![0]!.bodyView!() as ReactElement);
  fireEvent.press(screen.getByText('重新发送验证邮箱'));
  await settle();
  expect(showToast).toHaveBeenLastCalledWith({text});
});
