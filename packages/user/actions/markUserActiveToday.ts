import {countPlatformActiveUsers} from '../api/session';

/** Counts the user as active today, in the background. A failure is ignored. */
export function markUserActiveToday(userId?: string, platform = 'web') {
  if (userId) countPlatformActiveUsers({userId, platform}).catch(() => {});
}
