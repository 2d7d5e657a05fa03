import {countPlatformActiveUsers} from '../api/session';

/** Counts the day's users; nobody waits for it, and no login fails with it. */
export function countActiveUser(userId?: string, platform = 'web') {
  if (userId) countPlatformActiveUsers({userId, platform}).catch(() => {});
}
