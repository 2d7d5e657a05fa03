import {useCallback, useEffect, useRef, useState} from 'react';
import {useOnReturn} from '@/app/components/useOnReturn';
import {useIsShowing} from '@/app/router';
import {isGone} from '@/app/services/cloud';
import {outcome} from '@/packages/common/outcome';
import {useFirstComments} from '../../Comment/useFirstComments';
import type {Missing} from '../../Common/MissingPage';
import type {ActivityDetailProps, ActivityView} from './activityDetailProps';

const NOT_FOUND = 2;

/**
 * Loads an activity and its first comments. The store holds only one activity, so a page that shows again may have to
 * reload its own.
 */
export function useActivityLoading(props: ActivityDetailProps) {
  const {groupId, activeUserId} = props;
  const {activity, isHeld} = useLastKnown(props);
  const isShowing = useIsShowing();
  const [isLoading, setLoading] = useState(true);
  const [missing, setMissing] = useState<Missing>();
  const {comments, ...first} = useFirstComments(props.fetchCommentsByParent);
  const {forgetComments, awaitComments, failComments} = first;
  const latest = useRef(props);
  latest.current = props;
  /** Number of the current load: responses to earlier ones are ignored. */
  const question = useRef(0);
  const asksFor = useRef<string>(undefined);
  const isAsking = useRef(false);

  const loadComments = useCallback(
    (id: string, noCache?: boolean) => {
      const asked = question.current;
      return first.loadComments(id, () => asked === question.current, noCache);
    },
    [first.loadComments],
  );

  const loadActivity = useCallback(async (noCache?: boolean) => {
    const asked = question.current;
    const {groupId: id, from, activeUserId: userId, fetchActivityInfo} = latest.current;
    setLoading(Boolean(id));
    if (!id) return undefined;
    isAsking.current = true;
    setMissing(undefined);
    const params = {groupId: id, from, userId, includeMyContributeCnt: Boolean(userId), noCache};
    const answer = await outcome(fetchActivityInfo, params);
    if (asked !== question.current) return undefined;
    isAsking.current = false;
    setLoading(false);
    if (!answer.ok) setMissing(answer.error?.code === NOT_FOUND || isGone(answer.error) ? 'gone' : 'failed');
    return answer.ok ? answer.value?.feedId : undefined;
  }, []);

  const load = useCallback(async () => {
    question.current += 1;
    const asked = question.current;
    const isAnother = asksFor.current !== latest.current.groupId;
    asksFor.current = latest.current.groupId;
    if (isAnother) forgetComments();
    else awaitComments();
    const feedId = await loadActivity();
    if (feedId) await loadComments(feedId);
    // if the activity was loaded before, it stays visible, and its comments offer to reload
    else if (asked === question.current) failComments();
  }, [loadActivity, loadComments, forgetComments, awaitComments, failComments]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another activity, or another viewer with contributions of his own
  useEffect(() => {
    load();
    return () => {
      question.current += 1;
    };
  }, [groupId, activeUserId]);

  const isKnown = Boolean(activity.groupId);
  // articles may have been contributed or removed meanwhile, which changes the counts
  useOnReturn(() => {
    if (isKnown && !isAsking.current) loadActivity(true);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: when another activity replaces this one in the store
  useEffect(() => {
    if (isShowing && isKnown && !isHeld && !isAsking.current) loadActivity();
  }, [isShowing, isHeld]);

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

/** Returns the activity even while the store holds another one. For another viewer `myContributeCnt` is dropped. */
function useLastKnown({groupId, activeUserId, activityInfo}: ActivityDetailProps) {
  const known = useRef<{activity: ActivityView; viewer?: string}>(undefined);
  const isHeld = Boolean(groupId) && activityInfo.groupId === groupId;
  if (isHeld) known.current = {activity: activityInfo, viewer: activeUserId};
  else if (known.current?.activity.groupId !== groupId) known.current = undefined;
  else if (known.current && known.current.viewer !== activeUserId) {
    known.current = {activity: {...known.current.activity, myContributeCnt: undefined}, viewer: activeUserId};
  }
  return {activity: known.current?.activity ?? activityInfo, isHeld};
}
