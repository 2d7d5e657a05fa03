/** Lists are stored under keys made of several parts; a missing part leaves its place empty. */
export const joinKey = (...parts: (string | undefined)[]): string => parts.map(part => part ?? '').join('_');

/** The feeds stuck to the top of a group. */
export const groupStickKey = (groupId: string | undefined) => joinKey('GROUP_STICK', groupId);

/** A user's works of one type, or of all types. */
export const userFeedsKey = (userId: string, feedType?: string) => (feedType ? joinKey(userId, feedType) : userId);
