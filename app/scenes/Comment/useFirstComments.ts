import {useMemo, useRef, useState} from 'react';
import {outcome} from '@/packages/common/outcome';
import type {fetchCommentsByParent} from '@/packages/content/actions';
import type {CommentsLoad} from './CommentsUnder';

const NONE: CommentsLoad = {state: 'loading', count: 0};

type Fetch = (params: Parameters<typeof fetchCommentsByParent>[0]) => unknown;

/** The first comments on an article, for the page that scrolls them. */
export function useFirstComments(fetch: Fetch) {
  const [comments, setComments] = useState(NONE);
  const latest = useRef(fetch);
  latest.current = fetch;
  const changes = useMemo(
    () => ({
      /** The page shows another article. */
      forgetComments: () => setComments(NONE),
      /** Comments that are there stay until the new ones have come, or the page would jump. */
      awaitComments: () => setComments(old => (old.state === 'ready' ? old : {...old, state: 'loading'})),
      failComments: () => setComments(old => ({...old, state: 'failed'})),
      /** `isWanted` tells, once they have come, whether the page still shows the article. */
      async loadComments(id: string, isWanted: () => boolean, noCache?: boolean) {
        const params = {page: 0, pageSize: 10, parentInfo: {type: 'feed', id}, noCache} as const;
        const {ok} = await outcome(latest.current, params);
        if (isWanted()) setComments(({count}) => (ok ? {state: 'ready', count: count + 1} : {state: 'failed', count}));
      },
    }),
    [],
  );
  return {comments, ...changes};
}
