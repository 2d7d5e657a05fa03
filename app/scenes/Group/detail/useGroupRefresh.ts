import {useContext, useRef, useState} from 'react';
import {HiddenContext} from '@/app/components/lists/hiddenLists';
import {showToast} from '@/app/components/overlays/Toast';
import {useMounted} from '@/app/components/useMounted';
import {popIfShowing, useScene} from '@/app/router';
import {GONE_TEXT} from '@/app/services/cloud';
import {outcome} from '@/packages/common/outcome';
import {useFailedLoad} from '@/packages/common/useReload';
import {isGroupGone} from '@/packages/content/actions/groupSupport';
import type {GroupPageProps, GroupTabHandle} from '../groupPage';
import type {GroupPageOperations} from './groupPageOperations';

const LEAVE_AFTER = 200;

interface Refreshing {
  activeList: () => GroupTabHandle | undefined;
  /** False for the ranking, which has no pinned articles. */
  hasPinned: () => boolean;
  onRefresh?: () => unknown;
  /** Called when the group and the roles of the user `viewerId` have loaded. */
  onDetail?: (viewerId?: string) => void;
}

/** Loads a group and its pinned articles. From the second refresh on, it also reloads the active list. */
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
  isOutOfSight.current = useContext(HiddenContext);
  const isMounted = useMounted();
  const wasLoaded = useRef(false);

  /** False if another page or tab covers this one: then no toast or hint may appear. */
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
    // wait until the loaded group has rendered
    setTimeout(() => {
      if (latest.current.site.abstUser && isSeen()) operations.guideConfig?.(latest.current);
    });
  }

  // any button "点击重新加载" on the page also reloads the group, because a stored group shows no such button
  useFailedLoad(hasFailed && Boolean(props.site.abstUser), () => fetchDetail(true));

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
