import {type DateInput, dateFormat} from '@/packages/common/dateFormat';

declare global {
  interface Date {
    Format(pattern?: string): string;
  }
}

export const getFormatTime = (date?: DateInput, pattern?: string) => dateFormat(date, pattern || 'yyyy-MM-dd hh:mm:ss');

/** Formats the times of feeds, reviews and comments. */
export const formatDateTime = (date?: DateInput) => getFormatTime(date, 'yyyy-MM-dd hh:mm');

Object.defineProperty(Date.prototype, 'Format', {
  configurable: true,
  writable: true,
  value(this: Date, pattern?: string) {
    return getFormatTime(this, pattern);
  },
});
