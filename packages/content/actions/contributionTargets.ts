import type {ActionContext} from '@/packages/common/asyncAction';
import {requireSameUser} from '@/packages/common/slices';
import {fetchFeedContentSimple, parseIncomingFeedContentSimple} from '../api/feedReading';
import {feedById} from '../model/feed/lookups';
import type {FeedFields} from '../model/records/feed/Feed';

type Placed = Partial<Pick<FeedFields, 'tags' | 'ctrbTags' | 'category' | 'privacy'>>;

/** The groups that a user has chosen for an article. */
export interface ChosenTargets {
  ctrbTags: string[];
  /**
   * The lists of groups that the user has seen: the one with which his page began, and each that he has sent since,
   * because its response may have been lost. The default is the stored list.
   */
  knownTags?: string[][];
}

/** Kind and id of a group. Its name and the public flag may differ between two lists. */
const placeOf = (tag: string) => tag.split('_', 2).join('_');
const isIn = (tags: string[], tag: string) => tags.some(other => placeOf(other) === placeOf(tag));
const isPlate = (tag: string) => tag.startsWith('plate_');
const inPublic = (tag: string) => tag.replace(/^([^_]*_[^_]*)_0(?=_|$)/, '$1_1');

/**
 * Applies the user's changes to the newest list: adds the groups that a known list lacks, and removes those that he has
 * removed.
 */
export function mergeTargets({ctrbTags: newest = [], category}: Placed, ctrbTags: string[], knownTags: string[][]) {
  const added = ctrbTags.filter(tag => knownTags.some(tags => !isIn(tags, tag)));
  // only notices and activities may be in several plates
  const hasOnePlate = category !== 'noticeFeed' && category !== 'activityFeed';
  const isLeft = (tag: string) =>
    knownTags.some(tags => isIn(tags, tag)) || (hasOnePlate && isPlate(tag) && added.some(isPlate));
  const kept = newest.filter(tag => isIn(ctrbTags, tag) || !isLeft(tag));
  return [
    ...kept.map(tag => ctrbTags.find(own => placeOf(own) === placeOf(tag)) ?? tag),
    ...added.filter(tag => !isIn(kept, tag)),
  ];
}

/**
 * The groups to send with a change of a published article. The list must be complete: the backend removes the article
 * from all others, and other users may have added some since the page began. `newest` is the backend's article, if it
 * was just fetched.
 */
export async function fetchTargets(
  {read, ...atStart}: Pick<ActionContext<unknown>, 'read' | 'state' | 'getState'>,
  {feedId, ctrbTags, knownTags, privacy}: ChosenTargets & {feedId: string; privacy?: boolean},
  newest?: Placed,
) {
  const feed: Placed =
    newest ?? parseIncomingFeedContentSimple(await read(fetchFeedContentSimple, {feedId, noCache: true})).feed;
  requireSameUser(atStart);
  const places = mergeTargets(feed, ctrbTags, knownTags ?? [feedById(atStart.state, feedId).ctrbTags]);
  const isPublished = privacy === false && feed.privacy;
  return {tags: feed.tags ?? [], ctrbTags: isPublished ? places.map(inPublic) : places};
}
