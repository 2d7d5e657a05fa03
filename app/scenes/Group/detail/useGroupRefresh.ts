import {useContext, useRef, useState} from 'react';
import {OutOfSight} from '@/app/components/lists/restingLists';
import {showToast} from '@/app/components/overlays/Toast';
import {useMounted} from '@/app/components/useMounted';
import {popIfShowing, useScene} from '@/app/router';
import {GONE_TEXT} from '@/app/services/cloud';
import {outcome} from '@/packages/common/outcome';
import {isGroupGone} from '@/packages/content/actions/groupSupport';
import type {GroupPageProps, GroupTabHandle} from '../groupPage';
import type {GroupPageOperations} from './groupPageOperations';

const LEAVE_AFTER = 200;

interface Refreshing {
  /** The list of the tab that shows. */
  activeList: () => GroupTabHandle | undefined;
  /** Pinned articles stand in the lists, not in the ranking. */
  hasPinned: () => boolean;
  onRefresh?: () => unknown;
  /** The group has come as it is for this viewer. */
  onDetail?: (viewerId?: string) => void;
}

/** Fetches a group with what stands around its lists; from the second time on also the list that shows. */
export function useGroupRefresh(
  props: GroupPageProps,
  operations: GroupPageOperations,
  {activeList, hasPinned, onRefresh, onDetail}: Refreshing,
) {
  const {id: sceneId, isShowing} = useScene();
  const [hasFailed, setFailed] = useState(false);
  const [isGone, setGone] = useState(false);
  const latest = useRef(props);
  latest.current = props;
  const isOutOfSight = useRef(false);
  isOutOfSight.current = useContext(OutOfSight);
  const isMounted = useMounted();
  const wasLoaded = useRef(false);

  /** Nothing comes over another page, or another tab, to which the user went meanwhile. */
  const isSeen = () => isMounted() && !isOutOfSight.current && isShowing();

  function leave() {
    setGone(true);
    if (!isSeen()) return;
    showToast({text: GONE_TEXT});
    if (!operations.isTab) setTimeout(() => popIfShowing(sceneId), LEAVE_AFTER);
  }

  async function fetchDetail(noCache: boolean) {
    const {groupId, activeUserId, from, fetchGroupDetail} = latest.current;
    const adminOnly = operations.fetchGroupAdminOnly();
    const detail = await outcome(fetchGroupDetail, {groupId, currentUser: activeUserId, adminOnly, from, noCache});
    if (!isMounted()) return;
    setFailed(!detail.ok);
    if (detail.ok && activeUserId === latest.current.activeUserId) onDetail?.(activeUserId);
    if (!detail.ok && isGroupGone(detail.error)) return leave();
    // the page has drawn by then what has come
    setTimeout(() => {
      if (latest.current.site.abstUser && isSeen()) operations.guideConfig?.(latest.current);
    });
  }

  async function refreshDatas() {
    setFailed(false);
    const {groupId, fetchGroupStickFeeds} = latest.current;
    const isAgain = wasLoaded.current;
    wasLoaded.current = true;
    if (isAgain) onRefresh?.();
    const list = isAgain ? Promise.resolve(activeList()?.refreshDatas?.()) : undefined;
    const pin = async () => {
      if (hasPinned()) await outcome(fetchGroupStickFeeds, {groupId, noCache: isAgain});
    };
    await Promise.allSettled([
      fetchDetail(isAgain),
      operations.pinsLast ? list?.then(pin) : pin(),
      operations.fetchMore?.(latest.current),
      list,
    ]);
  }
  return {refreshDatas, hasFailed, isGone};
}
