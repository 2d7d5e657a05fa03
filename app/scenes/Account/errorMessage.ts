import {errorText} from '@/packages/common/outcome';

const OFFLINE = -1;

/** The error's message, after `prefix`. A network error has an English message, so a Chinese one replaces it. */
export const errorMessage = (error: any, prefix = ''): string =>
  error?.code === OFFLINE ? '网络错误' : `${prefix}${errorText(error) ?? ''}`;

/** Like `errorMessage`, for failed actions: also reads `errMsg`, and never returns an empty text. */
export const actionErrorMessage = (error: any, otherwise = '操作失败'): string =>
  error?.errMsg || errorMessage(error) || otherwise;
