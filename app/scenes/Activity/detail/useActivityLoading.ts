import {useCallback, useEffect, useRef, useState} from 'react';
import {useReturn} from '@/app/components/useReturn';
import {useIsShowing} from '@/app/router';
import {isGone} from '@/app/services/cloud';
import {outcome} from '@/packages/common/outcome';
import {useFirstComments} from '../../Comment/useFirstComments';
import type {Missing} from '../../Common/MissingPage';
import type {ActivityDetailProps, ActivityView} from './activityDetailProps';

const NOT_FOUND = 2;

/** Loads an activity, its first messages, and the activity again when the store has given it up for another one. */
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
  /** Counts what the page was asked to show: answers to an earlier question come too late. */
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
    // the page may show what it knew before, and then offers to load the messages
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
  // its texts may have been looked through: some are new, some taken out
  useReturn(() => {
    if (isKnown && !isAsking.current) loadActivity(true);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each loss, or two pages would take turns for ever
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

/** The store holds one activity. What the page has shown stays until it is there again, but for another viewer's count. */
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
