import type {CorpusPlace} from '../actionTypes/group';

/** The keys under which the slice keeps its lists; reducers and selectors both take them from here. */

type Part = string | number | undefined;

const join = (...parts: Part[]) => parts.join('_');
const joinGiven = (...parts: Part[]) =>
  parts.filter(part => part !== undefined && part !== null && part !== '').join('_');

/** 0 and nothing both mean all of them. */
const ALL = 'all';

interface Inbox {
  userId?: string;
  inboxType?: string;
  feedType?: string;
  searchKey?: string;
}

const inboxKey = ({userId, inboxType, feedType}: Inbox) => join(userId, inboxType, feedType || 'article');

export const socialStatusKey = (inbox: Inbox) => joinGiven(inboxKey(inbox), inbox.searchKey);

export const filteredStatusKey = (inbox: Inbox & {groupId?: string}) =>
  joinGiven(inboxKey(inbox), inbox.groupId, inbox.searchKey);

/** What the lists of one corpus have in common; empty for what is no corpus. */
export function corpusKeyBase({corpusType, corpusId, groupId, year, month, week}: CorpusPlace): string {
  if (corpusType === 'topic') return join(corpusType, corpusId);
  return corpusType === 'weekly' ? join(corpusType, groupId, year, month, week) : '';
}

export function corpusKey(place: CorpusPlace, markup?: number): string {
  const base = corpusKeyBase(place);
  return base && join(base, markup || ALL);
}

export const userProcessesKey = (userId?: string, processType?: string) => joinGiven(userId, processType);

export const contributeAppliesKey = (groupId: string, applyStatus?: string, filterBy?: string) =>
  join(groupId, applyStatus || ALL, filterBy || ALL);

/** The same applications by how many stars their feeds have. */
export const contributeAppliesKeys = (groupId: string, applyStatus: string) =>
  [ALL, 'none', 'score3', 'score4', 'score5'].map(filterBy => contributeAppliesKey(groupId, applyStatus, filterBy));

export const recommendedKey = (groupId: string) => join(groupId, 'recommended');

export const groupHomeworkKey = (groupId: string, markup?: number) => join(groupId, markup || ALL);

export const statusRankingKey = (rule: string, period: string) => join(rule, period);

export const plateStateKey = (expiredFlag?: boolean) => (expiredFlag ? 'expired' : 'activated');

/** Whoever chooses by reviews gets a list for each choice; all others share one. */
export const activityFeedsKey = (groupId: string, reviewStatus?: string, sortBy?: string) =>
  reviewStatus ? joinGiven(groupId, reviewStatus, sortBy) : groupId;

export const isOfActivity = (key: string, groupId: string) => key === groupId || key.startsWith(`${groupId}_`);
