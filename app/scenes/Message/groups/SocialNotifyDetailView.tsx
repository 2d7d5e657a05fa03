import {useCallback, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {RefreshListView, type RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {EMPTY_CONTRIBUTE} from '@/app/constants/EmptyStateTypes';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {dropEntering} from '@/app/services/chats';
import {outcome} from '@/packages/common/outcome';
import type {GroupGiven} from '@/packages/content/containers/GroupContainer';
import {isGroupReviewNotification} from '@/packages/messaging/MessengerConstants';
import type {MessageFields} from '@/packages/messaging/records/Message';
import {entriesOf, NoticeEntry} from './NoticeEntry';
import {NoticeRow} from './NoticeRow';
import type {DetailGiven} from './SocialNotifyDetailScene';

type Counts = Pick<GroupGiven, 'joinGroupAPCount' | 'contributeAPCount' | 'fetchGroupProcessCounts'>;
export type DetailProps = DetailGiven & Counts;

/** What a group has told the user, the newest first. */
export function SocialNotifyDetailView(props: DetailProps) {
  const {title, groupId, SocialType, convIds, msgList, hasBroadcast, leaveConversation} = props;
  const {isLoading, hasFailed, isLoadingAll, list, load, loadMore} = useNotices(props);
  // what waits for a decision has pages of its own
  const rows = msgList.filter(({attributes}) => !isGroupReviewNotification(attributes.notificationType));
  const entries = entriesOf(props);
  const isListed =
    rows.length > 0 ||
    (entries.length > 0 && (SocialType === 'classSite' || (SocialType === 'campus' && hasBroadcast)));

  // biome-ignore lint/correctness/useExhaustiveDependencies: whichever way the page closes
  useEffect(
    () => () => {
      dropEntering();
      for (const conversation of convIds) leaveConversation({conversation});
    },
    [],
  );

  function content() {
    if (isListed) {
      return (
        <RefreshListView<MessageFields>
          ref={list}
          data={rows}
          keyExtractor={({id}) => id}
          renderHeader={() => (
            <>
              {entries.map(entry => (
                <NoticeEntry key={entry.text} {...entry} />
              ))}
            </>
          )}
          renderItem={({item: message, index}) => (
            <NoticeRow {...{message, title, groupId, SocialType}} isLast={index === rows.length - 1} />
          )}
          hideSeperator
          disableRefreshControl
          onEndReachedThreshold={100}
          hasMoreDatas={!isLoadingAll}
          loadMoreDatas={loadMore}
        />
      );
    }
    if (isLoading) return <LoadingView />;
    if (hasFailed) return <LoadFailedView reload={load} containerStyle={styles.rest} />;
    return <EmptyView emptyType={EMPTY_CONTRIBUTE} desc=" 还没收到任何通知信息哦" containerStyle={styles.rest} />;
  }
  return (
    <View style={styles.page}>
      {content()}
      <NavBar showLeftImage title={title} />
    </View>
  );
}

/** The newest notices when the page opens and after each break of the line, older ones as somebody scrolls to them. */
function useNotices({groupId, line, loadMoreDatas, loadMoreMessages, fetchGroupProcessCounts}: DetailProps) {
  const [status, setStatus] = useState({isLoading: true, hasFailed: false, isLoadingAll: false});
  const newest = useRef<Promise<unknown>>(undefined);
  const list = useRef<RefreshListViewHandle>(null);

  const load = useCallback(async () => {
    const asking = Promise.all([
      outcome(loadMoreDatas, {isinitial: true}),
      outcome(fetchGroupProcessCounts, {platform: osName, groupId}),
    ]);
    newest.current = asking;
    setStatus(old => ({...old, isLoading: true, hasFailed: false}));
    const [notices, counts] = await asking;
    if (newest.current !== asking) return;
    const isLoadingAll = notices.ok && notices.value;
    setStatus({isLoading: false, hasFailed: !(notices.ok && counts.ok), isLoadingAll});
  }, [groupId, loadMoreDatas, fetchGroupProcessCounts]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: after a break something may be missing
  useEffect(() => {
    load();
  }, [load, line]);

  async function loadMore() {
    // older than what is held: that may still change
    await newest.current;
    const older = await outcome(loadMoreMessages);
    list.current?.onLoadingMoreDone();
    if (older.ok) setStatus(old => ({...old, isLoadingAll: older.value}));
  }
  return {...status, list, load, loadMore};
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  rest: {flexGrow: 1},
});
