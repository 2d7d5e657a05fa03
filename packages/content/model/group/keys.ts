import type {CorpusRef} from '../actionTypes/group';

type Part = string | number | undefined;

const join = (...parts: Part[]) => parts.join('_');
const joinNonEmpty = (...parts: Part[]) =>
  parts.filter(part => part !== undefined && part !== null && part !== '').join('_');

/** Used in keys if a filter is missing. A `markup` of 0 counts as missing, too. */
const ALL = 'all';

interface Inbox {
  userId?: string;
  inboxType?: string;
  feedType?: string;
  searchKey?: string;
}

const inboxKey = ({userId, inboxType, feedType}: Inbox) => join(userId, inboxType, feedType || 'article');

export const socialStatusKey = (inbox: Inbox) => joinNonEmpty(inboxKey(inbox), inbox.searchKey);

export const filteredStatusKey = (inbox: Inbox & {groupId?: string}) =>
  joinNonEmpty(inboxKey(inbox), inbox.groupId, inbox.searchKey);

/** The beginning of the keys of all lists of one corpus; empty without a `corpusType`. */
export function corpusKeyBase({corpusType, corpusId, groupId, year, month, week}: CorpusRef): string {
  if (corpusType === 'topic') return join(corpusType, corpusId);
  return corpusType === 'weekly' ? join(corpusType, groupId, year, month, week) : '';
}

export function corpusKey(corpus: CorpusRef, markup?: number): string {
  const base = corpusKeyBase(corpus);
  return base && join(base, markup || ALL);
}

export const userProcessesKey = (userId?: string, processType?: string) => joinNonEmpty(userId, processType);

export const contributeAppliesKey = (groupId: string, applyStatus?: string, filterBy?: string) =>
  join(groupId, applyStatus || ALL, filterBy || ALL);

/** The keys of all lists of requests with this `applyStatus`: the unfiltered list, and those filtered by stars. */
export const contributeAppliesKeys = (groupId: string, applyStatus: string) =>
  [ALL, 'none', 'score3', 'score4', 'score5'].map(filterBy => contributeAppliesKey(groupId, applyStatus, filterBy));

export const recommendedAppliesKey = (groupId: string) => join(groupId, 'recommended');

export const groupHomeworkKey = (groupId: string, markup?: number) => join(groupId, markup || ALL);

export const statusRankingKey = (rule: string, period: string) => join(rule, period);

export const plateStateKey = (expiredFlag?: boolean) => (expiredFlag ? 'expired' : 'activated');

/** With a `reviewStatus`, each `sortBy` has its own list. Without a `reviewStatus`, there is only one list. */
export const activityFeedsKey = (groupId: string, reviewStatus?: string, sortBy?: string) =>
  reviewStatus ? joinNonEmpty(groupId, reviewStatus, sortBy) : groupId;

export const isActivityFeedsKey = (key: string, groupId: string) => key === groupId || key.startsWith(`${groupId}_`);
