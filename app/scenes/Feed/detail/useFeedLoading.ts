import {useCallback, useEffect, useRef, useState} from 'react';
import {showToast} from '@/app/components/overlays/Toast';
import {useMounted} from '@/app/components/useMounted';
import {osName} from '@/app/platform/os';
import {isGone} from '@/app/services/cloud';
import {useFirstComments} from '../../Comment/useFirstComments';
import type {Missing} from '../../Common/MissingPage';
import {handleReceiveGift} from '../gifts/handleReceiveGift';
import type {FeedDetailProps} from './feedDetailProps';

const FULL_LOAD_AFTER = 500;

const reasonOf = (error: any): Missing => (isGone(error) ? 'gone' : 'failed');

/** Loads an article: its text at once, half a second later all that stands around it. */
export function useFeedLoading(props: FeedDetailProps, onFullLoad: () => void) {
  const {feedId} = props;
  const [isLoadingContent, setLoadingContent] = useState(!props.content);
  const [isLoadingData, setLoadingData] = useState(true);
  const [missing, setMissing] = useState<Missing>();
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

  const loadText = useCallback(async () => {
    const {feedId: id, from, noCache, fetchFeedContentSimple} = latest.current;
    try {
      await fetchFeedContentSimple({feedId: id, from, noCache});
    } catch (error) {
      ifCurrent(id, () => setMissing(reasonOf(error)));
    }
    ifCurrent(id, () => setLoadingContent(false));
  }, [ifCurrent]);

  const loadComments = useCallback(
    (noCache?: boolean) => {
      const {feedId: id} = latest.current;
      return first.loadComments(id, () => isMounted() && latest.current.feedId === id, noCache);
    },
    [first.loadComments, isMounted],
  );

  const loadAll = useCallback(
    async ({tellPoints = false, anew = false} = {}) => {
      const {feedId: id, from, ...actions} = latest.current;
      const noCache = anew || actions.noCache;
      try {
        const params = {feedId: id, commentCount: 0, loadCommentFlag: false, from, noCache};
        const answer = await actions.fetchFeedContent(params);
        ifCurrent(id, () => setMissing(undefined));
        actions.fetchFeedDeluxeLikeCountDetail?.({feedId: id, platform: osName});
        loadComments(noCache);
        const point = answer?.point ?? 0;
        if (tellPoints && point > 0) ifCurrent(id, () => showToast({text: `浏览文章积分+${point}`, type: 'success'}));
      } catch (error) {
        ifCurrent(id, () => {
          setMissing(reasonOf(error));
          failComments();
        });
      }
      ifCurrent(id, () => setLoadingData(false));
    },
    [ifCurrent, loadComments, failComments],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: each article is loaded once
  useEffect(() => {
    setMissing(undefined);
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
  useEffect(
    () => (isStored ? () => ifCurrent(feedId, () => setMissing('gone')) : undefined),
    [isStored, feedId, ifCurrent],
  );

  const reload = useCallback(async () => {
    setMissing(undefined);
    setLoadingContent(true);
    setLoadingData(true);
    awaitComments();
    await Promise.all([loadText(), loadAll()]);
  }, [loadText, loadAll, awaitComments]);

  // either load brings the text: that it can't be had is told when both have ended, and doesn't flash up between them
  const isSettled = missing === 'gone' || !(isLoadingContent || isLoadingData);
  return {
    isLoadingContent: isLoadingContent || (missing === 'failed' && !isSettled),
    isLoadingData,
    missing: isSettled ? missing : undefined,
    refresh: useCallback(() => loadAll({anew: true}), [loadAll]),
    reload,
    comments,
    reloadComments: useCallback(() => {
      awaitComments();
      loadComments(true);
    }, [loadComments, awaitComments]),
  };
}
