import {DEFAULT_PASSWORD} from '@/app/environment';

const passwordHint = DEFAULT_PASSWORD ? `密码默认${DEFAULT_PASSWORD}(请尽快修改密码)` : '密码请通过“忘记密码?”设置';

/**
 * Shown after a user who registered with WeChat or QQ has bound his phone number. He never chose a password, so the
 * message also says which one to use, or how to set one.
 */
export const PHONE_BOUND_TEXT = `已绑定手机号，可用手机号登录，${passwordHint}`;
