import {useCallback, useEffect, useRef, useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {useMounted} from '@/app/components/useMounted';
import {useOnReturn, useWhenShowing} from '@/app/components/useOnReturn';
import {isGone} from '@/app/services/cloud';
import {useFirstComments} from '../../Comment/useFirstComments';
import type {MissingReason} from '../../Common/MissingPage';
import {handleReceiveGift} from '../gifts/handleReceiveGift';
import type {FeedDetailProps} from './feedDetailProps';
import {type PartState, partStateAfterLoad, useFeedParts} from './useFeedParts';

const FULL_LOAD_AFTER = 500;

/** Loads the text of an article at once, and half a second later all the rest (the full load). */
export function useFeedLoading(props: FeedDetailProps, onFullLoad: () => void) {
  const {feedId} = props;
  const [text, setText] = useState<PartState>(props.content ? 'ready' : 'loading');
  const [whole, setWhole] = useState<PartState>('loading');
  const [isLost, setLost] = useState(false);
  const {comments, ...first} = useFirstComments(props.fetchCommentsByParent);
  const {forgetComments, awaitComments, failComments} = first;
  const latest = useRef(props);
  const isMounted = useMounted();
  const whenShowing = useWhenShowing();
  useEffect(() => {
    latest.current = props;
  });

  /** Runs `change` only if the page is open and still shows this article. */
  const ifCurrent = useCallback(
    (id: string, change: () => void) => {
      if (isMounted() && latest.current.feedId === id) change();
    },
    [isMounted],
  );
  const {parts, loadPart, loadParts, forgetParts, awaitParts, failParts} = useFeedParts(props, ifCurrent);

  const loadText = useCallback(async () => {
    const {feedId: id, from, noCache, fetchFeedContentSimple} = latest.current;
    try {
      await fetchFeedContentSimple({feedId: id, from, noCache});
      ifCurrent(id, () => setText('ready'));
    } catch (error: any) {
      ifCurrent(id, () => {
        setText(partStateAfterLoad(false));
        if (isGone(error)) setLost(true);
      });
    }
  }, [ifCurrent]);

  const loadComments = useCallback(
    (noCache?: boolean) => {
      const {feedId: id} = latest.current;
      return first.loadComments(id, () => isMounted() && latest.current.feedId === id, noCache);
    },
    [first.loadComments, isMounted],
  );

  /** Whether the last full load succeeded. */
  const hasWhole = useRef(false);
  const loadAll = useCallback(
    async ({tellPoints = false, anew = false} = {}) => {
      const {feedId: id, from, ...actions} = latest.current;
      const noCache = anew || actions.noCache;
      const loadedSeparately = {
        commentCount: 0,
        loadCommentFlag: false,
        loadReviewFlag: false,
        loadContributeGroups: false,
      };
      try {
        const answer = await actions.fetchFeedContent({feedId: id, from, noCache, ...loadedSeparately});
        ifCurrent(id, () => {
          hasWhole.current = true;
          setLost(false);
          setWhole('ready');
        });
        loadParts(id, noCache);
        loadComments(noCache);
        const point = answer?.point ?? 0;
        if (tellPoints && point > 0) showToast({text: `浏览文章积分+${point}`, type: 'success'});
      } catch (error: any) {
        ifCurrent(id, () => {
          hasWhole.current = false;
          if (isGone(error)) setLost(true);
          setWhole(partStateAfterLoad(false));
          failParts();
          failComments();
        });
      }
    },
    [ifCurrent, loadParts, loadComments, failParts, failComments],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: each article is loaded once
  useEffect(() => {
    hasWhole.current = false;
    setLost(false);
    setText(props.content ? 'ready' : 'loading');
    setWhole('loading');
    forgetParts();
    forgetComments();
    loadText();
    // not cancelled when the page closes: the full load makes the backend count the article as read
    setTimeout(() => {
      whenShowing(() => ifCurrent(feedId, () => handleReceiveGift(props)));
      ifCurrent(feedId, onFullLoad);
      loadAll({tellPoints: true});
    }, FULL_LOAD_AFTER);
  }, [feedId]);

  const isStored = Boolean(props.id);
  // the article has left the store, so it was deleted while the page was open
  useEffect(() => (isStored ? () => ifCurrent(feedId, () => setLost(true)) : undefined), [isStored, feedId, ifCurrent]);
  // other pages may have changed the counts; if nothing has changed, the request cache responds
  useOnReturn(() => {
    if (!isStored) return;
    loadText();
    loadPart('groups', feedId);
  });

  /** Repeats the failed requests. The request cache responds to the others. */
  const reload = useCallback(async () => {
    awaitParts();
    awaitComments();
    const {feedId: id} = latest.current;
    if (hasWhole.current) return void (await Promise.all([loadParts(id), loadComments()]));
    setLost(false);
    setText(old => (old === 'ready' ? old : 'loading'));
    setWhole(old => (old === 'ready' ? old : 'loading'));
    await Promise.all([loadText(), loadAll()]);
  }, [loadText, loadAll, loadParts, loadComments, awaitParts, awaitComments]);

  // both requests return the text, so a failure shows only after both have ended
  const isLoadingContent = whole !== 'ready' && (text === 'loading' || (text === 'failed' && whole === 'loading'));
  const hasFailed = whole === 'failed' && !isLoadingContent;
  const missing: MissingReason | undefined = isLost ? 'gone' : hasFailed ? 'failed' : undefined;
  return {
    isLoadingContent,
    isLoadingData: whole === 'loading',
    isWhole: whole === 'ready',
    missing,
    parts,
    refresh: useCallback(() => loadAll({anew: true}), [loadAll]),
    reload,
    recount: loadText,
    comments,
    reloadComments: useCallback(() => {
      awaitComments();
      loadComments(true);
    }, [loadComments, awaitComments]),
  };
}
