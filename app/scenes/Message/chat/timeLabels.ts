import {getFormatTime} from '@/app/services/times';
import {timeOf} from '@/packages/common/dateFormat';

const PAUSE = 5 * 60_000;

/** The time of a message, if it is the first one or follows a pause. */
export const timeLabel = (time?: string, before?: string): string | undefined =>
  before === undefined || timeOf(time) - timeOf(before) > PAUSE ? getFormatTime(time, 'M月d日 hh:mm') : undefined;
