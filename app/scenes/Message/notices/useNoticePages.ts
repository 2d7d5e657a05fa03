import {useCallback, useEffect, useRef, useState} from 'react';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {outcome} from '@/packages/common/outcome';
import type {NotificationDetailProvidedProps} from '@/packages/messaging/containers/notificationContainers';

type Loading = Pick<
  NotificationDetailProvidedProps,
  'msgs' | 'convs' | 'connectionNumber' | 'loadMoreDatas' | 'loadMoreMessages' | 'hasEnded'
>;

/**
 * The list merges several conversations, each of which loads page by page. Notices older than the last loaded one of an
 * unfinished conversation are hidden, because its next page belongs above them.
 */
export function withoutGaps({msgs, convs, hasEnded}: Pick<Loading, 'msgs' | 'convs' | 'hasEnded'>): Loading['msgs'] {
  const unfinished = convs.filter(id => id && !hasEnded(id));
  const ends = unfinished.map(id => msgs.findLast(({conversation}) => conversation === id)?.time ?? 0);
  const from = Math.max(0, ...ends);
  return msgs.every(({time = 0}) => time >= from) ? msgs : msgs.filter(({time = 0}) => time >= from);
}

/** Loads the newest notices when the page opens and after each reconnect, and older ones at the end of the list. */
export function useNoticePages(props: Loading) {
  const {connectionNumber, loadMoreDatas, loadMoreMessages} = props;
  const [status, setStatus] = useState({isLoading: true, hasFailed: false, isLoadingAll: false});
  const list = useRef<RefreshListViewHandle>(null);
  const latestReload = useRef(0);
  const last = useRef<Promise<unknown>>(Promise.resolve());

  /** Runs requests one by one: an older page must not join notices that the newest page is about to replace. */
  const inTurn = useCallback(<T>(load: () => Promise<T>): Promise<T> => {
    const loading = last.current.then(load);
    last.current = loading;
    return loading;
  }, []);

  const reload = useCallback(async () => {
    latestReload.current += 1;
    const thisReload = latestReload.current;
    setStatus(now => ({...now, isLoading: true, hasFailed: false}));
    const newest = await inTurn(() => outcome(loadMoreDatas, {isinitial: true}));
    if (thisReload !== latestReload.current) return;
    setStatus(now => ({
      isLoading: false,
      hasFailed: !newest.ok,
      isLoadingAll: newest.ok ? newest.value : now.isLoadingAll,
    }));
  }, [inTurn, loadMoreDatas]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: reload after each reconnect (`connectionNumber`)
  useEffect(() => {
    reload();
  }, [reload, connectionNumber]);

  async function loadMore() {
    const older = await inTurn(() => outcome(loadMoreMessages, {}));
    if (older.ok) setStatus(now => ({...now, isLoadingAll: older.value}));
    else console.debug('older notices failed to load: ', older.error?.info);
    list.current?.onLoadingMoreDone();
  }
  const isLoaded = !status.isLoading && !status.hasFailed;
  return {...status, isLoaded, msgs: isLoaded ? withoutGaps(props) : props.msgs, list, reload, loadMore};
}
