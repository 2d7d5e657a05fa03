import {errorText} from '@/packages/common/outcome';

const OFFLINE = -1;

/** What a failure reads to people, after `before`; the network's own words are English. */
export const refusalWords = (error: any, before = ''): string =>
  error?.code === OFFLINE ? '网络错误' : `${before}${errorText(error) ?? ''}`;

/** The same for an action that failed, which always has something to say. */
export const failureWords = (error: any, otherwise = '操作失败'): string =>
  error?.errMsg || refusalWords(error) || otherwise;
