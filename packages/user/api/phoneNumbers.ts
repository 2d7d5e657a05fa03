/**
 * Whether a user name is treated as a mobile number. Those that begin with 166 or 199, for example, aren't: their
 * owners log in by user name.
 */
export const isMobilePhoneNum = (text: string) => /^1[34578]\d{9}$/.test(text);

/** Whether a verification code can be sent to a number. */
export const canGetSmsCode = (text: string) => /^(1[34578]\d|166|199)\d{8}$/.test(text);
