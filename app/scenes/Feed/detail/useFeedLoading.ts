import {useCallback, useEffect, useRef, useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {useMounted} from '@/app/components/useMounted';
import {useReturn} from '@/app/components/useReturn';
import {isGone} from '@/app/services/cloud';
import {useFirstComments} from '../../Comment/useFirstComments';
import type {Missing} from '../../Common/MissingPage';
import {handleReceiveGift} from '../gifts/handleReceiveGift';
import type {FeedDetailProps} from './feedDetailProps';
import {ended, type PartState, useFeedParts} from './useFeedParts';

const FULL_LOAD_AFTER = 500;

/** Loads an article: its text at once, half a second later all that stands around it. */
export function useFeedLoading(props: FeedDetailProps, onFullLoad: () => void) {
  const {feedId} = props;
  const [text, setText] = useState<PartState>(props.content ? 'ready' : 'loading');
  const [whole, setWhole] = useState<PartState>('loading');
  const [isLost, setLost] = useState(false);
  const {comments, ...first} = useFirstComments(props.fetchCommentsByParent);
  const {forgetComments, awaitComments, failComments} = first;
  const latest = useRef(props);
  const isMounted = useMounted();
  useEffect(() => {
    latest.current = props;
  });

  /** Only for the page as it is now: it may be closed by then, or show another article. */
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
        setText(ended(false));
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

  /** Whether the last full load brought the article. */
  const hasWhole = useRef(false);
  const loadAll = useCallback(
    async ({tellPoints = false, anew = false} = {}) => {
      const {feedId: id, from, ...actions} = latest.current;
      const noCache = anew || actions.noCache;
      const byItself = {commentCount: 0, loadCommentFlag: false, loadReviewFlag: false, loadContributeGroups: false};
      try {
        const answer = await actions.fetchFeedContent({feedId: id, from, noCache, ...byItself});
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
          setWhole(ended(false));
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
    // goes on after the page has closed: the article was opened, and counts as read
    setTimeout(() => {
      handleReceiveGift(props);
      ifCurrent(feedId, onFullLoad);
      loadAll({tellPoints: true});
    }, FULL_LOAD_AFTER);
  }, [feedId]);

  const isStored = Boolean(props.id);
  // deleted while the page is open
  useEffect(() => (isStored ? () => ifCurrent(feedId, () => setLost(true)) : undefined), [isStored, feedId, ifCurrent]);
  // what was done elsewhere may have changed its numbers; where nothing changed, the cache answers
  useReturn(() => {
    if (!isStored) return;
    loadText();
    loadPart('groups', feedId);
  });

  /** Asks for what failed; the cache answers for the rest. */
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

  // either load brings the text: that it can't be had is told when both have ended, and doesn't flash up between them
  const isLoadingContent = whole !== 'ready' && (text === 'loading' || (text === 'failed' && whole === 'loading'));
  const hasFailed = whole === 'failed' && !isLoadingContent;
  const missing: Missing | undefined = isLost ? 'gone' : hasFailed ? 'failed' : undefined;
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
