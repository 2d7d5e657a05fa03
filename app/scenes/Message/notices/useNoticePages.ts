import {useCallback, useEffect, useRef, useState} from 'react';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {outcome} from '@/packages/common/outcome';
import type {NotificationDetailGiven} from '@/packages/messaging/containers/notificationContainers';

type Loading = Pick<
  NotificationDetailGiven,
  'msgs' | 'convs' | 'line' | 'loadMoreDatas' | 'loadMoreMessages' | 'hasEnded'
>;

/**
 * Of a kind that comes often, the last page reaches less far back than that of a rare one. What is older waits: the next
 * page would come in above it, where nobody looks any more.
 */
export function withoutGaps({msgs, convs, hasEnded}: Pick<Loading, 'msgs' | 'convs' | 'hasEnded'>): Loading['msgs'] {
  const unfinished = convs.filter(id => id && !hasEnded(id));
  const ends = unfinished.map(id => msgs.findLast(({conversation}) => conversation === id)?.time ?? 0);
  const from = Math.max(0, ...ends);
  return msgs.every(({time = 0}) => time >= from) ? msgs : msgs.filter(({time = 0}) => time >= from);
}

/** The newest notices when the page opens and after each break of the line, and older ones at the end of the list. */
export function useNoticePages(props: Loading) {
  const {line, loadMoreDatas, loadMoreMessages} = props;
  const [status, setStatus] = useState({isLoading: true, hasFailed: false, isLoadingAll: false});
  const list = useRef<RefreshListViewHandle>(null);
  const asked = useRef(0);
  const last = useRef<Promise<unknown>>(Promise.resolve());

  /** One after the other: an older page must not join notices that the newest ones are about to replace. */
  const inTurn = useCallback(<T>(load: () => Promise<T>): Promise<T> => {
    const loading = last.current.then(load);
    last.current = loading;
    return loading;
  }, []);

  const reload = useCallback(async () => {
    asked.current += 1;
    const own = asked.current;
    setStatus(now => ({...now, isLoading: true, hasFailed: false}));
    const newest = await inTurn(() => outcome(loadMoreDatas, {isinitial: true}));
    if (own !== asked.current) return;
    setStatus(now => ({
      isLoading: false,
      hasFailed: !newest.ok,
      isLoadingAll: newest.ok ? newest.value : now.isLoadingAll,
    }));
  }, [inTurn, loadMoreDatas]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: after a break some may have been missed
  useEffect(() => {
    reload();
  }, [reload, line]);

  async function loadMore() {
    const older = await inTurn(() => outcome(loadMoreMessages, {}));
    if (older.ok) setStatus(now => ({...now, isLoadingAll: older.value}));
    else console.debug('older notices: ', older.error?.info);
    list.current?.onLoadingMoreDone();
  }
  const isComplete = !status.isLoading && !status.hasFailed;
  return {...status, msgs: isComplete ? withoutGaps(props) : props.msgs, list, reload, loadMore};
}
