import type {Work} from '@/packages/common/asyncAction';
import {requireSender} from '@/packages/common/slices';
import {fetchFeedContentSimple, parseIncomingFeedContentSimple} from '../api/feedReading';
import {feedById} from '../model/feed/lookups';
import type {FeedFields} from '../model/records/feed/Feed';

type Placed = Partial<Pick<FeedFields, 'tags' | 'ctrbTags' | 'category' | 'privacy'>>;

/** Where a text is to stand, as somebody chose it on a page. */
export interface Chosen {
  ctrbTags: string[];
  /**
   * The lists that he had before him: as the page began, and each one that he sent since, for its answer may have been
   * lost. Without them he knew what the store holds.
   */
  knownTags?: string[][];
}

/** A group that was renamed, or that got a text in public, is the same place. */
const placeOf = (tag: string) => tag.split('_', 2).join('_');
const isIn = (tags: string[], tag: string) => tags.some(other => placeOf(other) === placeOf(tag));
const isPlate = (tag: string) => tag.startsWith('plate_');
const inPublic = (tag: string) => tag.replace(/^([^_]*_[^_]*)_0(?=_|$)/, '$1_1');

/** The newest list with what was added to the known ones, and without what was taken away. */
export function placesNow({ctrbTags: newest = [], category}: Placed, ctrbTags: string[], knownTags: string[][]) {
  const added = ctrbTags.filter(tag => knownTags.some(tags => !isIn(tags, tag)));
  // only what tells or calls others stands in several plates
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
 * What a change of a published text has to name: the backend takes it out of all other places, and others may have put it
 * there since a page began. `newest` is what the backend holds, if that was just asked.
 */
export async function askPlaces(
  {read, ...begun}: Pick<Work<unknown>, 'read' | 'state' | 'getState'>,
  {feedId, ctrbTags, knownTags, privacy}: Chosen & {feedId: string; privacy?: boolean},
  newest?: Placed,
) {
  const feed: Placed =
    newest ?? parseIncomingFeedContentSimple(await read(fetchFeedContentSimple, {feedId, noCache: true})).feed;
  requireSender(begun);
  const places = placesNow(feed, ctrbTags, knownTags ?? [feedById(begun.state, feedId).ctrbTags]);
  const isPublished = privacy === false && feed.privacy;
  return {tags: feed.tags ?? [], ctrbTags: isPublished ? places.map(inPublic) : places};
}
