import {idFromName} from '@/backend/ids';
import type {Testbed} from './flow';
import {button, mineTab, PASSWORD, requestSmsCode, STUDENT, signInButton} from './steps';

export const NEWCOMER = {phone: '13900000077', nickname: '宋晚舟'};

export const usersWithPhone = ({backend}: Testbed, phone: string) =>
  backend.objects('_User').filter(({mobilePhoneNumber}) => mobilePhoneNumber === phone);

export async function fillRegistration(testbed: Testbed, inviteCode = '') {
  const {page} = testbed;
  await mineTab(page).click();
  await signInButton(page).click();
  await button(page, '用户注册').click();
  await page.getByPlaceholder('取个超酷的笔名').fill(NEWCOMER.nickname);
  const code = await requestSmsCode(testbed, NEWCOMER.phone);
  await page.getByPlaceholder('请输入6位验证码').fill(code);
  await page.getByPlaceholder('请输入6-16位密码').fill(PASSWORD);
  await page.getByPlaceholder('请输入邀请码(选填)').fill(inviteCode.toLowerCase());
}

export const friendsInviteCode = ({backend}: Testbed): string =>
  backend.objects('UserDetail').find(({userId}) => userId === idFromName(STUDENT.nickname))!.inviteCode;
