import {ERROR_CODES, FROZEN_ACCOUNT_ERROR} from '@/packages/common/contract/refusals';

const SENTENCES: Record<number, string> = {
  101: '内容不存在或已被删除',
  [FROZEN_ACCOUNT_ERROR.code]: FROZEN_ACCOUNT_ERROR.message,
  202: '该号码已注册',
  203: '该邮箱已注册',
  205: '该邮箱暂未注册',
  206: '请先登录',
  210: '账号密码不匹配',
  211: '登录已失效，请重新登录',
  213: '手机号暂未注册',
  214: '该号码已注册',
  403: '没有权限进行此操作',
  601: '发送短信过于频繁',
  603: '无效的短信验证码',
  [ERROR_CODES.feedDeleted]: '此文章已被删除',
};

/** Refuses a request; the client receives `{code, error}`. */
export class CloudError extends Error {
  constructor(
    readonly code: number,
    message = SENTENCES[code] ?? '操作失败',
  ) {
    super(message);
  }
}

export function fail(code: number, sentence?: string): never {
  throw new CloudError(code, sentence);
}
