/**
 * By which code clients know a refusal. What the service itself refuses has the same number in every application, and
 * stands as it is: 101 no such thing, 403 not allowed, 603 a wrong code.
 */
export const REFUSALS = {
  groupGone: 2,
  corpusNameTaken: 137,
  feedDeleted: 10002,
  corpusGone: 10009,
  /** These two bring a sentence for people. */
  contribution: 10901,
  tip: 30001,
} as const;

/** Whether the backend has no such feed any more. */
export const isFeedGone = (error?: {code?: unknown}) =>
  error?.code === 101 || Number(error?.code) === REFUSALS.feedDeleted;

/** Whether the backend shows the caller no such thing, or not any more. */
export const isForbidden = (error?: {code?: unknown}) => Number(error?.code) === 403;

/** A login of somebody who is shut out: the service has one code for all that an application refuses. */
export const FROZEN = {code: 142, message: '{code:10004,msg:Forbidden}'} as const;

/** The service broke down over its own work, or gave up waiting for it: some of it may be done. */
const UNCLEAR: unknown[] = [1, 124];

/** Whether an error is the backend's no, after which nothing was done. A lost answer leaves that open. */
export const isRefused = (error?: {code?: unknown}) => Number(error?.code) > 0 && !UNCLEAR.includes(error?.code);
