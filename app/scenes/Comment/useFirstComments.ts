import {useMemo, useRef, useState} from 'react';
import {outcome} from '@/packages/common/outcome';
import type {fetchCommentsByParent} from '@/packages/content/actions';
import type {CommentsLoadState} from './ArticleComments';

const NONE: CommentsLoadState = {state: 'loading', count: 0};

type Fetch = (params: Parameters<typeof fetchCommentsByParent>[0]) => unknown;

/** Loads the first comments on an article. `ArticleComments` shows them. */
export function useFirstComments(fetch: Fetch) {
  const [comments, setComments] = useState(NONE);
  const latest = useRef(fetch);
  latest.current = fetch;
  const changes = useMemo(
    () => ({
      /** To be called when the page shows another article. */
      forgetComments: () => setComments(NONE),
      /** Keeps the loaded comments until new ones arrive; otherwise the page would jump. */
      awaitComments: () => setComments(old => (old.state === 'ready' ? old : {...old, state: 'loading'})),
      failComments: () => setComments(old => ({...old, state: 'failed'})),
      /** `isWanted` is called after the response: it returns false if the page shows another article by now. */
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
