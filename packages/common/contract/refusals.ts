/**
 * Error codes that the client recognises. General codes of the service are written as plain numbers: 101 not found, 403
 * not allowed, 603 wrong verification code.
 */
export const ERROR_CODES = {
  groupGone: 2,
  corpusNameTaken: 137,
  feedDeleted: 10002,
  corpusGone: 10009,
  /** The message of this error, and of `tip`, is for the user. */
  contribution: 10901,
  tip: 30001,
} as const;

/** Whether the error says that the article no longer exists. */
export const isFeedGone = (error?: {code?: unknown}) =>
  error?.code === 101 || Number(error?.code) === ERROR_CODES.feedDeleted;

/** Whether the error says that the caller may not read or change the object. */
export const isForbidden = (error?: {code?: unknown}) => Number(error?.code) === 403;

/**
 * The error when a frozen account signs in. Code 142 also stands for other refusals, so only the message identifies it.
 */
export const FROZEN_ACCOUNT_ERROR = {code: 142, message: '{code:10004,msg:Forbidden}'} as const;

/** An internal error and a timeout of the service. The backend may have made a part of the change. */
const UNKNOWN_RESULT: unknown[] = [1, 124];

/**
 * Whether the backend refused the request and changed nothing. False if the response was lost, because the backend may
 * have made the change.
 */
export const isRefused = (error?: {code?: unknown}) => Number(error?.code) > 0 && !UNKNOWN_RESULT.includes(error?.code);
