import {useCallback, useRef, useState} from 'react';
import {osName} from '@/app/platform/os';
import {outcome} from '@/packages/common/outcome';
import type {FeedDetailProps} from './feedDetailProps';

/** After a failed reload the state stays "ready", because the old data can still be shown. */
export type PartState = 'loading' | 'ready' | 'failed';

export const partStateAfterLoad =
  (ok: boolean) =>
  (old: PartState): PartState =>
    ok || old === 'ready' ? 'ready' : 'failed';

const FETCHES = {
  reviews: 'fetchFeedReviews',
  groups: 'fetchFeedContributeGroups',
  gifts: 'fetchFeedDeluxeLikeCountDetail',
} as const;

type Part = keyof typeof FETCHES;
type Parts = Record<Part, PartState>;

const PARTS = Object.keys(FETCHES) as Part[];
const all = (change: (old: PartState) => PartState) => (old: Parts) =>
  Object.fromEntries(PARTS.map(part => [part, change(old[part])])) as Parts;
export const PARTS_LOADING: Parts = {reviews: 'loading', groups: 'loading', gifts: 'loading'};

/** Loads the reviews, groups and gifts of an article, each with a request of its own. */
export function useFeedParts(props: FeedDetailProps, ifCurrent: (id: string, change: () => void) => void) {
  const [parts, setParts] = useState(PARTS_LOADING);
  const latest = useRef(props);
  latest.current = props;

  const loadPart = useCallback(
    async (part: Part, feedId: string, noCache?: boolean) => {
      const params = {feedId, noCache, platform: osName, ...(part === 'reviews' && {commentCount: 0})};
      const {ok} = await outcome(latest.current[FETCHES[part]], params);
      ifCurrent(feedId, () => setParts(old => ({...old, [part]: partStateAfterLoad(ok)(old[part])})));
    },
    [ifCurrent],
  );
  const loadParts = useCallback(
    (feedId: string, noCache?: boolean) => Promise.all(PARTS.map(part => loadPart(part, feedId, noCache))),
    [loadPart],
  );
  return {
    parts,
    loadPart,
    loadParts,
    forgetParts: useCallback(() => setParts(PARTS_LOADING), []),
    awaitParts: useCallback(() => setParts(all(old => (old === 'ready' ? old : 'loading'))), []),
    failParts: useCallback(() => setParts(all(partStateAfterLoad(false))), []),
  };
}
