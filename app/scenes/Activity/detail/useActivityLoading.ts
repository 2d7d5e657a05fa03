import {useCallback, useEffect, useRef, useState} from 'react';
import {useOnReturn} from '@/app/components/useOnReturn';
import {useIsShowing} from '@/app/router';
import {isGone} from '@/app/services/cloud';
import {outcome} from '@/packages/common/outcome';
import {useFirstComments} from '../../Comment/useFirstComments';
import type {MissingReason} from '../../Common/MissingPage';
import type {ActivityDetail, ActivityDetailProps} from './activityDetailProps';

const NOT_FOUND = 2;

/**
 * Loads an activity and its first comments. The store holds only one activity: if another page has replaced it, this
 * page loads its own again when the user returns.
 */
export function useActivityLoading(props: ActivityDetailProps) {
  const {groupId, activeUserId} = props;
  const {activity, isInStore} = useLastKnown(props);
  const isShowing = useIsShowing();
  const [isLoading, setLoading] = useState(true);
  const [missing, setMissing] = useState<MissingReason>();
  const {comments, ...first} = useFirstComments(props.fetchCommentsByParent);
  const {forgetComments, awaitComments, failComments} = first;
  const latest = useRef(props);
  latest.current = props;
  /** Number of the latest load. Responses to earlier loads are ignored. */
  const latestLoad = useRef(0);
  const requestedId = useRef<string>(undefined);
  const isRequesting = useRef(false);

  const loadComments = useCallback(
    (id: string, noCache?: boolean) => {
      const thisLoad = latestLoad.current;
      return first.loadComments(id, () => thisLoad === latestLoad.current, noCache);
    },
    [first.loadComments],
  );

  const loadActivity = useCallback(async (noCache?: boolean) => {
    const thisLoad = latestLoad.current;
    const {groupId: id, from, activeUserId: userId, fetchActivityInfo} = latest.current;
    setLoading(Boolean(id));
    if (!id) return undefined;
    isRequesting.current = true;
    setMissing(undefined);
    const params = {groupId: id, from, userId, includeMyContributeCnt: Boolean(userId), noCache};
    const answer = await outcome(fetchActivityInfo, params);
    if (thisLoad !== latestLoad.current) return undefined;
    isRequesting.current = false;
    setLoading(false);
    if (!answer.ok) setMissing(answer.error?.code === NOT_FOUND || isGone(answer.error) ? 'gone' : 'failed');
    return answer.ok ? answer.value?.feedId : undefined;
  }, []);

  const load = useCallback(async () => {
    latestLoad.current += 1;
    const thisLoad = latestLoad.current;
    const isAnother = requestedId.current !== latest.current.groupId;
    requestedId.current = latest.current.groupId;
    if (isAnother) forgetComments();
    else awaitComments();
    const feedId = await loadActivity();
    if (feedId) await loadComments(feedId);
    // if the activity was loaded before, it stays visible; its comments show a failure and a button to reload
    else if (thisLoad === latestLoad.current) failComments();
  }, [loadActivity, loadComments, forgetComments, awaitComments, failComments]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again only for another activity or viewer
  useEffect(() => {
    load();
    return () => {
      latestLoad.current += 1;
    };
  }, [groupId, activeUserId]);

  const isKnown = Boolean(activity.groupId);
  // the user or others may have contributed or removed articles meanwhile, which changes the counts
  useOnReturn(() => {
    if (isKnown && !isRequesting.current) loadActivity(true);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the page shows or the store changes
  useEffect(() => {
    if (isShowing && isKnown && !isInStore && !isRequesting.current) loadActivity();
  }, [isShowing, isInStore]);

  return {
    activity,
    isLoading,
    missing: isKnown && missing === 'failed' ? undefined : missing,
    reload: load,
    comments,
    reloadComments: useCallback(
      (feedId: string) => {
        awaitComments();
        loadComments(feedId, true);
      },
      [loadComments, awaitComments],
    ),
  };
}

/**
 * Returns this page's activity, even if the store now has another one. `myContributeCnt` is removed when another user
 * signs in.
 */
function useLastKnown({groupId, activeUserId, activityInfo}: ActivityDetailProps) {
  const lastKnown = useRef<{activity: ActivityDetail; viewer?: string}>(undefined);
  const isInStore = Boolean(groupId) && activityInfo.groupId === groupId;
  if (isInStore) lastKnown.current = {activity: activityInfo, viewer: activeUserId};
  else if (lastKnown.current?.activity.groupId !== groupId) lastKnown.current = undefined;
  else if (lastKnown.current && lastKnown.current.viewer !== activeUserId) {
    lastKnown.current = {activity: {...lastKnown.current.activity, myContributeCnt: undefined}, viewer: activeUserId};
  }
  return {activity: lastKnown.current?.activity ?? activityInfo, isInStore};
}
