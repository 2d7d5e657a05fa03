// What client and backend must agree on: the client says it while somebody types, the backend refuses the rest.

/** How many characters a text may have; `backend/door/shapes.ts` takes none over 5,000. */
export const LONGEST = {
  nickname: 8,
  comment: 2000,
  /** The beginning of a text, as lists show it; three dots come after it. */
  abstract: 100,
  review: 500,
  /** The words with which an article is forwarded. */
  repost: 140,
  recommendation: 70,
  /** Why a request was rejected. */
  rejection: 100,
  groupNotice: 100,
  /** What a teacher says of himself when he asks to be certified. */
  certification: 1000,
} as const;

/** Only the client counts these. */
export const MOST_TAGS = {article: 12, column: 7} as const;

/** In cents. From here on the payer proves his phone. */
export const LARGE_TIP = 5000;

/** So many members of a group come at once. */
export const MOST_MEMBERS = 1000;

/** In lists of groups a page with fewer rows is the last one. */
export const FULL_PAGE = 10;
