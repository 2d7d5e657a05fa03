export const GONE_TEXT = '该内容已不存在';
