// Limits that client and backend share: the client shows them while the user types, the backend enforces them.

/**
 * Maximum lengths in characters. `backend/validation/shapes.ts` limits all other texts to 5,000, and fields named
 * `content` to 1,000,000.
 */
export const MAX_LENGTHS = {
  nickname: 8,
  comment: 2000,
  /** The beginning of a text that lists show, without the "..." after it. */
  abstract: 100,
  review: 500,
  /** The message with which an article is forwarded. */
  repost: 140,
  recommendation: 70,
  /** The reason for rejecting a request. */
  rejection: 100,
  groupNotice: 100,
  /** The text with which a teacher applies for certification. */
  certification: 1000,
} as const;

/** Only the client checks these. */
export const MAX_TAGS = {article: 12, column: 7} as const;

/** In cents. From this amount on, the payer must enter a code that is sent to his phone. */
export const LARGE_TIP = 5000;

/** The most members of a group in one response. */
export const MAX_MEMBERS_PER_PAGE = 1000;

/** The smallest page in lists of groups and in lists within a group. Clients take a shorter page for the last one. */
export const MIN_PAGE_SIZE = 10;
