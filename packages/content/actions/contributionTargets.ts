import type {ActionContext} from '@/packages/common/asyncAction';
import {readAgainIfLost} from '@/packages/common/readAgainIfLost';
import {requireSameUser} from '@/packages/common/slices';
import {fetchFeedContentSimple, parseIncomingFeedContentSimple} from '../api/feedReading';
import {feedById} from '../model/feed/lookups';
import type {FeedFields} from '../model/records/feed/Feed';

type Placed = Partial<Pick<FeedFields, 'tags' | 'ctrbTags' | 'category' | 'privacy'>>;

/** The groups that a user has chosen for an article. */
export interface ChosenTargets {
  ctrbTags: string[];
  /**
   * Earlier versions of `ctrbTags`, to find out what the user has changed: the list when he opened the page, and each
   * list that the page has sent since. The default is the feed's stored list.
   */
  knownTags?: string[][];
}

/** The kind and id of a group, without the public flag and the name, which may differ between two lists. */
const groupKeyOf = (tag: string) => tag.split('_', 2).join('_');
const isIn = (tags: string[], tag: string) => tags.some(other => groupKeyOf(other) === groupKeyOf(tag));
const isPlate = (tag: string) => tag.startsWith('plate_');
const asPublic = (tag: string) => tag.replace(/^([^_]*_[^_]*)_0(?=_|$)/, '$1_1');

/**
 * Applies the user's changes to the newest `ctrbTags`. His changes are the differences between his own `ctrbTags` and
 * the earlier lists in `knownTags`.
 */
export function mergeTargets({ctrbTags: newest = [], category}: Placed, ctrbTags: string[], knownTags: string[][]) {
  const added = ctrbTags.filter(tag => knownTags.some(tags => !isIn(tags, tag)));
  // only notices and activities may be in several plates
  const hasOnePlate = category !== 'noticeFeed' && category !== 'activityFeed';
  const mayRemove = (tag: string) =>
    knownTags.some(tags => isIn(tags, tag)) || (hasOnePlate && isPlate(tag) && added.some(isPlate));
  const kept = newest.filter(tag => isIn(ctrbTags, tag) || !mayRemove(tag));
  return [
    ...kept.map(tag => ctrbTags.find(own => groupKeyOf(own) === groupKeyOf(tag)) ?? tag),
    ...added.filter(tag => !isIn(kept, tag)),
  ];
}

/**
 * Fetches the newest groups of a published article and applies the user's changes to them. An outdated list would
 * remove the article from groups that others have added. `newest` is the article, if the caller has just fetched it.
 */
export async function fetchMergedTargets(
  {read, ...atStart}: Pick<ActionContext<unknown>, 'read' | 'state' | 'getState'>,
  {feedId, ctrbTags, knownTags, privacy}: ChosenTargets & {feedId: string; privacy?: boolean},
  newest?: Placed,
) {
  const fetchFeed = () => read(fetchFeedContentSimple, {feedId, noCache: true});
  const feed: Placed = newest ?? parseIncomingFeedContentSimple(await readAgainIfLost(fetchFeed)).feed;
  requireSameUser(atStart);
  const targets = mergeTargets(feed, ctrbTags, knownTags ?? [feedById(atStart.state, feedId).ctrbTags]);
  const becomesPublic = privacy === false && feed.privacy;
  return {tags: feed.tags ?? [], ctrbTags: becomesPublic ? targets.map(asPublic) : targets};
}
