/** The key of a list in the store. Missing parts become empty strings. */
export const joinKey = (...parts: (string | undefined)[]): string => parts.map(part => part ?? '').join('_');

/** A search in the article library. The results of each search are stored separately. */
export interface FeedBankSearch {
  category?: string;
  sortBy?: string;
  sortOrder?: string;
  searchKey?: string;
  searchType?: string;
  tagObject?: {[row: string]: string};
}

export const feedBankSearchKey = ({
  category,
  sortBy,
  sortOrder,
  searchKey,
  searchType,
  tagObject,
}: FeedBankSearch): string => JSON.stringify([category, sortBy, sortOrder, searchKey, searchType, tagObject]);

/** The key of the articles pinned to the top of a group. */
export const groupStickKey = (groupId: string | undefined) => joinKey('GROUP_STICK', groupId);

/** The key of a user's feeds of one type, or of all types. */
export const userFeedsKey = (userId: string, feedType?: string) => (feedType ? joinKey(userId, feedType) : userId);
