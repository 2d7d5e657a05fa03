import {canGetSmsCode} from '@/packages/user/api/phoneNumbers';

/** Shown when an SMS code is requested for an invalid phone number. */
export const INVALID_PHONE_TEXT = '手机号码格式不正确，请重填';

/** Makes a validator: it returns the error message, or an empty text for valid input. */
const rule =
  (name: string, isValid: (text: string) => boolean, message = '') =>
  (text?: string): string => {
    if (!text) return `${name}不能为空`;
    return isValid(text) ? '' : message;
  };

/** The nickname of a new account: at most 8 characters. */
export const validateNickName = rule('昵称', text => text.length <= 8, '昵称长度不能大于8位');
export const validatePhone = rule('手机号', canGetSmsCode, '手机号格式有误');
export const validatePassword = rule('密码', text => text.length >= 6, '密码最少为6位');
export const validateSmsCode = rule('验证码', text => text.length >= 6, '验证码长度为6位');
export const validateAvatar = rule('头像', () => true);
/** A name of at most 16 letters; a Chinese character counts as two. */
export const validateNickname = rule('姓名', text => displayWidth(text) <= 16, '最大长度为16位');

export const validatePasswordConfirm = (first?: string, second?: string) =>
  first === second ? '' : '两次输入的新密码不一致';

/** Length of a text, in which a Chinese character counts as two letters. */
const displayWidth = (text: unknown) =>
  String(text)
    .split('')
    .reduce((width, unit) => width + (unit > '\xff' ? 2 : 1), 0);
