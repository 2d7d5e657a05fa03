import {DEFAULT_PASSWORD} from '@/app/environment';

const password = DEFAULT_PASSWORD ? `密码默认${DEFAULT_PASSWORD}(请尽快修改密码)` : '密码请通过“忘记密码?”设置';

/** Shown when a user binds his first phone number. He registered with WeChat or QQ and never chose a password. */
export const PHONE_BOUND = `已绑定手机号，可用手机号登录，${password}`;
