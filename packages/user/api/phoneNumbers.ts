/** Whether a user name is a mobile number; others, 166 and 199 among them, log in by user name. */
export const isMobilePhoneNum = (text: string) => /^1[34578]\d{9}$/.test(text);

/** Whether a code can be sent to a number. */
export const canGetSmsCode = (text: string) => /^(1[34578]\d|166|199)\d{8}$/.test(text);
