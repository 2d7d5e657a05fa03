import {errorText} from '@/packages/common/outcome';

const OFFLINE = -1;

/** The message to show for a failure, after `before`. Network errors have an English message, which is replaced. */
export const errorMessage = (error: any, before = ''): string =>
  error?.code === OFFLINE ? '网络错误' : `${before}${errorText(error) ?? ''}`;

/** Like `errorMessage`, for failed actions: also reads `errMsg`, and never returns an empty text. */
export const actionErrorMessage = (error: any, otherwise = '操作失败'): string =>
  error?.errMsg || errorMessage(error) || otherwise;
