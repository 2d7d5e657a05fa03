import {type DateInput, toDate} from '@/packages/common/dateFormat';

/** Times of messages are GMT texts, to the second. */
export const gmtText = (date: DateInput) => toDate(date).toUTCString();

/** The same for what may be absent. */
export const gmtTextOf = (date: DateInput) => (date ? gmtText(date) : undefined);
