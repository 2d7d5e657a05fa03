export const GONE_TEXT = '该内容已不存在';

/** Whether the backend knows no such group any more. */
export const isGroupGone = (error?: {code?: unknown}) => error?.code === 2;
