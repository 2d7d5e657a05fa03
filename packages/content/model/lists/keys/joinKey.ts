/** Lists are stored under keys made of several parts; a missing part leaves its place empty. */
export const joinKey = (...parts: (string | undefined)[]): string => parts.map(part => part ?? '').join('_');

/** What is looked for in the article library: each question has rows of its own. */
export interface BankQuestion {
  category?: string;
  sortBy?: string;
  sortOrder?: string;
  searchKey?: string;
  searchType?: string;
  tagObject?: {[row: string]: string};
}

export const bankKey = ({category, sortBy, sortOrder, searchKey, searchType, tagObject}: BankQuestion): string =>
  JSON.stringify([category, sortBy, sortOrder, searchKey, searchType, tagObject]);

/** The feeds stuck to the top of a group. */
export const groupStickKey = (groupId: string | undefined) => joinKey('GROUP_STICK', groupId);

/** A user's works of one type, or of all types. */
export const userFeedsKey = (userId: string, feedType?: string) => (feedType ? joinKey(userId, feedType) : userId);
