import {type DateInput, toDate} from '@/packages/common/dateFormat';

/** The time of a message as a GMT string, exact to the second. */
export const gmtText = (date: DateInput) => toDate(date).toUTCString();

/** Like `gmtText`, for a time that may be missing. */
export const gmtTextOf = (date: DateInput) => (date ? gmtText(date) : undefined);
