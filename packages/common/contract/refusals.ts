/**
 * Error codes of cloud functions that the client recognises. General codes of the service are written as plain numbers:
 * 101 not found, 403 not allowed, 603 wrong verification code.
 */
export const REFUSALS = {
  groupGone: 2,
  corpusNameTaken: 137,
  feedDeleted: 10002,
  corpusGone: 10009,
  /** This error and `tip` come with a message for the user. */
  contribution: 10901,
  tip: 30001,
} as const;

/** Whether the feed no longer exists. */
export const isFeedGone = (error?: {code?: unknown}) =>
  error?.code === 101 || Number(error?.code) === REFUSALS.feedDeleted;

/** Whether the caller may not see the object, or not any more. */
export const isForbidden = (error?: {code?: unknown}) => Number(error?.code) === 403;

/**
 * The error for a login to a frozen account. The service sends 142 for whatever the application refuses; only the
 * message tells why.
 */
export const FROZEN = {code: 142, message: '{code:10004,msg:Forbidden}'} as const;

/** An internal error and a timeout of the service: the change may have been made in part. */
const UNKNOWN_RESULT: unknown[] = [1, 124];

/** Whether the backend has refused the request, so that nothing was changed. After a lost response that is unknown. */
export const isRefused = (error?: {code?: unknown}) => Number(error?.code) > 0 && !UNKNOWN_RESULT.includes(error?.code);
